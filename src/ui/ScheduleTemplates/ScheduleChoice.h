#pragma once

#include "api/records/Arming.h"
#include "ui/ScheduleTemplates/ScheduleDbMgr.h"

class QAbstractButton;
class QComboBox;

namespace SentrelGUIToolkit {
class ScheduleWidget;
}

// A weekly schedule that is chosen on a page: what the device held, or what the operator has chosen since. The combo
// only names it, by the template that it equals or as a custom one, and a button beside it edits the templates.
class CScheduleChoice : public QObject {
    Q_OBJECT

public:
    using Schedule = SentrelGUIToolkit::Schedule;

    // Of a ScheduleTemplateKind. The owner is the parent of this object and of the editor.
    CScheduleChoice(QComboBox* combo, QAbstractButton* editButton, int kind, QWidget* owner);

    // A limit of segments that is out of range counts as the most.
    void Show(const Schedule& schedule, bool holiday, int maxSegments = SentrelGUIToolkit::MaxSegmentsPerDay);
    Schedule GetSchedule() const { return m_schedule; }
    void Clear();

    // The same for the arming times of an event. The limit is the device's count of segments for a day. The holiday is
    // null where none is switched on. A day that the operator has not changed gets the bytes that were shown.
    void Show(const ArmWeek& week, unsigned limit, const ArmDay* holiday = nullptr);
    void Collect(ArmWeek& week, ArmDay* holiday = nullptr) const;

private:
    ArmDay CollectDay(int day, const ArmDay& shown) const;
    void SelectEntry();
    void UpdateNames();
    void OnSchedulesChanged(int kind);
    void OnChosen(int entry);
    void TellSoon(const QString& trouble);
    void TellIfEmpty();
    void Edit(int entry);
    void SaveTemplates(SentrelGUIToolkit::ScheduleWidget& editor);
    void SaveNames(SentrelGUIToolkit::ScheduleWidget& editor);

    QComboBox* const m_combo;
    QWidget* const m_owner;
    const int m_kind;
    int m_entry = -1; // of the combo, once a choice is complete
    bool m_holiday = false;
    int m_maxSegments = SentrelGUIToolkit::MaxSegmentsPerDay;
    Schedule m_schedule;
    Schedule m_custom; // the last one, to which the operator may return from a template
    Schedule m_shown;
    ArmWeek m_week{}; // as shown
    std::optional<ArmDay> m_holidayArming;
};
