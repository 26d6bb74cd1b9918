/*
 * Carries one item of an event page through loading, editing, copying and saving. ShowItem clears
 * the page and calls Load, which reads the record behind a wait dialog and keeps the client
 * linkages twice, as loaded and as edited; the difference between them, or a changed record, makes
 * the page modified. Save makes a job for the shown item and for each copy target, writes to the
 * devices, then to the database, and takes over what succeeded. Items and widgets are used outside
 * the background work, which gets copied targets.
 */
#include "ui/EventFlow/BaseEventConfig.h"

#include "logical/Entity/DeviceManagerRegistry.h"
#include "platform/common/DeviceWork.h"
#include "platform/common/SideBySide.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/DeviceLoginWaitManager.h"
#include "platform/modexa/ErrorText.h"
#include "platform/toolkit/NoticeStack.h"
#include "platform/toolkit/Singleton.h"
#include "platform/toolkit/ToolTip.h"
#include "platform/toolkit/WaitWatcher.h"
#include "platform/toolkit/WarningDlg.h"
#include "ui/EventFlow/EventTitle.h"
#include "ui/EventFlow/LinkageTables.h"
#include "ui/EventFlow/LinkedCameraBox.h"
#include "ui/ScheduleTemplates/ScheduleChoice.h"

#include <QCheckBox>
#include <QPushButton>
#include <QScopedValueRollback>
#include <QTimer>

#include <cstring>

using Modexa::Controller;
using Modexa::Notices;
using Rivet::Error::ErrorCode;
using sentrel::CDeviceWork;
using sentrel::ClientLinkageParam;
using SentrelGUIToolkit::CNoticeStack;
using SentrelGUIToolkit::CToolTip;
using SentrelGUIToolkit::CUiSingleton;
using SentrelGUIToolkit::CWaitWatcher;
using SentrelGUIToolkit::CWarningDlg;

namespace {

// Compares whole objects, so a field added to the struct takes part without a change here.
bool IsSame(const ClientLinkageParam& one, const ClientLinkageParam& other)
{
    return std::memcmp(&one, &other, sizeof one) == 0;
}

// The operator's changes, over the linkage as it is by now.
ClientLinkageParam TakeChanges(
    const ClientLinkageParam& before, const ClientLinkageParam& after, ClientLinkageParam linkage)
{
    using Linkage = ClientLinkageParam;
    // A field the operator left alone keeps its present value. If he switched the audio warning on
    // while someone else switched e-mail on, the result has both. A new flag has to be added to
    // this list, or its edits would be lost on saving.
    for (const auto flag : {&Linkage::bAudioWarning, &Linkage::bEmailLinkage, &Linkage::bEMapAlarm,
             &Linkage::bAlarmAutoPreview, &Linkage::bExtraAction}) {
        if (before.*flag != after.*flag)
            linkage.*flag = after.*flag;
    }
    if (before.nLinkCameraID != after.nLinkCameraID)
        linkage.nLinkCameraID = after.nLinkCameraID;
    return linkage;
}

// Runs the work behind the wait dialog. A device that is not logged in is logged in first, if it can be.
template <class Work>
auto RunLoggedIn(
    EventConfigTarget& target, QWidget* parent, Work work, CDeviceWork::Purpose purpose = CDeviceWork::Deed)
{
    Modexa::CDeviceLoginWaitManager login;
    // The login is just begun here. Its result is fetched inside the work, so that the waiting
    // also happens behind the dialog.
    const bool waits = target.userId == -1 && login.NoWaitLogin(target.deviceId, target.category);
    return CWaitWatcher::RunAndWait(
        [&] {
            const CDeviceWork deviceWork(purpose);
            // The work reads this same target, so the new user id must be in place before it runs.
            // Callers still have to check for -1.
            if (waits)
                target.userId = login.EmptyWaiteFunction();
            return work();
        },
        parent, CBaseEventConfig::tr("Processing..."));
}

} // namespace

