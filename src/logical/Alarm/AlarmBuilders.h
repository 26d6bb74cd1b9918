#pragma once

#include "api/DeviceStructs.h"
#include "logical/Alarm/BaseAlarm.h"

// Alarms from what a message names. Each builder looks the sender up by its SDK user id and appends what it builds,
// with the present time; a sender or a part that nobody knows gives nothing.
namespace sentrel {

// What the parts of a cascading server are called in the operator's language. Set before the devices log in.
extern std::string g_strMainBoard;
extern std::string g_strBoard;
extern std::string g_strSubSystem;
extern std::string g_strFan;

// One for each channel or disk that a message has room for.
using AlarmFlags = std::vector<bool>;

void BuildChannelAlarm(AlarmList& alarms, const AbstractChannelStruct& channel, Alarm::AlarmType type);
void BuildAlarmInputAlarm(AlarmList& alarms, const AbstractAlarmInputStruct& input, Alarm::AlarmType type);

void BuildSensorAlarm(AlarmList& alarms, int inputNo, const AlarmFlags& relatedChannels, int userID);
void BuildChannelAlarms(AlarmList& alarms, const AlarmFlags& flags, int userID, Alarm::AlarmType type);
void BuildHDDAlarm(AlarmList& alarms, const AlarmFlags& disks, int userID, Alarm::AlarmType type);
void BuildNoneObjectAlarm(AlarmList& alarms, int userID, Alarm::AlarmType type);

void BuildSubBoardAlarm(AlarmList& alarms, int userID, Alarm::AlarmType type, int board);
void BuildBoardTemperatureAlarm(
    AlarmList& alarms, int userID, Alarm::AlarmType type, bool isMainBoard, int board, float degrees);
void BuildFanAlarm(AlarmList& alarms, int userID, Alarm::AlarmType type, int fan);
void BuildSubSystemAlarm(AlarmList& alarms, int userID, Alarm::AlarmType type, int subSystem);

} // namespace sentrel
