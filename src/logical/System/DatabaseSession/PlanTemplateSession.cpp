#include "logical/System/DatabaseSession/PlanTemplateSession.h"

#include "logical/System/DatabaseSession/SystemDatabase.h"

#include <QTime>

namespace sentrel::PlanTemplateSession {

static std::map<int, std::vector<TemplatePeriodStruct>> QueryPeriods()
{
    std::map<int, std::vector<TemplatePeriodStruct>> periodsOfDay;
    Sqlite3DO::CSQLite3Recordset row;
    for (SystemDatabase().Execute("SELECT * FROM TemplatePeriod", row); !row.IsEOF(); row.MoveNext())
        periodsOfDay[row.GetInt(4)].push_back({.BeginTime = row.GetTime(1),
            .EndTime = row.GetTime(2),
            .PeriodType = row.GetInt(3),
            .Enable = row.GetInt(5) == 1,
            .ID = row.GetInt(0),
            .TemplateDayID = row.GetInt(4)});
    return periodsOfDay;
}

static std::map<int, std::vector<TemplateDayStruct>> QueryDays()
{
    auto periodsOfDay = QueryPeriods();
    std::map<int, std::vector<TemplateDayStruct>> daysOfTemplate;
    Sqlite3DO::CSQLite3Recordset row;
    for (SystemDatabase().Execute("SELECT * FROM TemplateDay", row); !row.IsEOF(); row.MoveNext())
        daysOfTemplate[row.GetInt(2)].push_back({.DayIndex = row.GetInt(1),
            .Periods = std::move(periodsOfDay[row.GetInt(0)]),
            .ID = row.GetInt(0),
            .PlanTemplateID = row.GetInt(2)});
    return daysOfTemplate;
}

std::map<int, std::vector<PlanTemplateStruct>> Query()
{
    auto daysOfTemplate = QueryDays();
    std::map<int, std::vector<PlanTemplateStruct>> templates;
    Sqlite3DO::CSQLite3Recordset row;
    for (SystemDatabase().Execute("SELECT * FROM PlanTemplate", row); !row.IsEOF(); row.MoveNext())
        templates[row.GetInt(3)].push_back({.TemplateNo = row.GetInt(1),
            .TemplateName = row.GetString(2),
            .Days = std::move(daysOfTemplate[row.GetInt(0)]),
            .ID = row.GetInt(0)});
    return templates;
}

void BeginTransaction()
{
    SystemDatabase().BeginTransaction();
}

bool Commit()
{
    return SystemDatabase().Commit();
}

void UpdateName(const std::string& name, int id)
{
    SystemDatabase().Execute("UPDATE PlanTemplate SET TemplateName = ? WHERE ID = ?", {name, id});
}

static std::string ToText(int secondsOfDay)
{
    return QTime(0, 0).addSecs(secondsOfDay).toString("HH:mm:ss").toStdString();
}

void ReplacePeriods(const std::vector<TemplatePeriodStruct>& periods, int dayID)
{
    SystemDatabase().Execute("DELETE FROM TemplatePeriod WHERE TemplateDayID = ?", {dayID});
    for (const TemplatePeriodStruct& period : periods)
        SystemDatabase().Execute(
            "INSERT INTO TemplatePeriod (BeginTime, EndTime, PeriodType, TemplateDayID) VALUES (?, ?, ?, ?)",
            {ToText(period.BeginTime), ToText(period.EndTime), period.PeriodType, dayID});
}

} // namespace sentrel::PlanTemplateSession