// One item of a save. The shown one is the first.
struct CBaseEventConfig::SaveJob {
    // The target is copied at once, so that the worker need not touch the item. A deleted item
    // still gets its name, for the report.
    explicit SaveJob(IEventItem& item)
        : item(&item)
        , target(item.GetTarget().value_or(EventConfigTarget{.name = item.GetName()}))
    {
    }

    auto GetDevice() const { return std::pair(int(target.category), target.deviceId.value); }

    IEventItem* item; // not for the worker
    EventConfigTarget target;
    std::vector<sentrel::LinkageChange> linkages;
    bool isWritten = false; // to the device
    // Report lists the jobs where this is false.
    bool isSaved = false;
};

CBaseEventConfig::CBaseEventConfig(const EventFrame& frame, Kind kind)
    : m_frame(frame)
    , m_kind(std::move(kind))
{
}

CBaseEventConfig::~CBaseEventConfig() = default;

// Has to be called before an item is shown. The client actions and the container are required,
// while outputs, channels, schedule and linked camera may be null.
void CBaseEventConfig::Attach(const Widgets& widgets)
{
    m_widgets = widgets;
    if (widgets.clientActions->TopLevelItemCount() == 0)
        widgets.clientActions->Extend(CClientActionTable::Usual);
    for (QCheckBox* box : widgets.enableBoxes)
        connect(box, &QCheckBox::toggled, this, &CBaseEventConfig::UpdateFormEnabling);
    UpdateFormEnabling();
}

// Choosing and loading

bool CBaseEventConfig::OnTreeIndexChanged(const QModelIndex& index)
{
    std::unique_ptr<IEventItem> item = FindItem(index); // the row may go while the question is open
    // False means that the page keeps its old item: the operator wanted to save, but the input is
    // invalid.
    if (!AskToSave())
        return false;
    ShowItem(std::move(item));
    return true;
}

bool CBaseEventConfig::ShowsItemOf(const QModelIndex& index)
{
    // FindItem makes a new object at each call, so items are compared by the ids under which their
    // linkage is stored. Two missing items count as the same.
    const auto identify = [](const IEventItem* item) {
        const sentrel::LinkageChange place = item ? item->DescribeLinkage() : sentrel::LinkageChange();
        return std::tuple(place.PID, place.DeviceID.value, place.ElementID.value);
    };
    return identify(FindItem(index).get()) == identify(m_item.get());
}

void CBaseEventConfig::ShowAgain()
{
    // The item is moved out first because ShowItem clears the page, which resets m_item. With
    // unsaved edits a reload would drop them, so then just the preview starts again.
    if (m_item && !IsModified())
        ShowItem(std::move(m_item));
    else if (m_isLoaded)
        StartPreview();
}

bool CBaseEventConfig::FollowItem()
{
    const std::optional<EventConfigTarget> target = m_item ? m_item->GetTarget() : std::nullopt;
    if (!target)
        return false;
    if (target->name != m_target.name)
        m_frame.title->ShowItem(target->name);
    m_target = *target;
    const bool wasReachable = m_isReachable;
    m_isReachable = target->userId != -1 && m_item->GetOfflineText().isEmpty();
    // True only on the step to being reachable, for example when the user id goes from -1 to 3 and
    // there is no offline text. While it stays reachable, further calls return false.
    return m_isReachable && !wasReachable;
}

void CBaseEventConfig::hideEvent(QHideEvent* event)
{
    StopPreview();
    QWidget::hideEvent(event);
}

void CBaseEventConfig::ShowItem(std::unique_ptr<IEventItem> item)
{
    // Comes before the check of the target, so that an item whose device is gone leaves an empty
    // page and not the previous item.
    ClearUi();
    const std::optional<EventConfigTarget> target = item ? item->GetTarget() : std::nullopt;
    if (!target)
        return;
    m_item = std::move(item);
    m_target = *target;
    m_hasRight = Controller().CheckOtherOperRight(sentrel::Permission::EventConfiguration, this, Modexa::ShowNotice);
    m_frame.title->ShowItem(m_target.name);
    Load();
    UpdateEnabling();
}

