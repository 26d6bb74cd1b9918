/*
 * Turns the numbers in a device's log into words by means of constant tables: one for the major
 * types and one of minor types for each major type. A minor code has a meaning only together with
 * its major type, so GetMinorTypes first picks the table and FindTypeText then looks up the code
 * in it. GetDeviceLogFamilies goes through the same tables to list the texts by major type.
 * Nothing here changes at run time, so the functions share no state that would need a lock or an
 * order of calls.
 */
#include "ui/LogSearch/DeviceLogTexts.h"

#include "platform/talviksdk/TalvikLogs.h"

namespace {

// Backup files hold these texts, so their spelling stays.

constexpr LogTypeText MajorTypes[] = {
    {TALV_LOG_ALARM, QT_TRANSLATE_NOOP("QObject", "Alarm")},
    {TALV_LOG_EXCEPTION, QT_TRANSLATE_NOOP("QObject", "Exception")},
    {TALV_LOG_OPERATION, QT_TRANSLATE_NOOP("QObject", "Operation")},
    {TALV_LOG_INFORMATION, QT_TRANSLATE_NOOP("QObject", "Information")},
};

// Minor codes under TALV_LOG_ALARM. The codes have gaps, so a place in the table is not a code:
// 0x0E stands at index 10, right after 0x0A. Many events come as a pair of start and stop, mostly
// with neighbouring codes, but the pair for VCA face detection is 0x29 and 0x30, so the code of a
// stop can't be worked out by adding one to that of its start.
constexpr LogTypeText AlarmTypes[] = {
    {0x01, QT_TRANSLATE_NOOP("QObject", "Alarm Input")},
    {0x02, QT_TRANSLATE_NOOP("QObject", "Alarm Output")},
    {0x03, QT_TRANSLATE_NOOP("QObject", "Motion Detection Starts")},
    {0x04, QT_TRANSLATE_NOOP("QObject", "Motion Detection Stops")},
    {0x05, QT_TRANSLATE_NOOP("QObject", "Video Tampering Starts")},
    {0x06, QT_TRANSLATE_NOOP("QObject", "Video Tampering Stops")},
    {0x07, QT_TRANSLATE_NOOP("QObject", "VCA Alarm Starts")},
    {0x08, QT_TRANSLATE_NOOP("QObject", "VCA Alarm Stops")},
    {0x09, QT_TRANSLATE_NOOP("QObject", "ITS Alarm Starts")},
    {0x0A, QT_TRANSLATE_NOOP("QObject", "ITS Alarm Stops")},
    {0x0E, QT_TRANSLATE_NOOP("QObject", "Wireless Alarm Starts")},
    {0x0F, QT_TRANSLATE_NOOP("QObject", "Wireless Alarm Stops")},
    {0x10, QT_TRANSLATE_NOOP("QObject", "Pir Alarm Starts")},
    {0x11, QT_TRANSLATE_NOOP("QObject", "Pir Alarm Stops")},
    {0x12, QT_TRANSLATE_NOOP("QObject", "Emergency Alarm Starts")},
    {0x13, QT_TRANSLATE_NOOP("QObject", "Emergency Alarm Stops")},
    {0x16, QT_TRANSLATE_NOOP("QObject", "Detect Face Starts")},
    {0x17, QT_TRANSLATE_NOOP("QObject", "Detect Face Stops")},
    {0x1A, QT_TRANSLATE_NOOP("QObject", "Scene Change Detection")},
    {0x20, QT_TRANSLATE_NOOP("QObject", "Traversing Virtual Plane Starts")},
    {0x21, QT_TRANSLATE_NOOP("QObject", "Traversing Virtual Plane Stops")},
    {0x22, QT_TRANSLATE_NOOP("QObject", "Intrusion Detection Starts")},
    {0x23, QT_TRANSLATE_NOOP("QObject", "Intrusion Detection Stops")},
    {0x24, QT_TRANSLATE_NOOP("QObject", "Audio Input Exception")},
    {0x25, QT_TRANSLATE_NOOP("QObject", "Sudden Change of Sound Intensity")},
    {0x26, QT_TRANSLATE_NOOP("QObject", "Defocus Detection Starts")},
    {0x27, QT_TRANSLATE_NOOP("QObject", "Defocus Detection Stops")},
    {0x29, QT_TRANSLATE_NOOP("QObject", "VCA Face Detection Starts")},
    {0x30, QT_TRANSLATE_NOOP("QObject", "VCA Face Detection Stops")},
    {0x31, QT_TRANSLATE_NOOP("QObject", "VCA Sudden Scene Change Starts")},
    {0x32, QT_TRANSLATE_NOOP("QObject", "VCA Sudden Scene Change Stops")},
    {0x33, QT_TRANSLATE_NOOP("QObject", "VCA Audio Input Exception Starts")},
    {0x34, QT_TRANSLATE_NOOP("QObject", "VCA Audio Input Exception Stops")},
    {0x35, QT_TRANSLATE_NOOP("QObject", "VCA Sound Intensity Mutatain Starts")},
    {0x36, QT_TRANSLATE_NOOP("QObject", "VCA Sound Intensity Mutatain Stops")},
};

// Minor codes under TALV_LOG_EXCEPTION. They overlap with those of the alarms: 0x22 is "Illegal
// Access" here and "Intrusion Detection Starts" there. The tables can therefore not be merged into
// one that is keyed by the minor code alone. As in the other tables, QT_TRANSLATE_NOOP only marks
// a text for the translation tools and leaves the plain literal in place, which is what lets the
// table be constexpr.
constexpr LogTypeText ExceptionTypes[] = {
    {0x21, QT_TRANSLATE_NOOP("QObject", "Video Lost")},
    {0x22, QT_TRANSLATE_NOOP("QObject", "Illegal Access")},
    {0x23, QT_TRANSLATE_NOOP("QObject", "HDD Full")},
    {0x24, QT_TRANSLATE_NOOP("QObject", "HDD Fault")},
    {0x25, QT_TRANSLATE_NOOP("QObject", "DCD Lost")},
    {0x26, QT_TRANSLATE_NOOP("QObject", "IP Address Conflict")},
    {0x27, QT_TRANSLATE_NOOP("QObject", "Network Broken")},
    {0x28, QT_TRANSLATE_NOOP("QObject", "Record Fault")},
    {0x29, QT_TRANSLATE_NOOP("QObject", "IPC Link Disconnect")},
    {0x2A, QT_TRANSLATE_NOOP("QObject", "Video Input Exception")},
    {0x2B, QT_TRANSLATE_NOOP("QObject", "IPC Address Conflict")},
    {0x2D, QT_TRANSLATE_NOOP("QObject", "Capture Error")},
    {0x2E, QT_TRANSLATE_NOOP("QObject", "Video Out Standard Mismatch")},
    {0x2F, QT_TRANSLATE_NOOP("QObject", "Input/recording resolution mismatch")},
    {0x30, QT_TRANSLATE_NOOP("QObject", "Decode Subsystem Device Abnormal")},
    {0x31, QT_TRANSLATE_NOOP("QObject", "Fan Abnormal")},
    {0x32, QT_TRANSLATE_NOOP("QObject", "Fan Resume")},
    {0x33, QT_TRANSLATE_NOOP("QObject", "Subsystem reboot abnormal")},
    {0x34, QT_TRANSLATE_NOOP("QObject", "Start Buzzer")},
    {0x35, QT_TRANSLATE_NOOP("QObject", "Net Abnormal")},
    {0x36, QT_TRANSLATE_NOOP("QObject", "Memory Abnormal")},
    {0x37, QT_TRANSLATE_NOOP("QObject", "File Abnormal")},
    {0x38, QT_TRANSLATE_NOOP("QObject", "Pannel Abnormal")},
    {0x39, QT_TRANSLATE_NOOP("QObject", "Pannel Resume")},
    {0x3A, QT_TRANSLATE_NOOP("QObject", "RS485 Device Abnormal")},
    {0x3B, QT_TRANSLATE_NOOP("QObject", "RS485 Device Revert")},
};

// Minor codes under TALV_LOG_OPERATION. Some run past one byte, up to 0x256, so a code must not be
// narrowed to eight bits on its way here: 0x101 would become 0x01. The array operations come in
// two blocks 0x10 apart, local ones from 0x101 and remote ones from 0x111, so 0x103 and 0x113 are
// the local and the remote "Create Array". A text need not belong to one code only: 0x91 to 0x94
// have the same one, so a code can't be recovered from its text.
constexpr LogTypeText OperationTypes[] = {
    {0x29, QT_TRANSLATE_NOOP("QObject", "VCA Exception")},
    {0x41, QT_TRANSLATE_NOOP("QObject", "Turn On")},
    {0x42, QT_TRANSLATE_NOOP("QObject", "Trun Off")},
    {0x43, QT_TRANSLATE_NOOP("QObject", "Illegal Shutdown")},
    {0x44, QT_TRANSLATE_NOOP("QObject", "Local Reboot Device")},
    {0x50, QT_TRANSLATE_NOOP("QObject", "Local Login")},
    {0x51, QT_TRANSLATE_NOOP("QObject", "Local Logout")},
    {0x52, QT_TRANSLATE_NOOP("QObject", "Local Settings")},
    {0x53, QT_TRANSLATE_NOOP("QObject", "Local Playback by File")},
    {0x54, QT_TRANSLATE_NOOP("QObject", "Local Playback by Time")},
    {0x55, QT_TRANSLATE_NOOP("QObject", "Local Start Recording")},
    {0x56, QT_TRANSLATE_NOOP("QObject", "Local Stop Recording")},
    {0x57, QT_TRANSLATE_NOOP("QObject", "Local PTZ Control")},
    {0x58, QT_TRANSLATE_NOOP("QObject", "Local Preview")},
    {0x59, QT_TRANSLATE_NOOP("QObject", "Local Configuration Time")},
    {0x5A, QT_TRANSLATE_NOOP("QObject", "Local Upgrade")},
    {0x5B, QT_TRANSLATE_NOOP("QObject", "Local Export Recording Files")},
    {0x5C, QT_TRANSLATE_NOOP("QObject", "Local Formating HDD")},
    {0x5D, QT_TRANSLATE_NOOP("QObject", "Local Export Config File")},
    {0x5E, QT_TRANSLATE_NOOP("QObject", "Local Import Config File")},
    {0x5F, QT_TRANSLATE_NOOP("QObject", "Local Backup File")},
    {0x60, QT_TRANSLATE_NOOP("QObject", "Local Lock Recording Files")},
    {0x61, QT_TRANSLATE_NOOP("QObject", "Local Unlock Recording Files")},
    {0x62, QT_TRANSLATE_NOOP("QObject", "Manually Clear and Trigger Alarm Locally")},
    {0x63, QT_TRANSLATE_NOOP("QObject", "Local Add IPC")},
    {0x64, QT_TRANSLATE_NOOP("QObject", "Local Delete IPC")},
    {0x65, QT_TRANSLATE_NOOP("QObject", "Local Configure IPC")},
    {0x66, QT_TRANSLATE_NOOP("QObject", "Local Start Backup")},
    {0x67, QT_TRANSLATE_NOOP("QObject", "Local Stop Backup")},
    {0x68, QT_TRANSLATE_NOOP("QObject", "Local Backup Start Time")},
    {0x69, QT_TRANSLATE_NOOP("QObject", "Local Backup End Time")},
    {0x6A, QT_TRANSLATE_NOOP("QObject", "Add Local Net Disk")},
    {0x6B, QT_TRANSLATE_NOOP("QObject", "Delete Local Net Disk")},
    {0x6C, QT_TRANSLATE_NOOP("QObject", "Configure Local Net Disk")},
    {0x6D, QT_TRANSLATE_NOOP("QObject", "Local Operation: Restore Password")},
    {0x70, QT_TRANSLATE_NOOP("QObject", "Remote Login")},
    {0x71, QT_TRANSLATE_NOOP("QObject", "Remote Logout")},
    {0x72, QT_TRANSLATE_NOOP("QObject", "Remote Start Recording")},
    {0x73, QT_TRANSLATE_NOOP("QObject", "Stop Start Recording")},
    {0x74, QT_TRANSLATE_NOOP("QObject", "Establish Transparent Channel")},
    {0x75, QT_TRANSLATE_NOOP("QObject", "Disconnect Transparent Channel")},
    {0x76, QT_TRANSLATE_NOOP("QObject", "Get Parameters Remotely")},
    {0x77, QT_TRANSLATE_NOOP("QObject", "Set Parameters Remotely")},
    {0x78, QT_TRANSLATE_NOOP("QObject", "Get Status Remotely")},
    {0x79, QT_TRANSLATE_NOOP("QObject", "Arm Software Remotely")},
    {0x7A, QT_TRANSLATE_NOOP("QObject", "Disarm Software Remotely")},
    {0x7B, QT_TRANSLATE_NOOP("QObject", "Remote Reboot")},
    {0x7C, QT_TRANSLATE_NOOP("QObject", "Voice Talking Starts")},
    {0x7D, QT_TRANSLATE_NOOP("QObject", "Voice Talking Ends")},
    {0x7E, QT_TRANSLATE_NOOP("QObject", "Remote Upgrade")},
    {0x7F, QT_TRANSLATE_NOOP("QObject", "Playback by File Remotely")},
    {0x80, QT_TRANSLATE_NOOP("QObject", "Playback by Time Remotely")},
    {0x81, QT_TRANSLATE_NOOP("QObject", "PTZ Control Remotely")},
    {0x82, QT_TRANSLATE_NOOP("QObject", "Remote Format HDD")},
    {0x83, QT_TRANSLATE_NOOP("QObject", "Remote Shutdown")},
    {0x84, QT_TRANSLATE_NOOP("QObject", "Remote Lock File")},
    {0x85, QT_TRANSLATE_NOOP("QObject", "Remote Unlock File")},
    {0x86, QT_TRANSLATE_NOOP("QObject", "Remote Export Config File")},
    {0x87, QT_TRANSLATE_NOOP("QObject", "Remote Import Config File")},
    {0x88, QT_TRANSLATE_NOOP("QObject", "Export Recording Files Remotely")},
    {0x89, QT_TRANSLATE_NOOP("QObject", "Remote Manual Alarm")},
    {0x8A, QT_TRANSLATE_NOOP("QObject", "Remote Add IPC")},
    {0x8B, QT_TRANSLATE_NOOP("QObject", "Remote Delete IPC")},
    {0x8C, QT_TRANSLATE_NOOP("QObject", "Remote Configure IPC")},
    {0x8D, QT_TRANSLATE_NOOP("QObject", "Intelligent LIB Restart")},
    {0x8E, QT_TRANSLATE_NOOP("QObject", "Add Net Disk Remotely")},
    {0x8F, QT_TRANSLATE_NOOP("QObject", "Delete Net Disk Remotely")},
    {0x90, QT_TRANSLATE_NOOP("QObject", "Configure Net Disk Remotely")},
    {0x91, QT_TRANSLATE_NOOP("QObject", "Varnel zhuan yong")},
    {0x92, QT_TRANSLATE_NOOP("QObject", "Varnel zhuan yong")},
    {0x93, QT_TRANSLATE_NOOP("QObject", "Varnel zhuan yong")},
    {0x94, QT_TRANSLATE_NOOP("QObject", "Varnel zhuan yong")},
    {0x95, QT_TRANSLATE_NOOP("QObject", "Local Operation: Export Picture File")},
    {0x96, QT_TRANSLATE_NOOP("QObject", "Remote Operation: Export Picture File")},
    {0xA0, QT_TRANSLATE_NOOP("QObject", "Subsystem reboot")},
    {0xA1, QT_TRANSLATE_NOOP("QObject", "Start transfer video")},
    {0xA2, QT_TRANSLATE_NOOP("QObject", "Stop transfer video")},
    {0xA3, QT_TRANSLATE_NOOP("QObject", "Set all subsystem")},
    {0xA4, QT_TRANSLATE_NOOP("QObject", "Get all subsystem")},
    {0xA5, QT_TRANSLATE_NOOP("QObject", "Set plan array")},
    {0xA6, QT_TRANSLATE_NOOP("QObject", "Get plan array")},
    {0xA7, QT_TRANSLATE_NOOP("QObject", "Start transfer audio")},
    {0xA8, QT_TRANSLATE_NOOP("QObject", "Stop transfer audio")},
    {0xA9, QT_TRANSLATE_NOOP("QObject", "Login Code Spitter")},
    {0xAA, QT_TRANSLATE_NOOP("QObject", "Logout Code Spitter")},
    {0xB0, QT_TRANSLATE_NOOP("QObject", "Start dynamic decode")},
    {0xB1, QT_TRANSLATE_NOOP("QObject", "Stop dynamic decode")},
    {0xB2, QT_TRANSLATE_NOOP("QObject", "Get cycle configuration")},
    {0xB3, QT_TRANSLATE_NOOP("QObject", "Set cycle configuration")},
    {0xB4, QT_TRANSLATE_NOOP("QObject", "Start cycle decode")},
    {0xB5, QT_TRANSLATE_NOOP("QObject", "Stop cycle decode")},
    {0xB6, QT_TRANSLATE_NOOP("QObject", "Get decode channel status")},
    {0xB7, QT_TRANSLATE_NOOP("QObject", "Get decode channel information")},
    {0xB8, QT_TRANSLATE_NOOP("QObject", "Start passive decode")},
    {0xB9, QT_TRANSLATE_NOOP("QObject", "Stop passive decode")},
    {0xBA, QT_TRANSLATE_NOOP("QObject", "Control passive decode")},
    {0xBB, QT_TRANSLATE_NOOP("QObject", "Reconnect passive decode")},
    {0xBC, QT_TRANSLATE_NOOP("QObject", "Get decode channel switch")},
    {0xBD, QT_TRANSLATE_NOOP("QObject", "Set decode channel switch")},
    {0xBE, QT_TRANSLATE_NOOP("QObject", "Control decode channel scale")},
    {0xBF, QT_TRANSLATE_NOOP("QObject", "Set remote replay")},
    {0xC0, QT_TRANSLATE_NOOP("QObject", "Get remote replay")},
    {0xC1, QT_TRANSLATE_NOOP("QObject", "Control remote replay")},
    {0xC2, QT_TRANSLATE_NOOP("QObject", "Set display configuration")},
    {0xC3, QT_TRANSLATE_NOOP("QObject", "Get display configuration")},
    {0xC4, QT_TRANSLATE_NOOP("QObject", "Set plan table")},
    {0xC5, QT_TRANSLATE_NOOP("QObject", "Get plan table")},
    {0xC6, QT_TRANSLATE_NOOP("QObject", "Start PPPOE")},
    {0xC7, QT_TRANSLATE_NOOP("QObject", "Stop PPPOE")},
    {0xC8, QT_TRANSLATE_NOOP("QObject", "UpLoad LOGO")},
    {0x101, QT_TRANSLATE_NOOP("QObject", "Local Set Auto-Rebuild")},
    {0x102, QT_TRANSLATE_NOOP("QObject", "Local Config Hot-Spare Disk")},
    {0x103, QT_TRANSLATE_NOOP("QObject", "Local Create Array")},
    {0x104, QT_TRANSLATE_NOOP("QObject", "Local Delete Array")},
    {0x105, QT_TRANSLATE_NOOP("QObject", "Local Migrate Array")},
    {0x106, QT_TRANSLATE_NOOP("QObject", "Local Rebuild Array")},
    {0x107, QT_TRANSLATE_NOOP("QObject", "Local Quick Config")},
    {0x108, QT_TRANSLATE_NOOP("QObject", "Local Create Virtual Disk")},
    {0x109, QT_TRANSLATE_NOOP("QObject", "Local Delete Virtual Disk")},
    {0x10A, QT_TRANSLATE_NOOP("QObject", "Local Repair Virtual Disk")},
    {0x10B, QT_TRANSLATE_NOOP("QObject", "Local Expand Virtual Disk")},
    {0x10C, QT_TRANSLATE_NOOP("QObject", "Local RAID Adapter Upgrade")},
    {0x111, QT_TRANSLATE_NOOP("QObject", "Remote Set Auto-Rebuild")},
    {0x112, QT_TRANSLATE_NOOP("QObject", "Remote Config Hot-Spare Disk")},
    {0x113, QT_TRANSLATE_NOOP("QObject", "Remote Create Array")},
    {0x114, QT_TRANSLATE_NOOP("QObject", "Remote Delete Array")},
    {0x115, QT_TRANSLATE_NOOP("QObject", "Remote Migrate Array")},
    {0x116, QT_TRANSLATE_NOOP("QObject", "Remote Rebuild Array")},
    {0x117, QT_TRANSLATE_NOOP("QObject", "Remote Quick Config")},
    {0x118, QT_TRANSLATE_NOOP("QObject", "Remote Create Virtual Disk")},
    {0x119, QT_TRANSLATE_NOOP("QObject", "Remote Delete Virtual Disk")},
    {0x11A, QT_TRANSLATE_NOOP("QObject", "Remote Repair Virtual Disk")},
    {0x11B, QT_TRANSLATE_NOOP("QObject", "Remote Expand Virtual Disk")},
    {0x11C, QT_TRANSLATE_NOOP("QObject", "Remote RAID Adapter Upgrade")},
    {0x121, QT_TRANSLATE_NOOP("QObject", "Local Operation: Start Capture")},
    {0x122, QT_TRANSLATE_NOOP("QObject", "Local Operation: Stop Capture")},
    {0x126, QT_TRANSLATE_NOOP("QObject", "Local Operation: Operate Label")},
    {0x131, QT_TRANSLATE_NOOP("QObject", "Remote Operation: Start Capture")},
    {0x132, QT_TRANSLATE_NOOP("QObject", "Remote Operation: Stop Capture")},
    {0x136, QT_TRANSLATE_NOOP("QObject", "Remote Operation: Operate Tag")},
    {0x205, QT_TRANSLATE_NOOP("QObject", "Display logo")},
    {0x206, QT_TRANSLATE_NOOP("QObject", "Hide logo")},
    {0x207, QT_TRANSLATE_NOOP("QObject", "Decode channel delay level setup")},
    {0x208, QT_TRANSLATE_NOOP("QObject", "Bigscreen display area setup")},
    {0x209, QT_TRANSLATE_NOOP("QObject", "Vedio source cut")},
    {0x210, QT_TRANSLATE_NOOP("QObject", "Basemap setup")},
    {0x211, QT_TRANSLATE_NOOP("QObject", "Basemap download")},
    {0x212, QT_TRANSLATE_NOOP("QObject", "Basemap cut")},
    {0x213, QT_TRANSLATE_NOOP("QObject", "Electic enlarge operation")},
    {0x214, QT_TRANSLATE_NOOP("QObject", "Output resolution setup")},
    {0x215, QT_TRANSLATE_NOOP("QObject", "Trancsparency setup")},
    {0x216, QT_TRANSLATE_NOOP("QObject", "OSD setup")},
    {0x217, QT_TRANSLATE_NOOP("QObject", "Restore status")},
    {0x256, QT_TRANSLATE_NOOP("QObject", "Picture preview")},
};

// Minor codes under TALV_LOG_INFORMATION. All but one of the codes from 0xA1 to 0xB5 that are used
// here also stand among the operations with another meaning, or none at all where that table has a
// gap: 0xA3 is "Start Recording" here and "Set all subsystem" there. Looking a code up under the
// wrong major type thus gives a wrong text rather than an empty one.
constexpr LogTypeText InformationTypes[] = {
    {0xA1, QT_TRANSLATE_NOOP("QObject", "HDD Information")},
    {0xA2, QT_TRANSLATE_NOOP("QObject", "SMART Information")},
    {0xA3, QT_TRANSLATE_NOOP("QObject", "Start Recording")},
    {0xA4, QT_TRANSLATE_NOOP("QObject", "Stop Recording")},
    {0xA5, QT_TRANSLATE_NOOP("QObject", "Recording Timeout")},
    {0xA6, QT_TRANSLATE_NOOP("QObject", "Device Connect the front-end(IPC,etc.)")},
    {0xA7, QT_TRANSLATE_NOOP("QObject", "Device Disconnect the front-end(IPC,etc.)")},
    {0xA8, QT_TRANSLATE_NOOP("QObject", "Network HDD Information")},
    {0xA9, QT_TRANSLATE_NOOP("QObject", "Raid Information")},
    {0xAA, QT_TRANSLATE_NOOP("QObject", "Server Status Information")},
    {0xB3, QT_TRANSLATE_NOOP("QObject", "Start Capture")},
    {0xB4, QT_TRANSLATE_NOOP("QObject", "Stop Capture")},
    {0xB5, QT_TRANSLATE_NOOP("QObject", "Delete Expired Picture Files")},
};

// Picks the table in which the minor codes of a major type are explained. The span only points
// into a constexpr array that lives as long as the program, so it may be kept and passed on
// without copying the table. Each entry of MajorTypes needs its case here; without one, its minor
// codes would find no text and GetDeviceLogFamilies would be given an empty table for it.
std::span<const LogTypeText> GetMinorTypes(int major)
{
    switch (major) {
    case TALV_LOG_ALARM:
        return AlarmTypes;
    case TALV_LOG_EXCEPTION:
        return ExceptionTypes;
    case TALV_LOG_OPERATION:
        return OperationTypes;
    case TALV_LOG_INFORMATION:
        return InformationTypes;
    // An unknown major type gets an empty span instead of an error, so callers can search or list
    // the result without checking it first.
    default:
        return {};
    }
}

} // namespace

