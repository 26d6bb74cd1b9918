/*
 * Binds four message records to the functions that turn them into alarms. The factory copies the
 * record on the SDK's thread, and the function runs later on the alarm work thread. With AtLeast,
 * bytes beyond the record are accepted and ignored.
 */
#pragma once

#include "logical/Alarm/BaseAlarmFactory.h"

// What devices report of their inputs, channels, disks and hardware.
namespace sentrel {

AlarmList ProduceAlarm(const AlarmMessageStruct& message, int userID);
AlarmList ProduceAlarmV30(const AlarmMessageV30Struct& message, int userID);
AlarmList ProduceAUXAlarm(const AuxAlarmMessageStruct& message, int userID);
AlarmList ProduceMatrixAlarm(const MatrixAlarmMessageStruct& message, int userID);

using CAlarmFactory = CAlarmFactoryOf<AlarmMessageStruct, ProduceAlarm, MessageLength::AtLeast>;
using CAlarmV30Factory = CAlarmFactoryOf<AlarmMessageV30Struct, ProduceAlarmV30, MessageLength::AtLeast>;
using CAUXAlarmResultFactory = CAlarmFactoryOf<AuxAlarmMessageStruct, ProduceAUXAlarm, MessageLength::AtLeast>;
using CMatrixAlarmResultFactory = CAlarmFactoryOf<MatrixAlarmMessageStruct, ProduceMatrixAlarm, MessageLength::AtLeast>;

} // namespace sentrel
