#pragma once

#include <cstdint>
#include <string>
#include <vector>

// Templates of record and snapshot schedules.
namespace sentrel {

struct TemplatePeriodStruct {
    std::int64_t BeginTime = -1; // only the time of day counts
    std::int64_t EndTime = -1;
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
