#pragma once

#include "platform/toolkit/ScheduleData.h"
#include "platform/toolkit/Singleton.h"

#include <QHash>
#include <QObject>
#include <QStringList>

namespace sentrel {
class CPlanTemplateConfig;
struct PlanTemplateStruct;
} // namespace sentrel

// Each kind has templates of its own.
namespace ScheduleTemplateKind {
enum : int {
    Record,
    Motion, // and VCA exception
    Tamper,
    VideoLoss,
    AlarmInput, // and device events
    Snapshot,
    LineCrossing,
    Intrusion,
    Audio,
    Pir,
    SceneChange,
    Face,
};
}

// The stored schedule templates in the form of the schedule editor. On the GUI thread alone.
class CScheduleDbMgr : public QObject, public SentrelGUIToolkit::CUiSingleton<CScheduleDbMgr> {
    Q_OBJECT

public:
    using Schedule = SentrelGUIToolkit::Schedule;

    CScheduleDbMgr();

    static int KindToCategory(int kind);
    static int StoredTypeToWidgetType(int type);
    static int WidgetTypeToStoredType(int type);

    // These two make the kind the current one. A template without a name has an empty one.
    QList<Schedule> GetScheduleTemplates(int kind, bool holiday);
    QStringList GetTemplateNames(int kind);
    Schedule GetScheduleTemplate(int kind, int index, bool holiday) const;

    // Of the current kind. What can't be written stays as it was, and the last error tells why.
    bool SetTemplateNames(const QStringList& names);
    bool SaveScheduleTemplates(const QList<Schedule>& templates, const QList<bool>& modified);
    // ScheduleWidget::CustomTemplate when no template has the same first segments on each day.
    int FindTemplateIndex(const Schedule& schedule, int maxSegments) const;

    // In memory only.
    void SetCustomSchedule(int kind, const Schedule& schedule);
    Schedule GetCustomSchedule(int kind) const;

signals:
    void SignalNamesChanged(int kind);

private:
    std::vector<sentrel::PlanTemplateStruct> ReadTemplates(int kind) const;

    sentrel::CPlanTemplateConfig* m_store;
    int m_kind = ScheduleTemplateKind::Record;
    bool m_holiday = false;
    QHash<int, Schedule> m_customSchedules;
};
