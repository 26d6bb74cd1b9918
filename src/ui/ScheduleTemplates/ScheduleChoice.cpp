#include "ui/ScheduleTemplates/ScheduleChoice.h"

#include "platform/modexa/Client.h"
#include "platform/toolkit/DayPlan.h"
#include "platform/toolkit/ScheduleWidget.h"

#include <QAbstractButton>
#include <QComboBox>

using namespace SentrelGUIToolkit;

namespace {

constexpr int CustomEntry = ScheduleWidget::TemplateCount;

CScheduleDbMgr& Templates()
{
    return *CScheduleDbMgr::Instance();
}

void RefuseSave(ScheduleWidget& editor)
{
    Modexa::ShowLastFailure({}, CScheduleChoice::tr("Failed to save the templates."), &editor);
    editor.SetSaveFailed();
}

} // namespace

CScheduleChoice::CScheduleChoice(QComboBox* combo, QAbstractButton* editButton, int kind, QWidget* owner)
    : QObject(owner)
    , m_combo(combo)
    , m_owner(owner)
    , m_kind(kind)
{
    m_combo->setMaxVisibleItems(CustomEntry + 1);
    connect(combo, &QComboBox::activated, this, &CScheduleChoice::OnChosen);
    connect(editButton, &QAbstractButton::clicked, this,
        [this] { Edit(m_combo->currentIndex() == CustomEntry ? 0 : m_combo->currentIndex()); });
    connect(&Templates(), &CScheduleDbMgr::SignalNamesChanged, this, [this](int changedKind) {
        if (changedKind == m_kind && m_combo->count() > 0)
            UpdateNames();
    });
}

void CScheduleChoice::Show(const Schedule& schedule, bool holiday, int maxSegments)
{
    m_holiday = holiday;
    m_maxSegments = maxSegments >= 1 && maxSegments <= MaxSegmentsPerDay ? maxSegments : MaxSegmentsPerDay;
    const QSignalBlocker quiet(m_combo);
    UpdateNames();
    const int index = Templates().FindTemplateIndex(schedule, m_maxSegments);
    const bool isCustom = index == ScheduleWidget::CustomTemplate;
    m_custom = isCustom ? schedule : Schedule();
    m_entry = isCustom ? CustomEntry : index;
    m_combo->setCurrentIndex(m_entry);
    m_shown = GetSchedule();
}

void CScheduleChoice::Clear()
{
    m_combo->clear();
    m_custom.clear();
    m_shown.clear();
}

Schedule CScheduleChoice::GetSchedule() const
{
    const int entry = m_combo->currentIndex();
    return entry == CustomEntry ? m_custom : Templates().GetScheduleTemplate(m_kind, entry, m_holiday);
}

bool CScheduleChoice::IsChanged() const
{
    const Schedule schedule = GetSchedule();
    for (int day = 0; day <= Holiday; ++day) {
        if (CDayPlan(schedule.value(day)) != CDayPlan(m_shown.value(day)))
            return true;
    }
    return false;
}

void CScheduleChoice::UpdateNames()
{
    const QStringList stored = Templates().GetTemplateNames(m_kind);
    for (int entry = 0; entry <= CustomEntry; ++entry) {
        if (entry == m_combo->count())
            m_combo->addItem({});
        const bool isNamed = entry != CustomEntry && !stored.value(entry).isEmpty();
        m_combo->setItemText(entry, isNamed ? stored[entry] : ScheduleWidget::GetTempTextByIndex(entry));
    }
}

// An editor that is cancelled must not leave an empty week chosen: a save would end the recording.
void CScheduleChoice::OnChosen(int entry)
{
    if (entry == CustomEntry)
        Edit(entry);
    if (entry == CustomEntry && m_custom.isEmpty())
        m_combo->setCurrentIndex(m_entry);
    m_entry = m_combo->currentIndex();
}

void CScheduleChoice::Edit(int entry)
{
    ScheduleWidget editor(ScheduleWidget::GetOptions(m_kind), m_holiday, m_owner);
    editor.SetMaxItemNum(m_maxSegments);
    editor.AddScheduleTemplate(Templates().GetScheduleTemplates(m_kind, m_holiday));
    editor.SetTemplateName(Templates().GetTemplateNames(m_kind));
    if (entry == CustomEntry)
        editor.SetRecordParameters(ScheduleWidget::CustomTemplate, m_custom);
    else
        editor.SetCurrentTemplate(entry);
    connect(&editor, &ScheduleWidget::SignalSaveTemplateModified, this, [&] { SaveTemplates(editor); });
    connect(&editor, &ScheduleWidget::SignalSaveTempNameModified, this, [&] { SaveNames(editor); });
    if (editor.exec() == QDialog::Accepted && editor.GetCurrentTemplate() == ScheduleWidget::CustomTemplate)
        m_custom = editor.GetRecordParameters();
}

void CScheduleChoice::SaveTemplates(ScheduleWidget& editor)
{
    QList<Schedule> templates;
    QList<bool> modified;
    editor.GetModifiedTempData(templates, modified);
    if (!Templates().SaveScheduleTemplates(templates, modified))
        RefuseSave(editor);
}

// Default names are not stored, so that they follow the language.
void CScheduleChoice::SaveNames(ScheduleWidget& editor)
{
    QStringList names;
    editor.GetModifiedTempName(names);
    for (int entry = 0; entry < names.size(); ++entry) {
        if (names[entry] == ScheduleWidget::GetTempTextByIndex(entry))
            names[entry].clear();
    }
    if (!Templates().SetTemplateNames(names))
        RefuseSave(editor);
}
