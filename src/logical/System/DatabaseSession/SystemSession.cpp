#include "logical/System/DatabaseSession/SystemSession.h"

#include "logical/System/DatabaseSession/SystemDatabase.h"

#include <QDir>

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

bool Query(SystemParamStruct& options)
{
    Sqlite3DO::CSQLite3Recordset row;
    SystemDatabase().Execute("SELECT * FROM System", row);
    if (row.IsEOF())
        return false;
    options = {
        .LogRetentionTime = row.GetInt(0),
        .DisplayScale = row.GetInt(1),
        .InstantPlaybackTime = row.GetInt(2),
        .NetworkPerformance = row.GetInt(3),
        .PlayPerformance = row.GetInt(4),
        .EnableToolBar = row.GetInt(5) != 0,
        .EnableAutoLogin = row.GetInt(6) != 0,
        .PlaybackPriority = row.GetInt(7),
        .EnableResumePreview = row.GetInt(8) != 0,
        .EnableAutoChangeStreamType = row.GetInt(9) != 0,
        .EnableAutoSyncTime = row.GetInt(10) != 0,
        .SyncTime = row.GetString(11),
        .COMJoystick = row.GetInt(12),
        .SnapshotPicType = row.GetInt(13),
        .EnableHighlightShow = row.GetInt(14) != 0,
        .EnableATMOSD = row.GetInt(15) != 0,
        .VideoSavedPath = row.GetString(16),
        .PictureSavedPath = row.GetString(17),
        .ProfileSavedPath = row.GetString(18),
        .MotionSoundFile = row.GetString(19),
        .VideoAbnormalSoundFile = row.GetString(20),
        .AlarmInputSoundFile = row.GetString(21),
        .DeviceAbnormalSoundFile = row.GetString(22),
        .OtherAlarmSoundFile = row.GetString(23),
    };
    return true;
}

bool ClearAndInsert(const SystemParamStruct& options)
{
    SystemDatabase().BeginTransaction();
    Clear();
    SystemDatabase().Execute(
        "INSERT INTO System (LogRetentionTime, DisplayScale, InstantPlaybackTime, NetworkPerformance,"
        " PlayPerformance, EnableToolBar, EnableAutoLogin, PlaybackPriority, EnableResumePreview,"
        " EnableAutoChangeStreamType, EnableAutoSyncTime, SyncTime, COMJoystick, SnapshotPicType,"
        " EnableHighlightShow, EnableATMOSD, VideoSavedPath, PictureSavedPath, ProfileSavedPath,"
        " MotionSoundFile, VideoAbnormalSoundFile, AlarmInputSoundFile, DeviceAbnormalSoundFile,"
        " OtherAlarmSoundFile)"
        " VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
        {options.LogRetentionTime, options.DisplayScale, options.InstantPlaybackTime, options.NetworkPerformance,
            options.PlayPerformance, options.EnableToolBar, options.EnableAutoLogin, options.PlaybackPriority,
            options.EnableResumePreview, options.EnableAutoChangeStreamType, options.EnableAutoSyncTime,
            options.SyncTime, options.COMJoystick, options.SnapshotPicType, options.EnableHighlightShow,
            options.EnableATMOSD, options.VideoSavedPath, options.PictureSavedPath, options.ProfileSavedPath,
            options.MotionSoundFile, options.VideoAbnormalSoundFile, options.AlarmInputSoundFile,
            options.DeviceAbnormalSoundFile, options.OtherAlarmSoundFile});
    return SystemDatabase().Commit();
}

bool Clear()
{
    return SystemDatabase().Execute("DELETE FROM System");
}

} // namespace SystemSession

} // namespace sentrel
