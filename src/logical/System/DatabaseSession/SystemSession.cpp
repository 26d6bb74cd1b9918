#include "logical/System/DatabaseSession/SystemSession.h"

#include "logical/System/DatabaseSession/SystemDatabase.h"

#include <QDir>

#include <variant>

namespace sentrel {

std::string GetDefaultSavedPath(const std::string& name)
{
#ifdef Q_OS_WIN
    const std::string root = "C:/";
#else
    const std::string root = QDir::homePath().toStdString() + '/';
#endif
    return root + "Marlume_VMS/" + name + '/';
}

namespace SystemSession {

namespace {

using Option = std::variant<int SystemParamStruct::*, bool SystemParamStruct::*, std::string SystemParamStruct::*>;

// An option is stored by its line here.
const std::pair<std::string, Option> Columns[] = {
    {"LogRetentionTime", &SystemParamStruct::LogRetentionTime},
    {"DisplayScale", &SystemParamStruct::DisplayScale},
    {"InstantPlaybackTime", &SystemParamStruct::InstantPlaybackTime},
    {"NetworkPerformance", &SystemParamStruct::NetworkPerformance},
    {"PlayPerformance", &SystemParamStruct::PlayPerformance},
    {"EnableToolBar", &SystemParamStruct::EnableToolBar},
    {"EnableAutoLogin", &SystemParamStruct::EnableAutoLogin},
    {"PlaybackPriority", &SystemParamStruct::PlaybackPriority},
    {"EnableResumePreview", &SystemParamStruct::EnableResumePreview},
    {"EnableAutoChangeStreamType", &SystemParamStruct::EnableAutoChangeStreamType},
    {"EnableAutoSyncTime", &SystemParamStruct::EnableAutoSyncTime},
    {"SyncTime", &SystemParamStruct::SyncTime},
    {"COMJoystick", &SystemParamStruct::COMJoystick},
    {"SnapshotPicType", &SystemParamStruct::SnapshotPicType},
    {"EnableHighlightShow", &SystemParamStruct::EnableHighlightShow},
    {"EnableATMOSD", &SystemParamStruct::EnableATMOSD},
    {"VideoSavedPath", &SystemParamStruct::VideoSavedPath},
    {"PictureSavedPath", &SystemParamStruct::PictureSavedPath},
    {"ProfileSavedPath", &SystemParamStruct::ProfileSavedPath},
    {"MotionSoundFile", &SystemParamStruct::MotionSoundFile},
    {"VideoAbnormalSoundFile", &SystemParamStruct::VideoAbnormalSoundFile},
    {"AlarmInputSoundFile", &SystemParamStruct::AlarmInputSoundFile},
    {"DeviceAbnormalSoundFile", &SystemParamStruct::DeviceAbnormalSoundFile},
    {"OtherAlarmSoundFile", &SystemParamStruct::OtherAlarmSoundFile},
};

std::string JoinNames()
{
    std::string names;
    for (const auto& [name, option] : Columns)
        names += (names.empty() ? "" : ", ") + name;
    return names;
}

void Read(int& option, const Sqlite3DO::CSQLite3Recordset& row, int column)
{
    option = row.GetInt(column);
}

void Read(bool& option, const Sqlite3DO::CSQLite3Recordset& row, int column)
{
    option = row.GetInt(column) != 0;
}

void Read(std::string& option, const Sqlite3DO::CSQLite3Recordset& row, int column)
{
    option = row.GetString(column);
}

} // namespace

bool Query(SystemParamStruct& options)
{
    Sqlite3DO::CSQLite3Recordset row;
    SystemDatabase().Execute("SELECT " + JoinNames() + " FROM System", row);
    if (row.IsEOF())
        return false;
    int column = 0;
    for (const auto& [name, option] : Columns)
        std::visit([&](auto field) { Read(options.*field, row, column++); }, option);
    return true;
}

bool ClearAndInsert(const SystemParamStruct& options)
{
    std::string marks;
    Sqlite3DO::Values values;
    for (const auto& [name, option] : Columns) {
        marks += marks.empty() ? "?" : ", ?";
        values.push_back(std::visit([&](auto field) { return Sqlite3DO::Value(options.*field); }, option));
    }
    SystemDatabase().BeginTransaction();
    Clear();
    SystemDatabase().Execute("INSERT INTO System (" + JoinNames() + ") VALUES (" + marks + ")", values);
    return SystemDatabase().Commit();
}

bool Clear()
{
    return SystemDatabase().Execute("DELETE FROM System");
}

} // namespace SystemSession

} // namespace sentrel
