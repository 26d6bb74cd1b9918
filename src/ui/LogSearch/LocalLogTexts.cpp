/*
 * Turns the numbers in the client's own logs into words, and the name of a log kind back into its
 * number. Each family of numbers has a table of its own, and the getters look a number up in the
 * one that fits, since the same number means different things in different families. The tables
 * are constant and no state is kept, so the calls need no order. The texts here are the source
 * strings, only marked for translation.
 */
#include "ui/LogSearch/LocalLogTexts.h"

namespace {

// Backup files hold these texts, so their spelling stays.

constexpr LogTypeText KindNames[] = {
    {0, QT_TRANSLATE_NOOP("QObject", "AlarmLog")},
    {1, QT_TRANSLATE_NOOP("QObject", "OperationLog")},
    {2, QT_TRANSLATE_NOOP("QObject", "SystemLog")},
};

// The same codes as in KindNames but other words, for example "Operate Log" against "OperationLog"
// for kind 1. GetLogKindFromName does not know these words, so the two tables cannot stand in for
// each other. A new kind needs a row in both.
constexpr LogTypeText KindTexts[] = {
    {0, QT_TRANSLATE_NOOP("QObject", "Alarm Log")},
    {1, QT_TRANSLATE_NOOP("QObject", "Operate Log")},
    {2, QT_TRANSLATE_NOOP("QObject", "System Log")},
};

// The code is not the position: 11 and 14 are not in use, so 12 stands at index 11, and after 16
// the codes go on at 300, which is at index 15. A lookup must therefore compare codes. Gaps may be
// left, but a code must occur only once, or one of its texts could not be found.
constexpr LogTypeText AlarmTypes[] = {
    {0, QT_TRANSLATE_NOOP("QObject", "Sensor Alarm")},
    {1, QT_TRANSLATE_NOOP("QObject", "HDD Full Alarm")},
    {2, QT_TRANSLATE_NOOP("QObject", "Video lost Alarm")},
    {3, QT_TRANSLATE_NOOP("QObject", "Motion Detection Alarm")},
    {4, QT_TRANSLATE_NOOP("QObject", "HDD unFormatted Alarm")},
    {5, QT_TRANSLATE_NOOP("QObject", "HDD R/W error Alarm")},
    {6, QT_TRANSLATE_NOOP("QObject", "Video tampering Alarm")},
    {7, QT_TRANSLATE_NOOP("QObject", "Video Standard Mismatch Alarm")},
    {8, QT_TRANSLATE_NOOP("QObject", "Illegal Access Alarm")},
    {9, QT_TRANSLATE_NOOP("QObject", "Video Signal error Alarm")},
    {10, QT_TRANSLATE_NOOP("QObject", "Alarm for record error Alarm")},
    {12, QT_TRANSLATE_NOOP("QObject", "Raid exception Alarm")},
    {13, QT_TRANSLATE_NOOP("QObject", "Input/recording resolution mismatch")},
    {15, QT_TRANSLATE_NOOP("QObject", "VCA Detection")},
    {16, QT_TRANSLATE_NOOP("QObject", "POE Power Alarm")},
    {300, QT_TRANSLATE_NOOP("QObject", "Remove board from Matrix Alarm")},
    {301, QT_TRANSLATE_NOOP("QObject", "Insert board to Matrix Alarm")},
    {302, QT_TRANSLATE_NOOP("QObject", "Matrix temperature reach topmost Alarm")},
    {303, QT_TRANSLATE_NOOP("QObject", "Matrix temperature reach lowest Alarm")},
    {304, QT_TRANSLATE_NOOP("QObject", "Matrix fan exception Alarm")},
    {305, QT_TRANSLATE_NOOP("QObject", "Matrix subsystem exception Alarm")},
    {306, QT_TRANSLATE_NOOP("QObject", "Matrix Illegal Access Alarm")},
    {307, QT_TRANSLATE_NOOP("QObject", "Matrix Optical Exception")},
    {308, QT_TRANSLATE_NOOP("QObject", "Matrix font panel exception Alarm")},
    {800, QT_TRANSLATE_NOOP("QObject", "Unknown AUX Alarm")},
    {801, QT_TRANSLATE_NOOP("QObject", "PIR AUX Alarm")},
    {802, QT_TRANSLATE_NOOP("QObject", "Wireless AUX Alarm")},
    {803, QT_TRANSLATE_NOOP("QObject", "Help AUX Alarm")},
    {901, QT_TRANSLATE_NOOP("QObject", "VCA traverse plane Alarm")},
    {902, QT_TRANSLATE_NOOP("QObject", "VCA enter area Alarm")},
    {903, QT_TRANSLATE_NOOP("QObject", "VCA exit area Alarm")},
    {904, QT_TRANSLATE_NOOP("QObject", "VCA intrusion Alarm")},
    {905, QT_TRANSLATE_NOOP("QObject", "VCA loiter Alarm")},
    {906, QT_TRANSLATE_NOOP("QObject", "VCA left take Alarm")},
    {907, QT_TRANSLATE_NOOP("QObject", "VCA parking Alarm")},
    {908, QT_TRANSLATE_NOOP("QObject", "VCA running Alarm")},
    {909, QT_TRANSLATE_NOOP("QObject", "VCA high density")},
    {1001, QT_TRANSLATE_NOOP("QObject", "Face Detection Alarm")},
    {1101, QT_TRANSLATE_NOOP("QObject", "Defocus Alarm")},
    {1102, QT_TRANSLATE_NOOP("QObject", "Scene Change Alarm")},
    {1201, QT_TRANSLATE_NOOP("QObject", "Audio Exception Alarm")},
    {1202, QT_TRANSLATE_NOOP("QObject", "Audio Mutation Alarm")},
    {1300, QT_TRANSLATE_NOOP("QObject", "Video Quality Diagnostics Alarm")},
};

// These codes overlap with those of the alarms: 300 is "PTZ control" here and "Remove board from
// Matrix Alarm" there, and 1300 is "Log Search" here and "Video Quality Diagnostics Alarm" there.
// A type is thus clear only together with its log kind. Here too the codes have gaps: 3 is
// missing, so "Add NVR" with code 4 is at index 3.
constexpr LogTypeText OperationTypes[] = {
    {0, QT_TRANSLATE_NOOP("QObject", "Add device")},
    {1, QT_TRANSLATE_NOOP("QObject", "Modify device")},
    {2, QT_TRANSLATE_NOOP("QObject", "Remove device")},
    {4, QT_TRANSLATE_NOOP("QObject", "Add NVR")},
    {5, QT_TRANSLATE_NOOP("QObject", "Modify NVR")},
    {6, QT_TRANSLATE_NOOP("QObject", "Remove NVR")},
    {8, QT_TRANSLATE_NOOP("QObject", "Add MSM")},
    {9, QT_TRANSLATE_NOOP("QObject", "Modify MSM")},
    {10, QT_TRANSLATE_NOOP("QObject", "Remove MSM")},
    {11, QT_TRANSLATE_NOOP("QObject", "Add decoder")},
    {12, QT_TRANSLATE_NOOP("QObject", "Modify decoder")},
    {13, QT_TRANSLATE_NOOP("QObject", "Remove decoder")},
    {31, QT_TRANSLATE_NOOP("QObject", "Add TV Wall")},
    {32, QT_TRANSLATE_NOOP("QObject", "Modify TV Wall")},
    {33, QT_TRANSLATE_NOOP("QObject", "Remove TV Wall")},
    {34, QT_TRANSLATE_NOOP("QObject", "Config TV Wall")},
    {100, QT_TRANSLATE_NOOP("QObject", "Add Group")},
    {101, QT_TRANSLATE_NOOP("QObject", "Modify Group")},
    {102, QT_TRANSLATE_NOOP("QObject", "Remove Group")},
    {103, QT_TRANSLATE_NOOP("QObject", "Import Stream")},
    {104, QT_TRANSLATE_NOOP("QObject", "Modify Stream")},
    {105, QT_TRANSLATE_NOOP("QObject", "Export Stream")},
    {200, QT_TRANSLATE_NOOP("QObject", "Start Preview")},
    {201, QT_TRANSLATE_NOOP("QObject", "Stop Preview")},
    {202, QT_TRANSLATE_NOOP("QObject", "Start Group Cycling")},
    {203, QT_TRANSLATE_NOOP("QObject", "Pause Group Cycling")},
    {204, QT_TRANSLATE_NOOP("QObject", "Preview Snapshot")},
    {205, QT_TRANSLATE_NOOP("QObject", "Start Preview Record")},
    {206, QT_TRANSLATE_NOOP("QObject", "Stop Preview Record")},
    {207, QT_TRANSLATE_NOOP("QObject", "Stop Group Cycling")},
    {208, QT_TRANSLATE_NOOP("QObject", "Recovery Group Cycling")},
    {209, QT_TRANSLATE_NOOP("QObject", "Start Custom View Cycling")},
    {210, QT_TRANSLATE_NOOP("QObject", "Pause Custom View Cycling")},
    {211, QT_TRANSLATE_NOOP("QObject", "Stop Custom View Cycling")},
    {212, QT_TRANSLATE_NOOP("QObject", "Recovery Custom View Cycling")},
    {213, QT_TRANSLATE_NOOP("QObject", "Start Default View Cycling")},
    {214, QT_TRANSLATE_NOOP("QObject", "Pause Default View Cycling")},
    {215, QT_TRANSLATE_NOOP("QObject", "Stop Default View Cycling")},
    {216, QT_TRANSLATE_NOOP("QObject", "Recovery Default View Cycling")},
    {300, QT_TRANSLATE_NOOP("QObject", "PTZ control")},
    {400, QT_TRANSLATE_NOOP("QObject", "Start Voice Talk")},
    {401, QT_TRANSLATE_NOOP("QObject", "Stop Voice Talk")},
    {500, QT_TRANSLATE_NOOP("QObject", "Automatic Synchronize Time")},
    {601, QT_TRANSLATE_NOOP("QObject", "Record Param config")},
    {610, QT_TRANSLATE_NOOP("QObject", "Event Param config")},
    {802, QT_TRANSLATE_NOOP("QObject", "Start Playback")},
    {803, QT_TRANSLATE_NOOP("QObject", "Stop Playback")},
    {804, QT_TRANSLATE_NOOP("QObject", "Start Playback Download")},
    {805, QT_TRANSLATE_NOOP("QObject", "Stop Playback Download")},
    {806, QT_TRANSLATE_NOOP("QObject", "Playback Snapshot")},
    {807, QT_TRANSLATE_NOOP("QObject", "Start Playback Clip")},
    {808, QT_TRANSLATE_NOOP("QObject", "Stop Playback Clip")},
    {900, QT_TRANSLATE_NOOP("QObject", "Preview Snapshot File")},
    {1100, QT_TRANSLATE_NOOP("QObject", "Snapshot File Backup")},
    {1101, QT_TRANSLATE_NOOP("QObject", "Record File Backup")},
    {1102, QT_TRANSLATE_NOOP("QObject", "Database Backup")},
    {1103, QT_TRANSLATE_NOOP("QObject", "Database Revert")},
    {1218, QT_TRANSLATE_NOOP("QObject", "Server Config")},
    {1300, QT_TRANSLATE_NOOP("QObject", "Log Search")},
    {1400, QT_TRANSLATE_NOOP("QObject", "Log Backup")},
    {1500, QT_TRANSLATE_NOOP("QObject", "Add Emap")},
    {1501, QT_TRANSLATE_NOOP("QObject", "Modify Emap")},
    {1502, QT_TRANSLATE_NOOP("QObject", "Remove Emap")},
    {1503, QT_TRANSLATE_NOOP("QObject", "Add Hotspot")},
    {1504, QT_TRANSLATE_NOOP("QObject", "Modify Hotspot")},
    {1505, QT_TRANSLATE_NOOP("QObject", "Remove Hotspot")},
    {1506, QT_TRANSLATE_NOOP("QObject", "Add HotZone")},
    {1507, QT_TRANSLATE_NOOP("QObject", "Modify HotZone")},
    {1508, QT_TRANSLATE_NOOP("QObject", "Remove HotZone")},
    {1600, QT_TRANSLATE_NOOP("QObject", "Email Send Success")},
    {1601, QT_TRANSLATE_NOOP("QObject", "Email Send Failed")},
    {1700, QT_TRANSLATE_NOOP("QObject", "Config Dynamic Decoding")},
    {1701, QT_TRANSLATE_NOOP("QObject", "Start Dynamic Decoding")},
    {1702, QT_TRANSLATE_NOOP("QObject", "Stop Dynamic Decoding")},
    {1703, QT_TRANSLATE_NOOP("QObject", "Config Cycle Decode")},
    {1704, QT_TRANSLATE_NOOP("QObject", "Start Cycle Decode")},
    {1705, QT_TRANSLATE_NOOP("QObject", "Stop Cycle Decode")},
    {1706, QT_TRANSLATE_NOOP("QObject", "Pause Cycle Decode")},
    {1707, QT_TRANSLATE_NOOP("QObject", "Resume Cycle Decode")},
    {1708, QT_TRANSLATE_NOOP("QObject", "Open DecodingSound")},
    {1709, QT_TRANSLATE_NOOP("QObject", "Stop DecodingSound")},
    {1713, QT_TRANSLATE_NOOP("QObject", "Open Float Window")},
    {1714, QT_TRANSLATE_NOOP("QObject", "Close Float Window")},
    {1716, QT_TRANSLATE_NOOP("QObject", "Combine Screen")},
    {1718, QT_TRANSLATE_NOOP("QObject", "Scatter Screen")},
    {1719, QT_TRANSLATE_NOOP("QObject", "Call Layout")},
    {1720, QT_TRANSLATE_NOOP("QObject", "Initialize Layout")},
    {1721, QT_TRANSLATE_NOOP("QObject", "Save Layout")},
    {1722, QT_TRANSLATE_NOOP("QObject", "Modify Layout")},
    {1723, QT_TRANSLATE_NOOP("QObject", "Start Passive Decoding")},
    {1724, QT_TRANSLATE_NOOP("QObject", "Stop Passive Decoding")},
    {1800, QT_TRANSLATE_NOOP("QObject", "Local Param Config")},
    {1900, QT_TRANSLATE_NOOP("QObject", "Add User")},
    {1901, QT_TRANSLATE_NOOP("QObject", "Remove User")},
    {1902, QT_TRANSLATE_NOOP("QObject", "Modify User")},
    {2000, QT_TRANSLATE_NOOP("QObject", "Broadcast")},
    {2100, QT_TRANSLATE_NOOP("QObject", "Alarm On Guard")},
    {2101, QT_TRANSLATE_NOOP("QObject", "Alarm Off Guard")},
};

// The smallest family, without gaps. Its codes 0 to 3 also occur among the alarms and the
// operations, so 0 is "User Login" only for a system log.
constexpr LogTypeText SystemTypes[] = {
    {0, QT_TRANSLATE_NOOP("QObject", "User Login")},
    {1, QT_TRANSLATE_NOOP("QObject", "User Logout")},
    {2, QT_TRANSLATE_NOOP("QObject", "Lock")},
    {3, QT_TRANSLATE_NOOP("QObject", "UnLock")},
};

// Names the kind of device that a log row is about, not the kind of log. These words have no place
// in GetLocalLogFamilies, which lists only types that belong to a log kind.
constexpr LogTypeText ServerTypes[] = {
    {0, QT_TRANSLATE_NOOP("QObject", "EncodeDevice")},
    {1, QT_TRANSLATE_NOOP("QObject", "DecodeDevice")},
    {2, QT_TRANSLATE_NOOP("QObject", "StorageServer")},
    {3, QT_TRANSLATE_NOOP("QObject", "StreamMediaServer")},
    {4, QT_TRANSLATE_NOOP("QObject", "CascadingServer")},
    {5, QT_TRANSLATE_NOOP("QObject", "EncodeSubsystem")},
    {6, QT_TRANSLATE_NOOP("QObject", "DeocdeSubsystem")},
};

// Codes 3 to 6, 18 and 19 have no text, so "User" with code 7 is at index 3 and "SubBoard" with
// code 20 is at index 14. Like the server types, these describe a row's object and form no family.
constexpr LogTypeText ObjectTypes[] = {
    {0, QT_TRANSLATE_NOOP("QObject", "Camera")},
    {1, QT_TRANSLATE_NOOP("QObject", "Alarm Input")},
    {2, QT_TRANSLATE_NOOP("QObject", "Decode Output")},
    {7, QT_TRANSLATE_NOOP("QObject", "User")},
    {8, QT_TRANSLATE_NOOP("QObject", "EMap")},
    {9, QT_TRANSLATE_NOOP("QObject", "HotZone")},
    {10, QT_TRANSLATE_NOOP("QObject", "Camera HotSpot")},
    {11, QT_TRANSLATE_NOOP("QObject", "Alarm Input HotSpot")},
    {12, QT_TRANSLATE_NOOP("QObject", "Default View")},
    {13, QT_TRANSLATE_NOOP("QObject", "Group")},
    {14, QT_TRANSLATE_NOOP("QObject", "TV Wall")},
    {15, QT_TRANSLATE_NOOP("QObject", "Float Window")},
    {16, QT_TRANSLATE_NOOP("QObject", "Screen")},
    {17, QT_TRANSLATE_NOOP("QObject", "Layout")},
    {20, QT_TRANSLATE_NOOP("QObject", "SubBoard")},
    {21, QT_TRANSLATE_NOOP("QObject", "Fan")},
    {22, QT_TRANSLATE_NOOP("QObject", "SubSystem")},
    {23, QT_TRANSLATE_NOOP("QObject", "Optical")},
};

} // namespace