void CBaseEventConfig::Load()
{
    // While this is set, AskToSave lets its caller pass without a question, and the delayed check
    // of the input stays quiet.
    const QScopedValueRollback working(m_isWorking, true);
    const bool isRead = RunLoggedIn(
        m_target, window(),
        [this] { return m_target.userId != -1 && GetParamsFromDevice(m_target) && ReadLinks(m_target); },
        CDeviceWork::Look);
    QString trouble;
    if (!isRead)
        trouble = WasUnsupported() ? tr("The device is not supported.") : Controller().GetErrorInfo();
    // The device may have been deleted during the wait, so its item is asked again before anything
    // is shown.
    if (!m_item->GetTarget())
        return ClearUi();

    const QString offline = m_item->GetOfflineText();
    m_isOnline = offline.isEmpty();
    m_isReachable = m_isOnline && m_target.userId != -1;
    // A missing login or an offline item explains more than the error of the failed read, so its
    // text replaces that one.
    if (m_target.userId == -1)
        trouble = Modexa::GetUnreachedText(m_target.deviceId);
    else if (!m_isOnline)
        trouble = offline;
    if (!trouble.isEmpty()) {
        // Kept word for word, because ClearUi withdraws the notice by this text.
        m_trouble = m_target.name + ": " + trouble;
        Notices().ShowInfoAtRightBottomANDAddEvent(m_trouble, this);
    }
    // The item stays chosen but can't be edited, since m_isLoaded is still false. An item that was
    // read though it is offline goes on and is shown for viewing.
    if (!isRead)
        return;

    m_isLoaded = true;
    if (m_widgets.outputs)
        m_widgets.outputs->SetRows(m_links.outputs);
    if (m_widgets.channels)
        m_widgets.channels->SetRows(m_links.channels);
    ShowLoadedParams();
    // Each client event of the page gets an entry, even with a default linkage, because
    // CollectLinkage writes into existing entries only.
    for (const int event : GetClientEvents())
        m_loadedLinkages[event] = m_item->GetLinkage(event);
    m_linkages = m_loadedLinkages;
    ShowLinkage();
    if (isVisible())
        StartPreview();
}

bool CBaseEventConfig::ReadLinks(const EventConfigTarget& target)
{
    const auto loginOf = [](const EventConfigTarget& of) {
        return std::tuple(of.userId, of.deviceId.value, of.category);
    };
    // The links are kept from item to item of one device and read again after a new login, which
    // changes the user id.
    if (!NeedsLinks() || loginOf(target) == loginOf(m_linksOf))
        return true;
    std::optional<DeviceLinks> links = DeviceLinks::Read(target.userId, m_kind.countsAnalogFromOne);
    if (!links)
        return false;
    m_links = std::move(*links);
    // Set after a successful read only, so a failed one is tried again next time.
    m_linksOf = target;
    return true;
}

void CBaseEventConfig::ClearUi()
{
    StopPreview();
    CUiSingleton<CNoticeStack>::Instance()->Withdraw(std::exchange(m_trouble, {}));
    // Falls before the widgets are cleared: unchecking the boxes calls UpdateFormEnabling, which
    // must already find the page not editable, and ShowLinkage then shows an empty linkage.
    m_isLoaded = false;
    m_item.reset();
    m_target = {};
    m_linkages.clear();
    m_loadedLinkages.clear();
    m_copyTargets.clear();

    m_frame.title->ShowNothing();
    for (QCheckBox* box : m_widgets.enableBoxes)
        box->setChecked(false);
    if (m_widgets.outputs)
        m_widgets.outputs->Clear();
    if (m_widgets.channels)
        m_widgets.channels->Clear();
    if (m_widgets.schedule)
        m_widgets.schedule->Clear();
    ShowLinkage();
    OnCleared();
    UpdateEnabling();
}