// Fills each part up with zeros to a fixed width, so that 2024, 3, 7, 9, 5, 2 gives "2024-03-07
// 09:05:02". With years of up to four digits, comparing two such texts as strings therefore also
// puts the times in order. The parts are not checked: a time of all zeros comes out as "0000-00-00
// 00:00:00".
QString FormatDvrTimeText(int year, int month, int day, int hour, int minute, int second)
{
    return QString::asprintf("%04d-%02d-%02d %02d:%02d:%02d", year, month, day, hour, minute, second);
}

// Looks only at the table of major types, so the result says nothing about whether a minor code is
// known.
QString GetRemoteLogMajorTypeText(int major)
{
    return FindTypeText(MajorTypes, major);
}

// Needs both numbers, as the major one selects the table and the minor one the entry in it. With
// 0x22 as the minor code, TALV_LOG_ALARM leads to "Intrusion Detection Starts" and
// TALV_LOG_EXCEPTION to "Illegal Access". Under an unknown major type the search runs over an
// empty table, whatever the minor code is.
QString GetRemoteLogMinorTypeText(int major, int minor)
{
    return FindTypeText(GetMinorTypes(major), minor);
}

// For callers that already know the major type: the same lookup as GetRemoteLogMinorTypeText with
// TALV_LOG_ALARM, but bound to its table, so 0x03 leads to "Motion Detection Starts".
QString GetRemoteAlarmMinorTypeText(int minor)
{
    return FindTypeText(AlarmTypes, minor);
}

