#pragma once

#include "platform/toolkit/BaseDialog.h"
#include "platform/toolkit/ScheduleData.h"

#include <memory>

namespace Ui {
class ScheduleWidgetClass;
}

namespace SentrelGUIToolkit {

// The modal editor of the schedule templates of one kind, or of its custom schedule.
class ScheduleWidget : public CBaseDialog {
    Q_OBJECT

public:
    using Options = int;
    static constexpr int TemplateCount = 11;
    static constexpr int CustomTemplate = 1000;

    static constexpr Options GetOptions(int kind) { return 2 | 1 << (kind + 4); }
    // The type that new segments of this kind have, or have at first.
    static int GetSegmentType(int kind);
    // The default names of the templates, and after them that of the custom schedule.
    static QString GetTempTextByIndex(int index);

    explicit ScheduleWidget(Options options, bool holiday = false, QWidget* parent = nullptr);
    ~ScheduleWidget() override;

    void SetMaxItemNum(int segments); // a day; what is out of range counts as the most
    void AddScheduleTemplate(const QList<Schedule>& templates);
    void SetTemplateName(const QStringList& names);
    // Last, one of these: the templates are edited, beginning with this one, or the custom schedule alone.
    void SetCurrentTemplate(int index);
    void SetRecordParameters(int customTemplate, const Schedule& custom);

    int GetCurrentTemplate() const;
    Schedule GetRecordParameters() const; // the one that is shown

    // For the receivers of the signals. The last entry is the custom schedule.
    void GetModifiedTempData(QList<Schedule>& templates, QList<bool>& modified) const;
    void GetModifiedTempName(QStringList& names) const;
    // What was signalled has not been stored: the dialog stays open and keeps the changes.
    void SetSaveFailed() { m_saveFailed = true; }

signals:
    void SignalSaveTemplateModified();
    void SignalSaveTempNameModified();

private:
    void FillTypes(int kind);
    void BuildCopyMenu();
    void ShowEntry(int entry);
    void OnGridChanged();
    void OnFieldsChanged();
    void OnNameEdited(const QString& text);
    bool AreTemplatesModified() const;
    void UpdateSaveButton();
    bool Save();

    const std::unique_ptr<Ui::ScheduleWidgetClass> m_ui;
    const int m_days;
    QList<Schedule> m_schedules; // the templates, then the custom one
    QList<Schedule> m_savedSchedules;
    QStringList m_names;
    QStringList m_savedNames;
    int m_entry = 0;
    bool m_saveFailed = false;
};

} // namespace SentrelGUIToolkit