// What was entered for it can't be saved any more.
void CBaseEventConfig::ForgetDeletedItem()
{
    if (!m_item || m_item->GetTarget())
        return;
    // Must come before ClearUi, which drops the edits and the item that the report names.
    TellUnsavedEdits();
    ClearUi();
}

// Enabling

bool CBaseEventConfig::CheckEventConfigRight()
{
    return Controller().CheckOtherOperRight(sentrel::Permission::EventConfiguration, this, Modexa::Silent);
}

bool CBaseEventConfig::IsEditable() const
{
    return m_isLoaded && m_isOnline && m_hasRight;
}

void CBaseEventConfig::UpdateUi()
{
    if (!m_item)
        return;
    m_hasRight = CheckEventConfigRight();
    UpdateEnabling();
}

void CBaseEventConfig::UpdateEnabling()
{
    m_frame.saveButton->setEnabled(IsEditable());
    m_frame.copyButton->setEnabled(IsEditable());
    // A page that doesn't lock the type chooser leaves it enabled even without an item or the
    // right.
    for (QWidget* widget : m_frame.typeChooser)
        widget->setEnabled(!m_kind.locksTypeChooser || (m_item && m_hasRight));
    UpdateFormEnabling();
}

void CBaseEventConfig::UpdateFormEnabling()
{
    // One checked box is enough to enable the form. With no boxes at all the result is false.
    const bool isOn = IsEditable() && std::ranges::any_of(m_widgets.enableBoxes, &QCheckBox::isChecked);
    for (QWidget* child : m_widgets.container->findChildren<QWidget*>(Qt::FindDirectChildrenOnly)) {
        // The boxes are left out, since an unchecked one would otherwise disable itself and could
        // not be checked again.
        if (!m_widgets.enableBoxes.contains(qobject_cast<QCheckBox*>(child)))
            child->setEnabled(isOn);
    }
    for (QCheckBox* box : m_widgets.enableBoxes)
        box->setEnabled(IsEditable());
    // Runs last, so that a page can correct the states that were set above.
    OnEnablingChanged();
}

// The client's actions

void CBaseEventConfig::OfferWarningOnMonitor()
{
    if (!m_kind.warnsOnMonitor)
        return;
    // ShowLinkage below fills the table from m_linkages, so entries not yet collected would be
    // lost.
    CollectLinkage();
    m_widgets.clientActions->Extend(CClientActionTable::WithMonitor);
    ShowLinkage();
}

void CBaseEventConfig::ShowLinkage()
{
    // Without an entry a default linkage is shown, which also serves to empty the table.
    const auto found = m_isLoaded ? m_linkages.find(GetShownClientEvent()) : m_linkages.end();
    const ClientLinkageParam linkage = found != m_linkages.end() ? found->second : ClientLinkageParam();
    m_widgets.clientActions->Show(linkage);
    if (m_widgets.linkedCamera)
        m_widgets.linkedCamera->SetCamera(linkage.nLinkCameraID);
}

void CBaseEventConfig::CollectLinkage()
{
    // The edits go to the event that is shown now. So this has to run before another one is
    // chosen, or they would land in the wrong entry.
    const auto found = m_isLoaded ? m_linkages.find(GetShownClientEvent()) : m_linkages.end();
    if (found == m_linkages.end())
        return;
    m_widgets.clientActions->Collect(found->second);
    if (m_widgets.linkedCamera)
        found->second.nLinkCameraID = m_widgets.linkedCamera->GetCamera();
}

// Edits

bool CBaseEventConfig::IsModified()
{
    return IsItemModified() || !m_copyTargets.empty();
}

bool CBaseEventConfig::IsItemModified()
{
    if (!m_isLoaded)
        return false;
    // Brings the widgets' state into m_linkages, without which the comparison below would miss the
    // latest edits.
    CollectLinkage();
    // Both maps hold the same keys, because Load copies one to the other, so comparing the values
    // in order is enough.
    return CollectParams()
        || !std::ranges::equal(
            m_linkages, m_loadedLinkages, IsSame, &Linkages::value_type::second, &Linkages::value_type::second);
}

