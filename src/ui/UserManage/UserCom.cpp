#include "ui/UserManage/UserCom.h"

#include <QCoreApplication>

#include <algorithm>

using namespace sentrel;

namespace {

struct Right {
    Permission::Type Kind;
    const char* Text;
};

constexpr Right Rights[] = {
    {Permission::Preview, QT_TRANSLATE_NOOP("CUserCom", "Preview")},
    {Permission::PtzControl, QT_TRANSLATE_NOOP("CUserCom", "PTZ Control")},
    {Permission::Snapshot, QT_TRANSLATE_NOOP("CUserCom", "Snapshot")},
    {Permission::Record, QT_TRANSLATE_NOOP("CUserCom", "Record")},
    {Permission::CameraConfiguration, QT_TRANSLATE_NOOP("CUserCom", "Camera Configuration")},
    {Permission::PlaybackRemoteFile, QT_TRANSLATE_NOOP("CUserCom", "Playback Remote File")},
    {Permission::DownloadRemoteFile, QT_TRANSLATE_NOOP("CUserCom", "Download Remote File")},
    {Permission::RemoteRecord, QT_TRANSLATE_NOOP("CUserCom", "Remote Record")},
    {Permission::VoiceTalk, QT_TRANSLATE_NOOP("CUserCom", "Voice Talk")},
    {Permission::SynchronizeTime, QT_TRANSLATE_NOOP("CUserCom", "Synchronize Time")},
    {Permission::BackupLocalSnapshot, QT_TRANSLATE_NOOP("CUserCom", "Backup Local Snapshot File")},
    {Permission::BackupLocalRecord, QT_TRANSLATE_NOOP("CUserCom", "Backup Local Record File")},
    {Permission::DeviceParameterConfiguration, QT_TRANSLATE_NOOP("CUserCom", "Device Parameter Configuration")},
    {Permission::Broadcast, QT_TRANSLATE_NOOP("CUserCom", "Broadcast")},
    {Permission::SendEmail, QT_TRANSLATE_NOOP("CUserCom", "Send Email")},
    {Permission::OperateTvWall, QT_TRANSLATE_NOOP("CUserCom", "Operate TVwall")},
    // An operator's list ends here.
    {Permission::DeviceManagement, QT_TRANSLATE_NOOP("CUserCom", "Device Management")},
    {Permission::GroupManagement, QT_TRANSLATE_NOOP("CUserCom", "Group Management")},
    {Permission::StreamMediaServerManagement, QT_TRANSLATE_NOOP("CUserCom", "Stream Media Server Management")},
    {Permission::StorageServerManagement, QT_TRANSLATE_NOOP("CUserCom", "NVR Management")},
    {Permission::DecoderManagement, QT_TRANSLATE_NOOP("CUserCom", "Decoder Management")},
    {Permission::CascadingServerManagement, QT_TRANSLATE_NOOP("CUserCom", "Matrix Management")},
    {Permission::AlarmHostManagement, QT_TRANSLATE_NOOP("CUserCom", "Alarm Host Management")},
    {Permission::CloseSoftware, QT_TRANSLATE_NOOP("CUserCom", "Close Software")},
    {Permission::LocalParametersSettings, QT_TRANSLATE_NOOP("CUserCom", "Local Parameters Settings")},
    {Permission::EmapParameterConfiguration, QT_TRANSLATE_NOOP("CUserCom", "Emap Parameter Configuration")},
    {Permission::TvWallParameterConfiguration, QT_TRANSLATE_NOOP("CUserCom", "TVwall Parameter Configuration")},
    {Permission::ImportExportConfiguration, QT_TRANSLATE_NOOP("CUserCom", "Import | Export Configuration File")},
    {Permission::SetRecordSchedule, QT_TRANSLATE_NOOP("CUserCom", "Set Record Schedule")},
    {Permission::UserManagement, QT_TRANSLATE_NOOP("CUserCom", "User Management")},
    {Permission::EventConfiguration, QT_TRANSLATE_NOOP("CUserCom", "Event Configuration")},
};

constexpr Permission::Type LastOfOperator = Permission::OperateTvWall;

QString Translate(const char* text)
{
    return QCoreApplication::translate("CUserCom", text);
}

} // namespace

QString CUserCom::GetUserTypeText(int role)
{
    switch (role) {
    case UserRole::SuperUser:
        return Translate(QT_TRANSLATE_NOOP("CUserCom", "Super User"));
    case UserRole::Administrator:
        return Translate(QT_TRANSLATE_NOOP("CUserCom", "Administrator"));
    case UserRole::Operator:
        return Translate(QT_TRANSLATE_NOOP("CUserCom", "Operator"));
    default:
        return {};
    }
}

QString CUserCom::GetPermissionText(Permission::Type kind)
{
    if (kind == Permission::NoPermission)
        return "NoPermission"; // in no role's list
    const Right* right = std::find_if(
        std::begin(Rights), std::end(Rights), [kind](const Right& candidate) { return candidate.Kind == kind; });
    return right == std::end(Rights) ? QString() : Translate(right->Text);
}

Permission::Type CUserCom::GetPermissionType(const QString& text)
{
    const Right* right = std::find_if(std::begin(Rights), std::end(Rights),
        [&text](const Right& candidate) { return Translate(candidate.Text) == text; });
    return right == std::end(Rights) ? Permission::NoPermission : right->Kind;
}

std::vector<Permission::Type> GetRolePermissionTypes(int role)
{
    std::vector<Permission::Type> kinds;
    if (role < UserRole::SuperUser || role > UserRole::Operator)
        return kinds;
    for (const Right& right : Rights) {
        kinds.push_back(right.Kind);
        if (role == UserRole::Operator && right.Kind == LastOfOperator)
            break;
    }
    return kinds;
}
