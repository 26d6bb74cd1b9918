#pragma once

#include "api/records/Recording.h"
#include "platform/toolkit/ScheduleData.h"

// Between the schedules in a device's records and those of the schedule editor.
namespace Sentrel::RecordSegments {

using SentrelGUIToolkit::Schedule;
using SentrelGUIToolkit::ScheduleDay;

int DeviceRecordTypeToWidgetType(int type);
int WidgetTypeToDeviceRecordType(int type); // -1: devices have no such type

Schedule ReadWeek(const RecordCfgStruct& record);
Schedule ReadWeek(const SnapshotScheduleCfgStruct& record);
ScheduleDay ReadHoliday(const HolidayRecordCfgStruct& record);
ScheduleDay ReadHoliday(const SnapshotScheduleCfgStruct& record);

// A day that the editor shows just as before keeps its bytes: devices know more types than it does. Segments beyond
// the device's limit make no difference. A week keeps its all-day marks only while it is unchanged or has no gap.
void WriteWeek(RecordCfgStruct& record, const Schedule& schedule, int maxSegments);
void WriteWeek(SnapshotScheduleCfgStruct& record, const Schedule& schedule, int maxSegments);
void WriteHoliday(HolidayRecordCfgStruct& record, const Schedule& schedule, int maxSegments);
void WriteHoliday(SnapshotScheduleCfgStruct& record, const Schedule& schedule, int maxSegments);

} // namespace Sentrel::RecordSegments