bool CBaseEventConfig::AskToSave()
{
    if (m_isWorking)
        return true;
    ForgetDeletedItem();
    if (!IsModified())
        return true;
    const QScopedValueRollback working(m_isWorking, true);
    const int answer = CWarningDlg::CheckMessageInfo(tr("Information"),
        tr("Event config parameters have been modified, do you want to save?"), window(), CWarningDlg::OpensOnYes);
    // Any answer but 1 counts as a no and brings back the loaded values.
    if (answer != 1)
        RestoreParams();
    else if (!HasSaveRight())
        ReportUnsaved();
    else if (!CanSave())
        return TellAgainWhatIsInvalid(), false;
    else
        Save();
    // Also reached when saving failed or the right is missing. The operator has been told by then,
    // and the caller may move on to another item.
    return true;
}

// Qt takes the sentence away when the window becomes active again, which happens after the question.
void CBaseEventConfig::TellAgainWhatIsInvalid()
{
    constexpr int ActivationMs = 200;
    QTimer::singleShot(ActivationMs, this, [this] {
        // The page may have changed during the delay, so its state is checked again. CanSave is
        // called just for the message it shows.
        if (m_isLoaded && isVisible() && !m_isWorking)
            CanSave();
    });
}

void CBaseEventConfig::RestoreParams()
{
    if (!m_isLoaded)
        return;
    m_copyTargets.clear();
    m_linkages = m_loadedLinkages;
    ShowLoadedParams();
    ShowLinkage();
}

void CBaseEventConfig::TellUnsavedEdits()
{
    if (IsModified())
        ReportUnsaved();
}

// Names the items whose edits were not saved. If only a copy was waiting, these are its targets, without the shown
// item.
void CBaseEventConfig::ReportUnsaved()
{
    std::vector<SaveJob> jobs = MakeJobs();
    jobs.front().isSaved = !IsItemModified();
    Report(jobs);
}

void CBaseEventConfig::OnCopyto()
{
    if (!m_isLoaded)
        return;
    const QScopedValueRollback working(m_isWorking, true);
    CEventParamCopy dialog(GetCopyOffer(), m_item->GetName(), window());
    // Nothing is sent yet: the targets wait for Save, and until then they make the page count as
    // modified. A cancelled dialog leaves an earlier choice as it was.
    if (std::optional<EventItems> targets = ChooseCopyTargets(dialog)) {
        m_copyParam = dialog.GetCopyParam();
        m_copyTargets = std::move(*targets);
    }
}

// Saving

void CBaseEventConfig::OnBtnSave()
{
    const bool isModified = IsModified();
    const QScopedValueRollback working(m_isWorking, true);
    if (!isModified)
        ReadInsteadOfSave();
    else if (HasSaveRight() && CanSave())
        Save();
}

// There is nothing to send. But whoever saves wants to be sure of what he sees, and others may have changed it.
void CBaseEventConfig::ReadInsteadOfSave()
{
    std::vector<SaveJob> jobs = MakeJobs();
    SaveJob& shown = jobs.front();
    const bool isRead =
        RunLoggedIn(shown.target, window(), [&] { return shown.target.userId != -1 && ReadParamsAgain(shown.target); });
    // An item that was deleted during the read counts as failed, even if the read itself
    // succeeded.
    shown.isSaved = isRead && shown.item->GetTarget();
    if (shown.target.userId != -1)
        m_target.userId = shown.target.userId;
    // If the read went well but TakeParamsAsSaved returns false, no job is marked as failed, and
    // Report shows the plain success message.
    if (shown.isSaved && TakeParamsAsSaved())
        Notices().ShowInformationAtScreenRightBottom(
            tr("Nothing was saved. The page now shows the present settings."), this);
    else
        Report(jobs);
    OnSaved(shown.isSaved);
}

bool CBaseEventConfig::HasSaveRight()
{
    return Controller().CheckOtherOperRight(sentrel::Permission::EventConfiguration, this, Modexa::ShowNotice);
}

