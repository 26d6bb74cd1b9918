#include "CapabilitySet/MotionDetection.h"

#include "CapabilitySet/private/ElementReader.h"

namespace CapabilitySet {

void GranularityOfVPA::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(rowGranularity, columnGranularity));
}

void GridOfVPA::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(VideoFormatP, VideoFormatN));
}

void AreaOffOfVPA::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(objectAreaProportion, sensitivityLevel));
}

void AutoSwitchOfVPA::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(
        supportType, dayObjectAreaProportion, daySensitivityLevel, nightObjectAreaProportion, nightSensitivityLevel));
}

void TimeScheduleOfVPA::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(beginTime, endTime));
}

void ScheduleSwitchOfVPA::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(supportType, dayObjectAreaProportion, daySensitivityLevel, nightObjectAreaProportion,
        nightSensitivityLevel, TimeSchedule));
}

void MotionAreaOfVPA::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(areaNo, switchDayNightSet, Off, AutoSwitch, ScheduleSwitch));
}

void NormalSensitivityOfVPA::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(level, step));
    std::string status;
    in.Read("offStatus", status);
    offStatus |= FromString<std::string>(status) == "true";
}

void MotionDetectionOfVPA::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(regionType, Grid, Area, sensitivityLevel, NormalSensitivity, alarmTime, alarmHandleType,
        trigAlarmOut, trigRecordChan, displayMotion));
}

} // namespace CapabilitySet
