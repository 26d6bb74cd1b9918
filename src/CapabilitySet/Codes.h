#pragma once

namespace CapabilitySet {

// What devices do on an alarm: bits of the handling word in their records.
namespace AlarmHandleType {
enum HandleType { monitor = 1, audio = 2, center = 4, alarmout = 8, picture = 16, wirelesslight = 32, uploadftp = 512 };
}

namespace RecordType {
enum Type { timing, motion, alarm, motionOrAlarm, motionAndAlarm, vca, manual };
}

namespace CaptureType {
enum Type { timing, motion, alarm, motionOrAlarm, motionAndAlarm, vca };
}

enum class ExceptionType {
    diskFull,
    diskError,
    nicBroken,
    ipConflict,
    illAccess,
    videoMismatch,
    badVideo,
    recordingFailure,
    raid,
    resolutionMismatch,
    POEPoweException = 15
};

// How long an alarm output stays on.
enum class PulseDuration { seconds5, seconds10, seconds30, minute1, minutes2, minutes5, minutes10, manual };

enum class TrackType { normalTrack, highSpeedRoadTrack, urbanRoadTrack };

enum class AudioMode { sensitivityDetection, thresholdDetection, all };

enum class CrossDirection { bothway, leftToRight, rightToLeft };

enum class CorrectMode { software, chip };

enum class MountType { ceiling, table, wall };

// What makes a device take event pictures.
enum class EventType { motion, hide, loss, PIR, wireless, callhelp };

} // namespace CapabilitySet
