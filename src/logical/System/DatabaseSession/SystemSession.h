#pragma once

#include <string>

namespace sentrel {

// A folder for the client's files in the user's reach; ends with a slash.
std::string GetDefaultSavedPath(const std::string& name);

// The client's general options, in the order of the columns.
struct SystemParamStruct {
    int LogRetentionTime = 30; // days
    int DisplayScale = 0;
    int InstantPlaybackTime = 180; // seconds
    int NetworkPerformance = 0;
    int PlayPerformance = 1;
    bool EnableToolBar = true;
    bool EnableAutoLogin = false;
    int PlaybackPriority = 1;
    bool EnableResumePreview = true;
    bool EnableAutoChangeStreamType = true;
    bool EnableAutoSyncTime = false;
    std::string SyncTime = "00:00:00";
    int COMJoystick = 0;
    int SnapshotPicType = 0;
    bool EnableHighlightShow = false;
    bool EnableATMOSD = true;
    std::string VideoSavedPath = GetDefaultSavedPath("video");
    std::string PictureSavedPath = GetDefaultSavedPath("capture");
    std::string ProfileSavedPath = GetDefaultSavedPath("config");
    std::string MotionSoundFile = "motion.wav";
    std::string VideoAbnormalSoundFile = "video_abnormal.wav";
    std::string AlarmInputSoundFile = "alarm_input.wav";
    std::string DeviceAbnormalSoundFile = "device_abnormal.wav";
    std::string OtherAlarmSoundFile = "other_alarm.wav";

    bool operator==(const SystemParamStruct&) const = default;
};

// The table System holds at most one row; without one the defaults hold.
namespace SystemSession {

bool Query(SystemParamStruct& options); // false without a row, and the record is left alone
bool ClearAndInsert(const SystemParamStruct& options);
bool Clear();

} // namespace SystemSession

} // namespace sentrel