// For rows of the alarm kind only. The number of an operation would often find a text here too,
// but a wrong one: 1 is "HDD Full Alarm" here and "Modify device" among the operations.
QString GetAlarmLogTypeText(int type)
{
    return FindTypeText(AlarmTypes, type);
}

// For rows of the operation kind only. A number from a gap in the table, such as 3 or 7, has no
// text, and the caller gets an empty string rather than the text of a neighbour.
QString GetOperationLogTypeText(int type)
{
    return FindTypeText(OperationTypes, type);
}

// For rows of the system kind only; just 0 to 3 give a text, and 4 or a negative number gives an
// empty one.
QString GetSystemLogTypeText(int type)
{
    return FindTypeText(SystemTypes, type);
}

// Independent of the log kind, unlike the three getters above: the number says what sort of device
// is meant. 0 to 6 are known.
QString GetServerTypeText(int type)
{
    return FindTypeText(ServerTypes, type);
}

// Independent of the log kind as well. A number without an entry, such as 3, gives an empty text,
// so a caller that needs a word for it has to supply one.
QString GetObjectTypeText(int type)
{
    return FindTypeText(ObjectTypes, type);
}

// Gives the short name of the kind, as GetLocalLogFamilies uses it, not the wording of
// GetLogKindText. The return value is the only sign of an unknown kind, because the name then
// keeps what the caller had in it.
bool GetLogKindName(QString& name, int kind)
{
    const QString found = FindTypeText(KindNames, kind);
    // An empty text means that the kind is unknown, so no entry of KindNames may have an empty
    // text: its kind would count as missing.
    if (!found.isEmpty())
        name = found;
    return !found.isEmpty();
}

