#include "controller/DBOperation/DBCheckImpl.h"

#include "controller/DBOperation/EarlierVersion/DBUpdateEarlierVersion.h"
#include "controller/DBOperation/PreparedLocal.h"
#include "platform/migrale/Conversions.h"
#include "platform/migrale/NumberCounter.h"
#include "platform/modexa/PreparedFiles.h"
#include "platform/modexa/UnreadWarnings.h"
#include "platform/toolkit/Paths.h"
#include "platform/toolkit/Text.h"

#include <QDir>
#include <QSet>

using SentrelGUIToolkit::ConvertFromUnicode;
using SentrelGUIToolkit::ConvertToUnicode;
using SentrelGUIToolkit::GetTargetPathFile;

namespace sentrel {

bool CDBCheckImpl::Check()
{
    return CDBUpdateEarlierVersion::UpgradeNetSysDB(m_error, GetTargetPathFile("NetSys.db"), true)
        && CDBUpdateEarlierVersion::UpgradeResourceSysDB(m_error, GetTargetPathFile("ResourceSys.db"), true)
        && TakeImportedDatabases() && CheckSingleDBExisted(m_error, "Entity") && CheckSingleDBExisted(m_error, "System")
        && CheckLogDBExisted(m_error, "Local") && KeepNumbersUnique();
}

// Another site's cameras have the numbers by which the thumbnails of this one's are found. New ones are taken when they
// are first shown.
bool CDBCheckImpl::TakeImportedDatabases()
{
    namespace PreparedFiles = Modexa::PreparedFiles;
    QStringList names = PreparedFiles::WaitingDatabases();
    const QSet<QString> ofDevices = QSet(names.begin(), names.end()) - QSet<QString>{"Entity", "System", "Local"};
    const QDir thumbnails(GetTargetPathFile("ChannelCapture"));
    for (const QString& name : ofDevices.isEmpty() ? QStringList() : thumbnails.entryList({"*.jpg"}, QDir::Files))
        QFile::remove(thumbnails.filePath(name));
    if (!names.contains("Local") && !PrepareLocal(m_error, names)) {
        Modexa::UnreadWarnings::Add(
            Modexa::CDBCheckImplHelper::tr("What was imported is not taken over: %1 The files are kept in %2")
                .arg(m_error, PreparedFiles::PathOf({}))
            + u'\n' + Modexa::CDBCheckImplHelper::tr("Nothing was changed. The next start tries it again.") + u'\n'
            + Modexa::CDBCheckImplHelper::tr("Changes made until then will be lost."));
        return PreparedFiles::Postpone(names);
    }
    // The logs last: if this is cut short, their rows must not follow twice.
    names = PreparedFiles::WaitingDatabases();
    if (names.removeOne("Local"))
        names.append("Local");
    return TakePreparedDatabases(m_error, names);
}

// When "Entity" has begun anew, neither the rights on an old camera nor its clips must fall to the first new one.
bool CDBCheckImpl::KeepNumbersUnique()
{
    const auto path = [](const char* name) { return ConvertFromUnicode(GetTargetPathFile(name)); };
    std::string reason;
    Migrale::CountAboveUses(path("Local"), "VideoFile", {}, reason); // no clip could be listed above 32 bits
    if (Migrale::CountAboveUses(path("Entity"), "Camera",
            {{path("System"), "SELECT IParam FROM UserPermission WHERE PermissionType < 100"},
                {path("Local"), "SELECT CameraID FROM PictureFile"}, {path("Local"), "SELECT CameraID FROM VideoFile"}},
            reason))
        return true;
    m_error = ConvertToUnicode(reason);
    return false;
}

bool CDBCheckImpl::ImportData(QString& error, const std::string& source, const std::string& target)
{
    Migrale::CDBUpdate update;
    if (!update.ImportData(source, target)) {
        error = ConvertToUnicode(update.GetLastErrorMsg());
        return false;
    }
    const QString leftOut = Migrale::UnderHeadline(Migrale::Describe(update.GetLeftOutRows()));
    return leftOut.isEmpty() || Modexa::UnreadWarnings::Add(leftOut);
}

} // namespace sentrel
