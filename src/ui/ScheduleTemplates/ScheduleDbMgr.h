#pragma once

#include "platform/toolkit/ScheduleData.h"
#include "platform/toolkit/Singleton.h"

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

    QList<Schedule> GetScheduleTemplates(int kind, bool holiday) const;
    QStringList GetTemplateNames(int kind) const; // empty for a template without a name
    Schedule GetScheduleTemplate(int kind, int index, bool holiday) const;

    // What can't be written stays as it was, and the last error tells why. A day that a schedule lacks is kept,
    // except for a holiday that was like Sunday: it follows a week whose days are all alike.
    bool SetTemplateNames(int kind, const QStringList& names);
    bool SaveScheduleTemplates(int kind, const QList<Schedule>& templates, const QList<bool>& modified);
    // ScheduleWidget::CustomTemplate when no template has the same first segments on each day.
    int FindTemplateIndex(int kind, const Schedule& schedule, int maxSegments) const;

signals:
    void SignalNamesChanged(int kind);
    void SignalSchedulesChanged(int kind);

private:
    std::vector<sentrel::PlanTemplateStruct> ReadTemplates(int kind) const;

    sentrel::CPlanTemplateConfig* m_store;
};
