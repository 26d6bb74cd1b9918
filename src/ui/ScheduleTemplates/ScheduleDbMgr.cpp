#include "ui/ScheduleTemplates/ScheduleDbMgr.h"

#include "logical/System/PlanTemplateConfig.h"
#include "logical/System/SystemManager.h"
#include "platform/toolkit/ScheduleWidget.h"
#include "platform/toolkit/Text.h"

using namespace SentrelGUIToolkit;

namespace {

const QTime Midnight(0, 0);

// A stored period ends with its last second.
sentrel::TemplatePeriodStruct ToPeriod(const ScheduleData& segment)
{
    const QTime end = segment.GetEndTime();
    const bool isLastMinute = end.hour() == 23 && end.minute() == 59;
    return {.BeginTime = Midnight.secsTo(segment.GetStartTime()),
        .EndTime = Midnight.secsTo(isLastMinute ? end : end.addSecs(-1)),
        .PeriodType = CScheduleDbMgr::WidgetTypeToStoredType(segment.GetType())};
}

ScheduleData ToSegment(const sentrel::TemplatePeriodStruct& period)
{
    const QTime end = Midnight.addSecs(period.EndTime + 1);
    return {Midnight.addSecs(period.BeginTime), end.hour() == 0 && end.minute() == 0 ? ScheduleData::EndOfDay() : end,
        CScheduleDbMgr::StoredTypeToWidgetType(period.PeriodType)};
}

int CountDays(const sentrel::PlanTemplateStruct& stored, bool holiday)
{
    return std::min(int(stored.Days.size()), holiday ? DaysOfWeek + 1 : DaysOfWeek);
}

Schedule ToSchedule(const sentrel::PlanTemplateStruct& stored, bool holiday)
{
    Schedule schedule;
    for (int day = 0; day < CountDays(stored, holiday); ++day)
        std::ranges::transform(stored.Days[day].Periods, std::back_inserter(schedule[day]), ToSegment);
    return schedule;
}

// The editor of a device without holidays doesn't show their day. Who then sets all days alike means that one as well,
// unless it was set differently before.
bool IncludesHoliday(const Schedule& edited, const Schedule& before)
{
    constexpr int Sunday = 6;
    return edited.size() == DaysOfWeek && before.value(Holiday) == before.value(Sunday)
        && std::ranges::count(edited, edited.first()) == DaysOfWeek;
}

} // namespace

CScheduleDbMgr::CScheduleDbMgr()
    : m_store(Rivet::The<sentrel::CSystemManager>().GetPlanTemplateConfig())
{
}

int CScheduleDbMgr::KindToCategory(int kind)
{
    return kind >= ScheduleTemplateKind::Record && kind <= ScheduleTemplateKind::Face ? kind + 1 : 1;
}

int CScheduleDbMgr::StoredTypeToWidgetType(int type)
{
    if (type >= 0 && type <= 6)
        return type + 1;
    return type >= 9 && type <= 14 ? type + 8 : 8;
}

int CScheduleDbMgr::WidgetTypeToStoredType(int type)
{
    if (type >= 1 && type <= 7)
        return type - 1;
    return type >= 17 && type <= 22 ? type - 8 : 7;
}

std::vector<sentrel::PlanTemplateStruct> CScheduleDbMgr::ReadTemplates(int kind) const
{
    std::vector<sentrel::PlanTemplateStruct> templates;
    m_store->GetTemplates(templates, KindToCategory(kind));
    return templates;
}

QList<Schedule> CScheduleDbMgr::GetScheduleTemplates(int kind, bool holiday) const
{
    QList<Schedule> schedules;
    for (const auto& stored : ReadTemplates(kind))
        schedules << ToSchedule(stored, holiday);
    return schedules;
}

QStringList CScheduleDbMgr::GetTemplateNames(int kind) const
{
    QStringList names;
    for (const auto& stored : ReadTemplates(kind))
        names << ConvertToUnicode(stored.TemplateName);
    return names;
}

Schedule CScheduleDbMgr::GetScheduleTemplate(int kind, int index, bool holiday) const
{
    if (index < 0 || index >= ScheduleWidget::TemplateCount)
        return {};
    const auto templates = ReadTemplates(kind);
    return index < int(templates.size()) ? ToSchedule(templates[index], holiday) : Schedule();
}

bool CScheduleDbMgr::SetTemplateNames(int kind, const QStringList& names)
{
    auto templates = ReadTemplates(kind);
    for (int i = 0; i < int(templates.size()) && i < names.size(); ++i)
        templates[i].TemplateName = ConvertFromUnicode(names[i]);
    if (!m_store->SetTemplates(templates, KindToCategory(kind)))
        return false;
    emit SignalNamesChanged(kind);
    return true;
}

// The last of the editor's entries is the custom schedule, which is never stored.
bool CScheduleDbMgr::SaveScheduleTemplates(int kind, const QList<Schedule>& templates, const QList<bool>& modified)
{
    auto stored = ReadTemplates(kind);
    for (int i = 0; i < int(stored.size()) && i < templates.size() - 1; ++i) {
        if (!modified.value(i))
            continue;
        Schedule edited = templates[i];
        if (IncludesHoliday(edited, ToSchedule(stored[i], true)))
            edited[Holiday] = edited.first();
        for (int day = 0; day < int(stored[i].Days.size()); ++day) {
            if (!edited.contains(day))
                continue;
            auto& periods = stored[i].Days[day].Periods;
            periods.clear();
            std::ranges::transform(edited[day], std::back_inserter(periods), ToPeriod);
        }
    }
    if (!m_store->SetTemplates(stored, KindToCategory(kind)))
        return false;
    emit SignalSchedulesChanged(kind);
    return true;
}

int CScheduleDbMgr::FindTemplateIndex(int kind, const Schedule& schedule, int maxSegments) const
{
    sentrel::PlanTemplateStruct pattern;
    for (const ScheduleDay& segments : schedule) {
        sentrel::TemplateDayStruct day;
        day.DayIndex = int(pattern.Days.size());
        for (const ScheduleData& segment : segments) {
            if (segment.GetStartTime() != segment.GetEndTime())
                day.Periods.push_back(ToPeriod(segment));
        }
        pattern.Days.push_back(std::move(day));
    }
    const int number = m_store->FindTemplateByPrefix(pattern, KindToCategory(kind), maxSegments);
    return number < 0 ? ScheduleWidget::CustomTemplate : number - 1;
}