// Bound to the exceptions in the same way: 0x23 leads to "HDD Full", though it is "Intrusion
// Detection Stops" among the alarms.
QString GetRemoteExceptionMinorTypeText(int minor)
{
    return FindTypeText(ExceptionTypes, minor);
}

// Takes the code as a full int, which the codes above 0xFF need: 0x205 leads to "Display logo".
QString GetRemoteOperationMinorTypeText(int minor)
{
    return FindTypeText(OperationTypes, minor);
}

// Must be given codes of information entries only, since 0xA1 leads to "HDD Information" here but
// to "Start transfer video" among the operations.
QString GetRemoteInformationMinorTypeText(int minor)
{
    return FindTypeText(InformationTypes, minor);
}

// Builds a new list at each call, with one family for each major type in the order of MajorTypes:
// alarm, exception, operation, information. Reordering that table reorders the families as well.
std::vector<LogTypeFamily> GetDeviceLogFamilies()
{
    std::vector<LogTypeFamily> families;
    // The name and the minor texts of a family are both fetched by the same major.code, so they
    // can't get out of step. They come from the very tables that the lookups use; an entry added
    // to a table of minor types therefore reaches both the rows of a search and this list without
    // a change here.
    for (const LogTypeText& major : MajorTypes)
        families.push_back({GetRemoteLogMajorTypeText(major.code), GetTypeTexts(GetMinorTypes(major.code))});
    return families;
}
