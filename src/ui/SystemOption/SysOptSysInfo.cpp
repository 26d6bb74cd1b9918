/*
 * Shows and saves the general options. Two tables tie lists and check boxes to their options, so
 * Load, IsModified and Save run through the same entries; network performance, playback priority
 * and the time of clock setting need their own conversion. Where a control holds no valid choice,
 * the stored value stands in for it, so saving doesn't replace an option that couldn't be shown.
 * After a save the network setting and the clock timer are applied at once.
 */
#include "ui/SystemOption/SysOptSysInfo.h"

#include "logical/InitLogical/InitLogical.h"
#include "platform/toolkit/Text.h"
#include "ui/SystemOption/PendingChanges.h"
#include "ui/SystemOption/SyncTimeMgr.h"
#include "ui_SysOptWidget.h"

using namespace SentrelGUIToolkit;

namespace Sentrel {

namespace {

using Config = sentrel::CSystemConfig;
using Form = Ui::CSysOptWidget;

// The data of an entry is the option's value.
struct ListOption {
    CComboBox* Form::* Box;
    int (Config::*Get)() const;
    bool (Config::*Set)(int);
};

// An option added here is loaded, compared and saved by the loops, but its list also needs entries
// in FillLists.
constexpr ListOption Lists[] = {
    {&Form::m_pCmbLogRemainTime, &Config::GetLogRetentionTime, &Config::SetLogRetentionTime},
    {&Form::m_pCmbDisplayScale, &Config::GetDisplayScale, &Config::SetDisplayScale},
    {&Form::m_pCmbInstantPlaybackTime, &Config::GetInstantPlaybackTime, &Config::SetInstantPlaybackTime},
    {&Form::m_pCmbPlayPerformance, &Config::GetPlayPerformance, &Config::SetPlayPerformance},
    {&Form::m_pCmbPictureFmt, &Config::GetSnapshotPicType, &Config::SetSnapshotPicType},
};

struct SwitchOption {
    QCheckBox* Form::* Box;
    bool (Config::*Get)() const;
    bool (Config::*Set)(bool);
};

constexpr SwitchOption Switches[] = {
    {&Form::m_pChkEnableToolbar, &Config::GetEnableToolBar, &Config::SetEnableToolBar},
    {&Form::m_pChkAutoLogin, &Config::GetEnableAutoLogin, &Config::SetEnableAutoLogin},
    {&Form::m_pChkResumePreview, &Config::GetEnableResumePreview, &Config::SetEnableResumePreview},
    {&Form::m_pChkAutoChangeStreamType, &Config::GetEnableAutoChangeStreamType, &Config::SetEnableAutoChangeStreamType},
    {&Form::m_pChkAutoSyncTime, &Config::GetEnableAutoSyncTime, &Config::SetEnableAutoSyncTime},
    {&Form::m_pChkHighlightArea, &Config::GetEnableHighlightShow, &Config::SetEnableHighlightShow},
    {&Form::m_pChkATMOSD, &Config::GetEnableATMOSD, &Config::SetEnableATMOSD},
};

// The buttons run from the slowest network to the best, the stored values the other way.
constexpr int SlowestNetwork = 2;

int GetNetworkPerformance(const Form& form)
{
    // Button 0, "Normal", stands for the stored 2, and button 2, "Best", for 0. Subtracting from 2
    // works in both directions, so Load uses the same formula. A negative index means that no
    // button is chosen, and the stored value is kept.
    const int index = form.m_pRankBtnNetworkPerformance->GetCurrentIndex();
    return index < 0 ? CBaseSysOpt::Options().GetNetworkPerformance() : SlowestNetwork - index;
}

// A stored value that the list doesn't offer stays until the operator chooses another.
int GetChoice(const Form& form, const ListOption& list)
{
    // Load selects row -1 for a value that isn't in the list. The box then has no data, so the
    // stored value comes back and the option doesn't count as modified.
    const QVariant choice = (form.*list.Box)->currentData();
    return choice.isValid() ? choice.toInt() : (CBaseSysOpt::Options().*list.Get)();
}

void Fill(QComboBox& box, std::initializer_list<std::pair<QString, int>> entries)
{
    // Load may run many times on the same form, and without this the entries would pile up.
    box.clear();
    for (const auto& [text, value] : entries)
        box.addItem(text, value);
}

// Chooses the first entry that isn't below the value, so the entries have to be in ascending
// order. With 180, 300 and 600, a stored 200 selects 300, and 900 selects nothing. A negative
// option, cast to unsigned, becomes huge and selects nothing either.
void SelectNextLarger(QComboBox& box, unsigned value)
{
    int row = 0;
    while (row < box.count() && box.itemData(row).toUInt() < value)
        ++row;
    box.setCurrentIndex(row < box.count() ? row : -1);
}

} // namespace

CSysOptSysInfo::CSysOptSysInfo(Form* form, QWidget* dialog)
    : CBaseSysOpt(form, dialog, form->page_1)
{
    // The hidden boxes are still filled and loaded. The playback time is also saved with the other
    // lists, but the joystick port isn't saved by this page.
    for (QWidget* unoffered : std::initializer_list<QWidget*>{form->labelInstantPlaybackTime,
             form->m_pCmbInstantPlaybackTime, form->labelCOMJoystick, form->m_pCmbCOMJoystick})
        unoffered->hide();
    form->m_pRankBtnNetworkPerformance->SetTextList({tr("Normal"), tr("Better"), tr("Best")});
}

void CSysOptSysInfo::FillLists()
{
    Fill(*m_ui->m_pCmbLogRemainTime, {{tr("A Week"), 7}, {tr("Half a Month"), 15}, {tr("A Month"), 30}});
    // A stored period outside the three offered gets its own entry: 45 is added as "45 Days". The
    // list was just cleared, so an extra entry from an earlier load is gone.
    const int days = Options().GetLogRetentionTime();
    if (m_ui->m_pCmbLogRemainTime->findData(days) < 0)
        m_ui->m_pCmbLogRemainTime->addItem(tr("%1 Days").arg(days), days);
    Fill(*m_ui->m_pCmbDisplayScale, {{tr("Full Screen"), 0}, {"4:3", 1}, {"16:9", 2}, {tr("Original Proportions"), 3}});
    Fill(*m_ui->m_pCmbInstantPlaybackTime, {{tr("3m"), 180}, {tr("5m"), 300}, {tr("10m"), 600}});
    Fill(*m_ui->m_pCmbCOMJoystick,
        {{tr("NULL"), 0}, {tr("COM1"), 1}, {tr("COM2"), 2}, {tr("COM3"), 3}, {tr("COM4"), 4}});
    Fill(*m_ui->m_pCmbPlayPerformance, {{tr("Shortest Delay"), 0}, {tr("Self-adaptive"), 1}});
    Fill(*m_ui->m_pCmbPictureFmt, {{"JPEG", 0}, {"BMP", 1}});
}

bool CSysOptSysInfo::Load()
{
    const Config& options = Options();
    // The entries have to be there before findData can look for the stored values.
    FillLists();
    for (const ListOption& list : Lists) {
        QComboBox& box = *(m_ui->*list.Box);
        box.setCurrentIndex(box.findData((options.*list.Get)()));
    }
    // Replaces the exact match that the loop has just made, so a time between two entries still
    // selects one.
    SelectNextLarger(*m_ui->m_pCmbInstantPlaybackTime, unsigned(options.GetInstantPlaybackTime()));
    m_ui->m_pCmbCOMJoystick->setCurrentIndex(options.GetCOMJoystick());
    m_ui->m_pRankBtnNetworkPerformance->SetCurrentIndex(SlowestNetwork - options.GetNetworkPerformance());

    for (const SwitchOption& option : Switches)
        (m_ui->*option.Box)->setChecked((options.*option.Get)());
    m_ui->m_pChkPlaybackPriority->setChecked(options.GetPlaybackPriority() == 1);
    // The dialog enables this edit when the box is clicked, and setChecked doesn't count as a
    // click, so the state is set here too.
    m_ui->m_pEditSyncTime->setEnabled(options.GetEnableAutoSyncTime());
    m_ui->m_pEditSyncTime->setTime(QTime::fromString(ConvertToUnicode(options.GetSyncTime()), Qt::TextDate));
    return m_isLoaded = true;
}

// The time counts only while its box is ticked.
std::string CSysOptSysInfo::GetSyncTime() const
{
    // With the box unticked the stored time is returned, so a time left in the disabled edit
    // neither counts as an edit nor gets saved.
    return m_ui->m_pChkAutoSyncTime->isChecked()
        ? ConvertFromUnicode(m_ui->m_pEditSyncTime->time().toString(Qt::TextDate))
        : Options().GetSyncTime();
}

bool CSysOptSysInfo::IsModified()
{
    const Config& options = Options();
    const auto isChosen = [&](const ListOption& list) { return GetChoice(*m_ui, list) != (options.*list.Get)(); };
    const auto isSwitched = [&](const SwitchOption& option) {
        return (m_ui->*option.Box)->isChecked() != (options.*option.Get)();
    };
    return std::ranges::any_of(Lists, isChosen) || std::ranges::any_of(Switches, isSwitched)
        || GetNetworkPerformance(*m_ui) != options.GetNetworkPerformance()
        || int(m_ui->m_pChkPlaybackPriority->isChecked()) != options.GetPlaybackPriority()
        || GetSyncTime() != options.GetSyncTime();
}

bool CSysOptSysInfo::Save(SysOptSaveResult* result)
{
    Config& options = Options();
    // Copies of the old values, because the setters below change the same object that is compared
    // after the save.
    const int network = options.GetNetworkPerformance();
    const int play = options.GetPlayPerformance();
    const bool highlight = options.GetEnableHighlightShow();

    // None of these can be refused: the time edit always gives eight characters.
    CPendingChanges changes;
    for (const ListOption& list : Lists)
        changes.Set(options, list.Get, list.Set, GetChoice(*m_ui, list));
    for (const SwitchOption& option : Switches)
        changes.Set(options, option.Get, option.Set, (m_ui->*option.Box)->isChecked());
    changes.Set(options, &Config::GetNetworkPerformance, &Config::SetNetworkPerformance, GetNetworkPerformance(*m_ui));
    changes.Set(options, &Config::GetPlaybackPriority, &Config::SetPlaybackPriority,
        int(m_ui->m_pChkPlaybackPriority->isChecked()));
    changes.Set(options, &Config::GetSyncTime, &Config::SetSyncTime, GetSyncTime());
    if (!changes.Save(options))
        return FailForDatabase(result);

    result->Status = SysOptSaveResult::Saved;
    result->NetworkPerformanceChanged = options.GetNetworkPerformance() != network;
    result->PlayPerformanceChanged = options.GetPlayPerformance() != play;
    result->HighlightAreaChanged = options.GetEnableHighlightShow() != highlight;
    // Both steps run after the save, so a failed save doesn't change how the client works. The
    // clocks are handled after each save, changed or not.
    if (result->NetworkPerformanceChanged)
        sentrel::ApplyNetworkPerformance();
    ApplyTimeSynchronisation(m_dialog);
    return true;
}

// Goes by the stored options and not by the form, so it has to be called after they are saved or
// restored. It is static because the dialog also calls it when it restores the defaults.
void CSysOptSysInfo::ApplyTimeSynchronisation(QWidget* dialog)
{
    CSyncTimeMgr& clocks = *CUiSingleton<CSyncTimeMgr>::Instance();
    if (Options().GetEnableAutoSyncTime())
        clocks.StartSyncTime();
    else
        clocks.StopSyncTime(dialog);
}

} // namespace Sentrel
