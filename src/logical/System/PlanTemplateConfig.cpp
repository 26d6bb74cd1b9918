#include "logical/System/PlanTemplateConfig.h"

#include "api/GuiThread.h"
#include "logical/System/DatabaseSession/PlanTemplateSession.h"
#include "platform/common/Refuse.h"
#include "platform/rivet/Text.h"

#include <algorithm>

namespace sentrel {

static bool IsSamePeriod(const TemplatePeriodStruct& a, const TemplatePeriodStruct& b)
{
    return a.PeriodType == b.PeriodType && a.BeginTime == b.BeginTime && a.EndTime == b.EndTime;
}

// Looks at no more than so many periods of each day.
static bool IsSameDay(const TemplateDayStruct& a, const TemplateDayStruct& b, std::size_t maxPeriods)
{
    const auto countA = std::min(a.Periods.size(), maxPeriods);
    const auto countB = std::min(b.Periods.size(), maxPeriods);
    return a.DayIndex == b.DayIndex
        && std::equal(
            a.Periods.begin(), a.Periods.begin() + countA, b.Periods.begin(), b.Periods.begin() + countB, IsSamePeriod);
}

static bool BeginsWithDays(
    const PlanTemplateStruct& stored, const std::vector<TemplateDayStruct>& days, std::size_t maxPeriods)
{
    return std::equal(days.begin(), days.end(), stored.Days.begin(), stored.Days.begin() + days.size(),
        [=](const TemplateDayStruct& a, const TemplateDayStruct& b) { return IsSameDay(a, b, maxPeriods); });
}

static void UpdateTemplate(PlanTemplateStruct& stored, const PlanTemplateStruct& given)
{
    const std::string name = Rivet::StringUtil::Left(given.TemplateName, 64);
    if (stored.TemplateName != name) {
        stored.TemplateName = name;
        PlanTemplateSession::UpdateName(name, stored.ID);
    }
    for (std::size_t i = 0; i < stored.Days.size(); ++i) {
        TemplateDayStruct& day = stored.Days[i];
        if (IsSameDay(day, given.Days[i], SIZE_MAX))
            continue;
        day.Periods = given.Days[i].Periods;
        PlanTemplateSession::ReplacePeriods(day.Periods, day.ID);
    }
}

// Categories are numbered from 1 without gaps. One beyond their count is none of this client's.
void CPlanTemplateConfig::Load()
{
    auto templates = PlanTemplateSession::Query();
    const int count = int(templates.size());
    m_templates.clear();
    for (int category = 1; category <= count; ++category)
        m_templates[category] = std::move(templates[category]);
}

void CPlanTemplateConfig::Unload()
{
    m_templates.clear();
}

bool CPlanTemplateConfig::GetTemplates(std::vector<PlanTemplateStruct>& templates, int category) const
{
    AssertGuiThread();
    const auto found = m_templates.find(category);
    if (found == m_templates.end())
        return Refuse(ErrorNo::NotAllowed);
    templates = found->second;
    return true;
}

bool CPlanTemplateConfig::SetTemplates(const std::vector<PlanTemplateStruct>& templates, int category)
{
    AssertGuiThread();
    const auto found = m_templates.find(category);
    if (found == m_templates.end() || found->second.size() != templates.size())
        return Refuse(ErrorNo::NotAllowed);

    std::vector<PlanTemplateStruct> stored = found->second;
    std::size_t saved = 0;
    PlanTemplateSession::BeginTransaction();
    for (; saved < stored.size(); ++saved) {
        const PlanTemplateStruct& given = templates[saved];
        if (stored[saved].TemplateNo != given.TemplateNo || stored[saved].Days.size() != given.Days.size())
            break;
        UpdateTemplate(stored[saved], given);
    }
    if (!PlanTemplateSession::Commit())
        return false;
    found->second = std::move(stored);
    return saved == templates.size() || Refuse(ErrorNo::NotAllowed);
}

int CPlanTemplateConfig::FindTemplate(const PlanTemplateStruct& pattern, int category) const
{
    return Find(category, [&](const PlanTemplateStruct& stored) {
        return stored.Days.size() == pattern.Days.size() && BeginsWithDays(stored, pattern.Days, SIZE_MAX);
    });
}

int CPlanTemplateConfig::FindTemplateByPrefix(
    const PlanTemplateStruct& pattern, int category, unsigned maxPeriods) const
{
    return Find(category, [&](const PlanTemplateStruct& stored) {
        const std::size_t days = pattern.Days.size();
        return (stored.Days.size() == days || stored.Days.size() == days + 1)
            && BeginsWithDays(stored, pattern.Days, maxPeriods);
    });
}

int CPlanTemplateConfig::Find(int category, const std::function<bool(const PlanTemplateStruct&)>& matches) const
{
    AssertGuiThread();
    const auto templates = m_templates.find(category);
    if (templates == m_templates.end())
        return -1;
    const auto found = std::find_if(templates->second.begin(), templates->second.end(), matches);
    return found == templates->second.end() ? -1 : found->TemplateNo;
}

} // namespace sentrel
