#pragma once

#include "api/records/Arming.h"
#include "ui/ScheduleTemplates/ScheduleChoice.h"

// When an event is armed: between the days of its record and the combo of templates.
class CArmSchedule : public QObject {
public:
    // Of a ScheduleTemplateKind. The owner is the parent of this object and of the editor.
    CArmSchedule(QComboBox* combo, QAbstractButton* editButton, int kind, QWidget* owner);

    // The limit is the device's count of segments for a day. The holiday is null where none is switched on.
    void Show(const ArmWeek& week, unsigned limit, const ArmDay* holiday = nullptr);
    // A day that the operator has not changed gets the bytes that were shown.
    void Collect(ArmWeek& week, ArmDay* holiday = nullptr) const;
    void Clear();

private:
    ArmDay CollectDay(int day, const ArmDay& shown) const;

    CScheduleChoice* const m_choice;
    const int m_kind;
    ArmWeek m_week{};
    std::optional<ArmDay> m_holiday;
    // Taken when the operator acts here: a template that is edited on another tab is no edit of this one.
    SentrelGUIToolkit::Schedule m_shown;
    SentrelGUIToolkit::Schedule m_chosen;
};
