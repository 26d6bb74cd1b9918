#pragma once

#include "ui/ScheduleTemplates/ScheduleDbMgr.h"

class QAbstractButton;
class QComboBox;

namespace SentrelGUIToolkit {
class ScheduleWidget;
}

// A page's combo of the templates of one kind and a custom schedule, with the button that edits the templates.
class CScheduleChoice : public QObject {
    Q_OBJECT

public:
    using Schedule = SentrelGUIToolkit::Schedule;

    // The owner is the parent of this object and of the editor.
    CScheduleChoice(QComboBox* combo, QAbstractButton* editButton, int kind, QWidget* owner);

    // Selects the template that a device's schedule equals, or else the custom entry, which then holds the schedule.
    // A limit of segments that is out of range counts as the most.
    void Show(const Schedule& schedule, bool holiday, int maxSegments = SentrelGUIToolkit::MaxSegmentsPerDay);
    void Clear();

    Schedule GetSchedule() const;
    // Since Show. A template that a device's schedule equals may still be laid out in another way, so a page takes
    // the schedule into its record only then.
    bool IsChanged() const;

private:
    void UpdateNames();
    void OnChosen(int entry);
    void Edit(int entry);
    void SaveTemplates(SentrelGUIToolkit::ScheduleWidget& editor);
    void SaveNames(SentrelGUIToolkit::ScheduleWidget& editor);

    QComboBox* const m_combo;
    QWidget* const m_owner;
    const int m_kind;
    int m_entry = -1; // of the combo, once a choice is complete
    bool m_holiday = false;
    int m_maxSegments = SentrelGUIToolkit::MaxSegmentsPerDay;
    Schedule m_custom; // not the kind's: another page may show another camera meanwhile
    Schedule m_shown;
};
