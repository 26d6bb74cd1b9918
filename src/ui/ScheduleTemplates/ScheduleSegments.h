#pragma once

#include "api/records/Arming.h"
#include "platform/toolkit/ScheduleData.h"

// Between the segments of devices, whose day ends at 24:00, and those of the schedule editor.

SentrelGUIToolkit::ScheduleData SchedTimeToScheduleData(const ScheduleSegmentStruct& segment, int type);
ScheduleSegmentStruct ScheduleDataToSchedTime(const SentrelGUIToolkit::ScheduleData& segment);

// The arming times of an event, by its ScheduleTemplateKind. The holiday is a day like the others:
// schedule[Holiday] = ToScheduleDay(..), and ToArmDay(schedule.value(Holiday)).
SentrelGUIToolkit::ScheduleDay ToScheduleDay(const ArmDay& day, int kind);
SentrelGUIToolkit::Schedule ToSchedule(const ArmWeek& week, int kind);
ArmDay ToArmDay(const SentrelGUIToolkit::ScheduleDay& day);
ArmWeek ToArmWeek(const SentrelGUIToolkit::Schedule& schedule);
