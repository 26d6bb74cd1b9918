/*
 * Binds the records of picture and sound analysis to the functions that make alarms of them. The
 * overloads of ProduceEIT share one name so that a single template can serve their records.
 */
#pragma once

#include "logical/Alarm/BaseAlarmFactory.h"

// What cameras find by analysing their picture and sound. Each message is about one channel.
namespace sentrel {

AlarmList ProduceVCAAlarm(const VcaAlarmMessageStruct& message, int userID);
AlarmList ProduceEIT(const FaceAlarmMessageStruct& message, int userID);
AlarmList ProduceEIT(const DefocusAlarmMessageStruct& message, int userID);
AlarmList ProduceEIT(const SceneChangeAlarmMessageStruct& message, int userID);
AlarmList ProduceEIT(const AudioAlarmMessageStruct& message, int userID);
AlarmList ProduceEIT(const QualityAlarmMessageStruct& message, int userID);

// The compiler picks the ProduceEIT overload whose first parameter is Record, so a new record
// needs an overload declared above. Exactly also drops messages longer than the record; those
// leave no line in the log, unlike short ones.
template <class Record> using CEITAlarmFactory = CAlarmFactoryOf<Record, ProduceEIT, MessageLength::Exactly>;

using CVCAAlarmFactory = CAlarmFactoryOf<VcaAlarmMessageStruct, ProduceVCAAlarm, MessageLength::AtLeast>;
using CFaceSnapAlarmResultFactory = CEITAlarmFactory<FaceAlarmMessageStruct>;
using CDefocusAlarmFactory = CEITAlarmFactory<DefocusAlarmMessageStruct>;
using CSceneChangeAlarmFactory = CEITAlarmFactory<SceneChangeAlarmMessageStruct>;
using CAudioExceptionAlarmFactory = CEITAlarmFactory<AudioAlarmMessageStruct>;
using CVQDAlarmFactory = CEITAlarmFactory<QualityAlarmMessageStruct>;

} // namespace sentrel