// Refuses to copy "Arm Regions" when none are drawn: the targets would lose theirs.
bool CBaseEventConfig::CanSave()
{
    if (m_copyTargets.empty() || !m_copyParam.armRegions || HasRegions())
        return Validate();
    CToolTip::ShowFieldError(*m_frame.copyButton,
        tr("There are no arm regions to copy. Draw one first, or copy again without \"Arm Regions\"."));
    return false;
}

std::vector<CBaseEventConfig::SaveJob> CBaseEventConfig::MakeJobs() const
{
    // Needs a shown item, as m_item is dereferenced. Callers rely on its job being the first.
    std::vector<SaveJob> jobs{SaveJob(*m_item)};
    for (const auto& item : m_copyTargets)
        jobs.emplace_back(*item);
    return jobs;
}

void CBaseEventConfig::Save()
{
    std::vector<SaveJob> jobs = MakeJobs();
    // Done before the background work, because it uses the items and the linked camera's widget.
    CollectLinkageChanges(jobs);
    SaveJob& shown = jobs.front();
    const ErrorCode databaseTrouble = RunLoggedIn(shown.target, window(), [&] {
        // The devices come first, as SaveLinkages passes over the jobs that were not written.
        SaveParamsToDevices(jobs);
        return SaveLinkages(jobs);
    });
    // A login made for this save is kept, so that the page's next request needn't log in again.
    if (shown.target.userId != -1)
        m_target.userId = shown.target.userId;
    // Settings and linkages are taken over separately, since the device may accept its part while
    // the database refuses the other.
    if (shown.isWritten)
        TakeParamsAsSaved();
    TakeLinkagesAsSaved(shown);

    for (SaveJob& job : jobs) {
        job.isSaved = job.isSaved && job.item->GetTarget();
        if (job.isSaved)
            job.item->WriteLog();
    }
    Report(jobs, databaseTrouble);
    OnSaved(std::ranges::all_of(jobs, &SaveJob::isSaved));
    // Comes last because the jobs point to these items. Targets that failed are dropped too and
    // must be chosen again for another try.
    m_copyTargets.clear();
}

void CBaseEventConfig::SaveParamsToDevices(std::vector<SaveJob>& jobs)
{
    SaveJob& shown = jobs.front();
    if (shown.target.userId != -1)
        shown.isWritten = SetParamsToDevice(shown.target);
    else if (!m_kind.copiesWithoutLogin)
        return;
    std::span targets = std::span(jobs).subspan(1);
    sentrel::ForEachDevice(targets, &SaveJob::GetDevice, [&](SaveJob& job) {
        if (job.GetDevice() == shown.GetDevice())
            job.target.userId = shown.target.userId; // the save may just have logged it in
        // A copy of client settings alone needs no device. It counts as written at once, or
        // SaveLinkages would skip it.
        job.isWritten =
            !m_copyParam.ReachesDevices() || (job.target.userId != -1 && CopyParamsToDevice(job.target, m_copyParam));
    });
}

// The client's linkages

void CBaseEventConfig::CollectLinkageChanges(std::vector<SaveJob>& jobs)
{
    // Must precede the loop, since it corrects the shown and the loaded linkage that are compared
    // there.
    DropDeletedLink();
    for (SaveJob& job : jobs) {
        if (!job.item->GetTarget()) // deleted meanwhile: the database would refuse the whole commit
            continue;
        for (const auto& [event, shown] : m_linkages) {
            const ClientLinkageParam before = job.item->GetLinkage(event);
            // The shown item gets just the operator's changes over what is stored by now. A copy
            // target gets the parts chosen in the dialog, whether they were edited or not.
            const ClientLinkageParam after = &job == &jobs.front() ? TakeChanges(m_loadedLinkages[event], shown, before)
                                                                   : CopyLinkage(shown, before);
            // A job without changes still counts as saved once it is written.
            if (IsSame(before, after))
                continue;
            sentrel::LinkageChange& change = job.linkages.emplace_back(job.item->DescribeLinkage());
            change.EventType = event;
            change.Param = after;
        }
    }
}

