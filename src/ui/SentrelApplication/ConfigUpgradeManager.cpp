#include "ui/SentrelApplication/ConfigUpgradeManager.h"

#include "platform/modexa/ClientConfigManager.h"
#include "platform/modexa/DBOperation.h"
#include "platform/modexa/DBVersion.h"
#include "platform/rivet/Error.h"
#include "platform/toolkit/GenericDS.h"
#include "platform/toolkit/Paths.h"

#include <QFile>
#include <QFileInfo>

using Modexa::CClientConfigManager;
using Modexa::CDBVersion;
using SentrelGUIToolkit::CGenericDS;
using SentrelGUIToolkit::GetTargetPathFile;

namespace Sentrel {

namespace {

const QString TargetName = QStringLiteral("Setup.xml");
const QString ReferenceName = QStringLiteral("maintain/Setup.xml.benchmark");
const QString WorkName = QStringLiteral("maintain/Setup.xml");

const QString MissingReferenceText = QStringLiteral("Failed to copy benchmark xml, benchmark xml is not existed.");
const QString FailedReplaceText = QStringLiteral("Failed to replace xml, unable to copy xml.");

CDBVersion VersionOf(const CGenericDS& root)
{
    return CDBVersion(root.GetAttribute("Version").toStdString());
}

// An empty file, as a power cut can leave it, holds no setting that could be kept.
bool IsMissing(const QString& path)
{
    return QFileInfo(path).size() == 0;
}

bool IsSettingsFile(const QString& path)
{
    return CGenericDS().LoadXML(path);
}

// A new file takes the place of a broken one, in which no setting could be saved any more. The user may still find his
// values in the copy.
bool IsBrokenAndKept(const QString& path)
{
    return !IsSettingsFile(path) && Modexa::ReplaceFile(path, path + ".bak");
}

QStringList KeysLeftAlone()
{
    const CClientConfigManager* settings = SentrelGUIToolkit::CUiSingleton<CClientConfigManager>::Instance();
    return {settings->GetKeyName(CClientConfigManager::StartPicture), settings->GetKeyName(CClientConfigManager::Skin),
        settings->GetKeyName(CClientConfigManager::Layout), settings->GetKeyName(CClientConfigManager::PictureStyle)};
}

bool CarryValues(const QString& source, const QString& target, bool restoring)
{
    if (!QFile::exists(source))
        return false;
    if (!QFile::exists(target))
        return Modexa::ReplaceFile(source, target);
    CGenericDS from;
    CGenericDS to;
    if (!from.LoadXML(source) || !to.LoadXML(target))
        return false;
    if (restoring ? VersionOf(to) > VersionOf(from) : VersionOf(to) < VersionOf(from))
        return !restoring;
    CClientConfigManager::CopyValues(from, to, restoring ? KeysLeftAlone() : QStringList());
    return to.SaveXML(target);
}

} // namespace

bool CConfigUpgradeManager::IsBenchmarkNewer(const QString& reference, const QString& target) const
{
    CGenericDS newer;
    CGenericDS present;
    return newer.LoadXML(reference) && present.LoadXML(target) && VersionOf(newer) > VersionOf(present);
}

bool CConfigUpgradeManager::MergeConfigValues(const QString& source, const QString& target) const
{
    return CarryValues(source, target, false);
}

bool CConfigUpgradeManager::RestoreConfigValues(const QString& source, const QString& target) const
{
    return CarryValues(source, target, true);
}

bool CConfigUpgradeManager::UpgradeConfigFile(QString& error)
{
    const QString target = GetTargetPathFile(TargetName);
    const QString work = GetTargetPathFile(WorkName);
    if ((IsMissing(target) || IsBrokenAndKept(target)) && !MakeMissingFile(error))
        return false;
    if (QFile::exists(work)) {
        Rivet::Error::SetLastError({});
        const bool restored = RestoreConfigValues(work, target);
        const bool isWaitingForRoom = !restored && Rivet::Error::GetLastError() != Rivet::Error::ErrorCode();
        if (isWaitingForRoom || !QFile::remove(work) || !restored)
            return true;
    }
    return !IsBenchmarkNewer(GetTargetPathFile(ReferenceName), target) || ReplaceByReference(error);
}

bool CConfigUpgradeManager::MakeMissingFile(QString& error) const
{
    const QString target = GetTargetPathFile(TargetName);
    const QString work = GetTargetPathFile(WorkName);
    if (IsSettingsFile(work) && Modexa::MoveOver(work, target))
        return true;
    if (Modexa::ReplaceFile(GetTargetPathFile(ReferenceName), target))
        return true;
    error = MissingReferenceText;
    return false;
}

// The merge becomes the work copy only when it is whole: a start that was cut short would else bring back the values
// that were shipped.
bool CConfigUpgradeManager::ReplaceByReference(QString& error) const
{
    const QString target = GetTargetPathFile(TargetName);
    const QString work = GetTargetPathFile(WorkName);
    const QString merge = work + ".merge";
    if (!Modexa::ReplaceFile(GetTargetPathFile(ReferenceName), merge)) {
        error = MissingReferenceText;
        return true;
    }
    if (!MergeConfigValues(target, merge) || !Modexa::MoveOver(merge, work)) {
        QFile::remove(merge);
        error = FailedReplaceText;
        return false;
    }
    if (!Modexa::ReplaceFile(work, target)) {
        error = FailedReplaceText;
        return false;
    }
    QFile::remove(work);
    return true;
}

} // namespace Sentrel
