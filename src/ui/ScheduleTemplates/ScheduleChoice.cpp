/*
 * Drives a combo box in which a page offers the stored schedule templates and, behind them, a
 * custom schedule. Show sets the schedule and keeps it in m_shown for comparison. The operator's
 * choice, the editor and changes in the template store then alter m_schedule, and Collect turns
 * back into arming times only the days that differ from m_shown. m_entry is the index of the
 * chosen entry, and m_custom keeps the custom hours while a template is chosen.
 */
#include "ui/ScheduleTemplates/ScheduleChoice.h"

#include "platform/modexa/Client.h"
#include "platform/toolkit/DayPlan.h"
#include "platform/toolkit/ScheduleWidget.h"
#include "platform/toolkit/ToolTip.h"
#include "ui/ScheduleTemplates/ScheduleSegments.h"

#include <QAbstractButton>
#include <QComboBox>
#include <QTimer>

using namespace SentrelGUIToolkit;

namespace {

// Templates have the indices below TemplateCount, so this is the next row of the combo.
// ScheduleWidget has its own number for it, CustomTemplate, and SelectEntry and Edit translate
// between the two.
constexpr int CustomEntry = ScheduleWidget::TemplateCount;

CScheduleDbMgr& Templates()
{
    return *CScheduleDbMgr::Instance();
}

// Whoever may set a page's schedules may also change the templates that it offers.
bool MaySave(int kind, ScheduleWidget& editor)
{
    // Recording and snapshots go by the right to set record schedules, all other kinds by that to
    // configure events.
    const bool isOfRecording = kind == ScheduleTemplateKind::Record || kind == ScheduleTemplateKind::Snapshot;
    const auto right = isOfRecording ? sentrel::Permission::SetRecordSchedule : sentrel::Permission::EventConfiguration;
    const bool isAllowed = Modexa::Controller().CheckOtherOperRight(right, &editor, Modexa::ShowNotice);
    if (!isAllowed)
        editor.SetSaveFailed();
    return isAllowed;
}

// False for a schedule without days and also for one whose days are all empty. isEmpty tells only
// the first, a difference that OnChosen needs.
bool HasTimes(const Schedule& schedule)
{
    return std::ranges::any_of(schedule, [](const ScheduleDay& day) { return CDayPlan(day).GetCount() > 0; });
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
    // Qt sends "activated" only for the operator's choice, even of the same entry again. The calls
    // of setCurrentIndex in this class therefore don't lead back to OnChosen.
    connect(combo, &QComboBox::activated, this, &CScheduleChoice::OnChosen);
    // While the custom entry is chosen, the button opens the first template. The custom hours are
    // edited by choosing their entry in the list.
    connect(editButton, &QAbstractButton::clicked, this, [this] { Edit(m_entry == CustomEntry ? 0 : m_entry); });
    connect(&Templates(), &CScheduleDbMgr::SignalSchedulesChanged, this, &CScheduleChoice::OnSchedulesChanged);
    connect(&Templates(), &CScheduleDbMgr::SignalNamesChanged, this, [this](int changedKind) {
        if (changedKind == m_kind && m_combo->count() > 0)
            UpdateNames();
    });
}

void CScheduleChoice::Show(const Schedule& schedule, bool holiday, int maxSegments)
{
    m_holiday = holiday;
    // A limit out of range, such as 0, counts as no limit of the device's own.
    m_maxSegments = maxSegments >= 1 && maxSegments <= MaxSegmentsPerDay ? maxSegments : MaxSegmentsPerDay;
    m_schedule = schedule;
    m_custom.clear();
    // The combo may be empty, as after Clear, and needs its entries before SelectEntry can set an
    // index.
    UpdateNames();
    SelectEntry();
    // The template may have more segments a day than the device. When the operator chooses it again, nothing has
    // changed.
    if (m_entry != CustomEntry)
        m_schedule = Templates().GetScheduleTemplate(m_kind, m_entry, m_holiday);
    // Taken only after the template has replaced the schedule. If the template has 8 segments a
    // day and the device took 4, both members hold the 8, so CollectDay sees no change and returns
    // the device's own day.
    m_shown = m_schedule;
}

void CScheduleChoice::Clear()
{
    m_combo->clear();
    // Makes OnSchedulesChanged pass over this choice until the next Show.
    m_entry = -1;
    m_schedule.clear();
    m_custom.clear();
    m_shown.clear();
}

void CScheduleChoice::Show(const ArmWeek& week, unsigned limit, const ArmDay* holiday)
{
    m_week = week;
    m_holidayArming = holiday ? std::optional(*holiday) : std::nullopt;
    Schedule schedule = ToSchedule(week, m_kind);
    if (holiday)
        schedule[Holiday] = ToScheduleDay(*holiday, m_kind);
    // The smaller value is found while still unsigned, so that a huge limit can't turn negative in
    // the conversion to int.
    Show(schedule, holiday != nullptr, int(std::min<unsigned>(limit, MaxSegmentsPerDay)));
}

ArmDay CScheduleChoice::CollectDay(int day, const ArmDay& shown) const
{
    const ScheduleDay chosen = m_schedule.value(day);
    // An unchanged day goes back just as it was read, not by way of a conversion and back. A day
    // missing from the schedule equals one without segments, since value() then gives an empty
    // day.
    return CDayPlan(chosen) == CDayPlan(m_shown.value(day)) ? shown : ToArmDay(chosen);
}

void CScheduleChoice::Collect(ArmWeek& week, ArmDay* holiday) const
{
    for (int day = 0; day < DaysOfWeek; ++day)
        week[day] = CollectDay(day, m_week[day]);
    // Left untouched if Show was given no holiday, as there is then nothing to compare with.
    if (holiday && m_holidayArming)
        *holiday = CollectDay(Holiday, *m_holidayArming);
}

void CScheduleChoice::SelectEntry()
{
    const int index = Templates().FindTemplateIndex(m_kind, m_schedule, m_maxSegments);
    m_entry = index == ScheduleWidget::CustomTemplate ? CustomEntry : index;
    // Lets the operator try a template and then return to these hours by way of the custom entry.
    if (m_entry == CustomEntry)
        m_custom = m_schedule;
    m_combo->setCurrentIndex(m_entry);
}

// When the operator edits the chosen template on this page, with whichever button, the page takes its new hours over.
// When he edits it on another page, this one keeps the hours that it shows, and names them anew.
void CScheduleChoice::OnSchedulesChanged(int kind)
{
    if (kind != m_kind || m_entry == -1 || m_entry == CustomEntry)
        return;
    // Edit makes m_owner the parent of its editor, so one is found here only while it is open on
    // this page.
    const auto* editor = m_owner->findChild<ScheduleWidget*>();
    if (!editor)
        return SelectEntry();
    // Noted before the new hours replace the old, so that the hint comes only when this edit has
    // taken the last times away.
    const bool hadTimes = HasTimes(m_schedule);
    m_schedule = Templates().GetScheduleTemplate(m_kind, m_entry, m_holiday);
    // The hint waits until the editor closes. Several saves in one editor still make one
    // connection.
    if (hadTimes)
        connect(editor, &QDialog::finished, this, &CScheduleChoice::TellIfEmpty, Qt::UniqueConnection);
}

void CScheduleChoice::UpdateNames()
{
    const QStringList stored = Templates().GetTemplateNames(m_kind);
    for (int entry = 0; entry <= CustomEntry; ++entry) {
        // Rows are added only on the first call or after Clear. Later calls rename them in place,
        // which keeps the current index.
        if (entry == m_combo->count())
            m_combo->addItem({});
        const bool isNamed = entry != CustomEntry && !stored.value(entry).isEmpty();
        m_combo->setItemText(entry, isNamed ? stored[entry] : ScheduleWidget::GetTempTextByIndex(entry));
    }
}

// An editor that is cancelled, or a template without times, must not leave an empty week chosen: a save would end the
// recording.
void CScheduleChoice::OnChosen(int entry)
{
    const bool isCustom = entry == CustomEntry;
    if (isCustom)
        Edit(entry);
    const Schedule chosen = isCustom ? m_custom : Templates().GetScheduleTemplate(m_kind, entry, m_holiday);
    // A custom week without times is accepted if it has days, since the operator confirmed it in
    // the editor. It is empty only if none was ever set, as a cancelled editor leaves m_custom
    // alone.
    const bool isUsable = isCustom ? !chosen.isEmpty() : HasTimes(chosen);
    // Choosing the same template again changes nothing, but the custom hours may just have been
    // edited under the same entry.
    if (isUsable && (isCustom || entry != m_entry)) {
        m_entry = entry;
        m_schedule = chosen;
    }
    // Also takes the combo back to the former entry when the new one was not usable.
    m_combo->setCurrentIndex(m_entry);
    if (isUsable)
        TellIfEmpty();
    else if (!isCustom)
        TellSoon(tr("This template has no times yet."));
}

// Qt takes a tip away when the list of the combo closes, which it does a little later.
void CScheduleChoice::TellSoon(const QString& trouble)
{
    constexpr int ClosingMs = 200;
    QTimer::singleShot(ClosingMs, this, [this, trouble] {
        if (m_combo->isVisible())
            CToolTip::ShowFieldError(*m_combo, trouble);
    });
}

// An empty schedule that was confirmed counts, but nothing will be recorded or detected.
void CScheduleChoice::TellIfEmpty()
{
    if (m_combo->isEnabled() && !HasTimes(m_schedule))
        TellSoon(tr("This schedule has no times yet."));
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
    // Templates and names are saved as soon as the editor signals it, whatever exec answers later.
    // Only the custom hours depend on its being accepted.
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
    // Without the right nothing is written, and RefuseSave is not called, as MaySave has already
    // marked the editor. RefuseSave is for a write that fails.
    if (MaySave(m_kind, editor) && !Templates().SaveScheduleTemplates(m_kind, templates, modified))
        RefuseSave(editor);
}

// Default names are not stored, so that they follow the language.
void CScheduleChoice::SaveNames(ScheduleWidget& editor)
{
    QStringList names;
    editor.GetModifiedTempName(names);
    for (int entry = 0; entry < names.size(); ++entry) {
        // UpdateNames shows the default text for a name that is stored empty.
        if (names[entry] == ScheduleWidget::GetTempTextByIndex(entry))
            names[entry].clear();
    }
    if (MaySave(m_kind, editor) && !Templates().SetTemplateNames(m_kind, names))
        RefuseSave(editor);
}