// The linked camera was deleted from its group. If it is in another group, the stored linkage names it there by now,
// and the form takes that over.
void CBaseEventConfig::DropDeletedLink()
{
    const auto shown = m_linkages.find(GetShownClientEvent());
    if (shown == m_linkages.end() || !m_widgets.linkedCamera || m_widgets.linkedCamera->IsCameraThere())
        return;
    int& link = shown->second.nLinkCameraID;
    int& loaded = m_loadedLinkages[shown->first].nLinkCameraID;
    const int stored = m_item->GetLinkage(shown->first).nLinkCameraID;
    // Loaded 7, still 7 in the form and 12 stored: the form takes 12. If the operator had picked
    // 9, or 7 is still stored, the link becomes -1. As loaded then takes the stored value,
    // TakeChanges writes the -1 but sees no change in the 12.
    link = link == loaded && link != stored ? stored : -1;
    loaded = stored;
}

ClientLinkageParam CBaseEventConfig::CopyLinkage(
    const ClientLinkageParam& source, const ClientLinkageParam& target) const
{
    ClientLinkageParam linkage = m_copyParam.localLinkage ? source : target;
    // Set in either case, because the line above also brings a camera along. With the local
    // linkage alone the target takes the flags and keeps its own camera.
    linkage.nLinkCameraID = m_copyParam.linkedCamera ? source.nLinkCameraID : target.nLinkCameraID;
    return linkage;
}

// Gives the reason if the database has refused them. A copy may go to the shown item itself, in another group. So the
// shown item is written last, and keeps what was set for it.
ErrorCode CBaseEventConfig::SaveLinkages(std::vector<SaveJob>& jobs)
{
    sentrel::LinkageChanges changes;
    for (SaveJob& job : std::views::reverse(jobs)) {
        for (sentrel::LinkageChange& change : job.linkages) {
            // The list points into the jobs, so the IsSaved marks can be read there afterwards.
            // The jobs must not gain linkages while it is in use.
            if (job.isWritten)
                changes.push_back(&change);
        }
    }
    // Cleared so that an older error is not reported as the reason of this refusal.
    Rivet::Error::SetLastError({});
    Rivet::The<sentrel::CDeviceManagerRegistry>().SaveLinkages(changes);
    for (SaveJob& job : jobs)
        job.isSaved = job.isWritten && std::ranges::all_of(job.linkages, &sentrel::LinkageChange::IsSaved);
    return std::ranges::all_of(changes, &sentrel::LinkageChange::IsSaved) ? ErrorCode() : Rivet::Error::GetLastError();
}

void CBaseEventConfig::TakeLinkagesAsSaved(const SaveJob& job)
{
    for (const sentrel::LinkageChange& change : job.linkages) {
        // A refused change stays different from the loaded linkage, so the page still counts as
        // modified. An accepted one may contain what others had changed, which the form then
        // shows.
        if (change.IsSaved)
            m_linkages[change.EventType] = m_loadedLinkages[change.EventType] = change.Param;
    }
    ShowLinkage();
}

void CBaseEventConfig::Report(const std::vector<SaveJob>& jobs, ErrorCode databaseTrouble)
{
    QString failed;
    for (const SaveJob& job : jobs) {
        if (!job.isSaved)
            failed += '\n' + job.target.name;
    }
    // No failed name means success, whatever the number of jobs.
    if (failed.isEmpty())
        return Notices().ShowSuccess(tr("Save successful."), this);
    failed.prepend(m_kind.title + ' ' + tr("Save failed! Error item:"));
    if (databaseTrouble != ErrorCode()) // first: the end of a long list isn't seen
        failed.prepend(Controller().GetErrorInfoByCode(databaseTrouble.Module, databaseTrouble.Code) + '\n');
    Notices().ShowInfoAtRightBottomANDAddEvent(failed, this);
}