// The way back from a name to its number. The whole name must match, with its case: "OperationLog"
// gives 1, while "Operate Log", "operationlog" and an empty name give -1.
void GetLogKindFromName(int& kind, const QString& name)
{
    // Compares with the marked source text, not with a translation, so the result does not depend
    // on the language of the program. The names are few, and a walk through them is enough.
    const auto* found =
        std::ranges::find(KindNames, name, [](const LogTypeText& entry) { return QString(entry.text); });
    // Always writes the number, unlike GetLogKindName, which leaves its output alone on failure. A
    // caller can therefore not keep a default in it and has to check for -1.
    kind = found == std::end(KindNames) ? -1 : found->code;
}

// The wording with spaces, "Alarm Log" for kind 0. Use GetLogKindName where the result has to
// match a name again.
QString GetLogKindText(int kind)
{
    return FindTypeText(KindTexts, kind);
}

// Pairs each log kind with the texts of its types, which lets a chosen kind lead to the
// descriptions that can occur in it. The order is alarm, operation, system. A new kind needs a
// line here besides its rows in KindNames and KindTexts and its number in LogKind.
std::vector<LogTypeFamily> GetLocalLogFamilies()
{
    // The heading comes from KindNames, so whoever looks a family up must use that name and not
    // the one from KindTexts.
    return {{FindTypeText(KindNames, LogKind::Alarm), GetTypeTexts(AlarmTypes)},
        {FindTypeText(KindNames, LogKind::Operation), GetTypeTexts(OperationTypes)},
        {FindTypeText(KindNames, LogKind::System), GetTypeTexts(SystemTypes)}};
}
