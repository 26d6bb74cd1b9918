#include "controller/DBOperation/DBCheckImpl.h"

#include "controller/DBOperation/EarlierVersion/DBUpdateEarlierVersion.h"
#include "platform/migrale/Conversions.h"
#include "platform/toolkit/Paths.h"
#include "platform/toolkit/Text.h"

using SentrelGUIToolkit::GetTargetPathFile;

namespace sentrel {

bool CDBCheckImpl::Check()
{
    if (!CDBUpdateEarlierVersion::UpgradeNetSysDB(m_error, GetTargetPathFile("NetSys.db"), true))
        return false;
    Warn(std::exchange(m_error, {}));
    if (!CheckSingleDBExisted(m_error, "Entity") || !CheckSingleDBExisted(m_error, "System")
        || !CheckLogDBExisted(m_error, m_warnings, "Local"))
        return false;
    // The client can do without the decoding devices of an earlier release.
    CDBUpdateEarlierVersion::UpgradeResourceSysDB(m_error, GetTargetPathFile("ResourceSys.db"), true);
    Warn(std::exchange(m_error, {}));
    return true;
}

void CDBCheckImpl::Warn(const QString& text)
{
    if (!text.isEmpty())
        m_warnings.append(text);
}

bool CDBCheckImpl::ImportData(QString& error, const std::string& source, const std::string& target)
{
    Migrale::CDBUpdate update;
    if (update.ImportData(source, target))
        return true;
    error = SentrelGUIToolkit::ConvertToUnicode(update.GetLastErrorMsg());
    return false;
}

} // namespace sentrel
