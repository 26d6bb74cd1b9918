#include "devices/DeviceDatabase.h"

#include "platform/migrale/Conversions.h"
#include "platform/rivet/Log.h"

namespace sentrel {

bool CDeviceDatabase::Check(QString& error)
{
    if (CheckSingleDBExisted(error, QString::fromStdString(m_name)))
        return true;
    RIVET_LOG(Error, "[Devices]", "%s: %s", m_name.c_str(), qPrintable(error));
    return false;
}

bool CDeviceDatabase::ImportDatabase(const QString& path)
{
    QString error;
    if (Modexa::CDBImportImplHelper().ImportSingleDB2x(error, path, QString::fromStdString(m_name)))
        return true;
    RIVET_LOG(Error, "[Devices]", "%s: %s", m_name.c_str(), qPrintable(error));
    return false;
}

bool CDeviceDatabase::ImportData(QString& error, const std::string& source, const std::string& target)
{
    Migrale::CDBUpdate update;
    if (update.ImportData(source, target))
        return true;
    error = QString::fromStdString(update.GetLastErrorMsg());
    return false;
}

} // namespace sentrel
