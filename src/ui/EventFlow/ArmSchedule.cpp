/*
 * Converts between the arm days of a record and the schedule chosen from templates. Show has to
 * come before Collect, which compares the shown and the chosen schedule day by day and converts
 * just the days that differ.
 */
#include "ui/EventFlow/ArmSchedule.h"

#include "platform/toolkit/DayPlan.h"
#include "ui/ScheduleTemplates/ScheduleSegments.h"

#include <QAbstractButton>
#include <QComboBox>

using namespace SentrelGUIToolkit;

CArmSchedule::CArmSchedule(QComboBox* combo, QAbstractButton* editButton, int kind, QWidget* owner)
    : QObject(owner)
    , m_choice(new CScheduleChoice(combo, editButton, kind, owner))
    , m_kind(kind)
{
    // Connected after the choice, whose editor is then closed again.
    const auto take = [this] { m_chosen = m_choice->GetSchedule(); };
    connect(combo, &QComboBox::currentIndexChanged, this, take);
    // This signal also comes when the entry that is already current is picked again, which
    // currentIndexChanged doesn't tell.
    connect(combo, &QComboBox::activated, this, take);
    connect(editButton, &QAbstractButton::clicked, this, take);
}

void CArmSchedule::Show(const ArmWeek& week, unsigned limit, const ArmDay* holiday)
{
    m_week = week;
    m_holiday = holiday ? std::optional(*holiday) : std::nullopt;
    Schedule schedule = ToSchedule(week, m_kind);
    if (holiday)
        schedule[Holiday] = ToScheduleDay(*holiday, m_kind);
    m_choice->Show(schedule, holiday != nullptr, int(std::min<unsigned>(limit, MaxSegmentsPerDay)));
    // Read back from the choice, so whatever it makes of the schedule while showing it doesn't
    // count as an edit.
    m_shown = m_chosen = m_choice->GetSchedule();
}

ArmDay CArmSchedule::CollectDay(int day, const ArmDay& shown) const
{
    return CDayPlan(m_chosen.value(day)) == CDayPlan(m_shown.value(day)) ? shown : ToArmDay(m_chosen.value(day));
}

void CArmSchedule::Collect(ArmWeek& week, ArmDay* holiday) const
{
    for (int day = 0; day < DaysOfWeek; ++day)
        week[day] = CollectDay(day, m_week[day]);
    if (holiday && m_holiday)
        *holiday = CollectDay(Holiday, *m_holiday);
}

void CArmSchedule::Clear()
{
    m_choice->Clear();
}
