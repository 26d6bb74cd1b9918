#pragma once

#include <string>
#include <vector>

// Templates of record and snapshot schedules.
namespace sentrel {

struct TemplatePeriodStruct {
    int BeginTime = -1; // seconds of the day, in no time zone
    int EndTime = -1;
    int PeriodType = 0;
    bool Enable = true;
    int ID = -1;
    int TemplateDayID = -1;
};

struct TemplateDayStruct {
    int DayIndex = 0; // 7 is the holiday
    std::vector<TemplatePeriodStruct> Periods;
    int ID = -1;
    int PlanTemplateID = -1;
};

struct PlanTemplateStruct {
    int TemplateNo = -1; // within its category, from 1
    std::string TemplateName;
    std::vector<TemplateDayStruct> Days;
    int ID = -1;
};

} // namespace sentrel
