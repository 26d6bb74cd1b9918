#include "ui/EventFlow/BaseEventConfig.h"

#include "platform/modexa/Client.h"
#include "platform/modexa/DeviceLoginWaitManager.h"
#include "platform/toolkit/WaitWatcher.h"
#include "platform/toolkit/WarningDlg.h"
#include "ui/EventFlow/EventTitle.h"
#include "ui/EventFlow/LinkageTables.h"
#include "ui/EventFlow/LinkedCameraBox.h"
#include "ui/ScheduleTemplates/ScheduleChoice.h"

#include <QCheckBox>
#include <QPushButton>
#include <QScopedValueRollback>

#include <cstring>

using Modexa::Controller;
using Modexa::Notices;
using sentrel::ClientLinkageParam;
using SentrelGUIToolkit::CWaitWatcher;
using SentrelGUIToolkit::CWarningDlg;

namespace {

bool IsSame(const ClientLinkageParam& one, const ClientLinkageParam& other)
{
    return std::memcmp(&one, &other, sizeof one) == 0;
}

// Runs the work behind the wait dialog. A device that is not logged in is logged in first, if it can be.
template <class Work> auto RunLoggedIn(EventConfigTarget& target, QWidget* parent, Work work)
{
    Modexa::CDeviceLoginWaitManager login;
    const bool waits = target.userId == -1 && login.NoWaitLogin(target.deviceId, target.category);
    return CWaitWatcher::RunAndWait(
        [&] {
            if (waits)
                target.userId = login.EmptyWaiteFunction();
            return work();
        },
        parent, CBaseEventConfig::tr("Processing..."));
}

} // namespace

// One item of a save. The shown one is the first.
struct CBaseEventConfig::SaveJob {
    explicit SaveJob(IEventItem& item)
        : item(&item)
        , target(item.GetTarget().value_or(EventConfigTarget{.name = item.GetName()}))
    {
    }

    IEventItem* item; // not for the worker
    EventConfigTarget target;
    bool isSaved = false;
};

CBaseEventConfig::CBaseEventConfig(const EventFrame& frame, Kind kind)
    : m_frame(frame)
    , m_kind(std::move(kind))
{
}

CBaseEventConfig::~CBaseEventConfig() = default;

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

void CBaseEventConfig::OnTreeIndexChanged(const QModelIndex& index)
{
    std::unique_ptr<IEventItem> item = FindItem(index); // the row may go while the question is open
    AskToSave();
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
    const QScopedValueRollback working(m_isWorking, true);
    const bool isRead = RunLoggedIn(m_target, window(),
        [this] { return m_target.userId != -1 && GetParamsFromDevice(m_target) && ReadLinks(m_target); });
    QString trouble;
    if (!isRead)
        trouble = WasUnsupported() ? tr("The device is not supported.") : Controller().GetErrorInfo();
    if (!m_item->GetTarget())
        return ClearUi();

    const QString offline = m_item->GetOfflineText();
    m_isOnline = offline.isEmpty();
    if (m_target.userId == -1)
        trouble = tr("Failed to connect to the device.");
    else if (!m_isOnline)
        trouble = offline;
    if (!trouble.isEmpty())
        Notices().ShowInfoAtRightBottomANDAddEvent(m_target.name + ": " + trouble, this);
    if (!isRead)
        return;

    m_isLoaded = true;
    if (m_widgets.outputs)
        m_widgets.outputs->SetRows(m_links.outputs);
    if (m_widgets.channels)
        m_widgets.channels->SetRows(m_links.channels);
    ShowLoadedParams();
    for (const int event : GetClientEvents())
        m_loadedLinkages[event] = m_item->GetLinkage(event);
    m_linkages = m_loadedLinkages;
    ShowLinkage();
    StartPreview();
}

bool CBaseEventConfig::ReadLinks(const EventConfigTarget& target)
{
    const auto loginOf = [](const EventConfigTarget& of) {
        return std::tuple(of.userId, of.deviceId.value, of.category);
    };
    if (!NeedsLinks() || loginOf(target) == loginOf(m_linksOf))
        return true;
    std::optional<DeviceLinks> links = DeviceLinks::Read(target.userId, m_kind.countsAnalogFromOne);
    if (!links)
        return false;
    m_links = std::move(*links);
    m_linksOf = target;
    return true;
}

void CBaseEventConfig::ClearUi()
{
    StopPreview();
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

void CBaseEventConfig::ForgetDeletedItem()
{
    if (m_item && !m_item->GetTarget())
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
    for (QWidget* widget : m_frame.typeChooser)
        widget->setEnabled(!m_kind.locksTypeChooser || (m_item && m_hasRight));
    UpdateFormEnabling();
}

void CBaseEventConfig::UpdateFormEnabling()
{
    const bool isOn = IsEditable() && std::ranges::any_of(m_widgets.enableBoxes, &QCheckBox::isChecked);
    for (QWidget* child : m_widgets.container->findChildren<QWidget*>(Qt::FindDirectChildrenOnly)) {
        if (!m_widgets.enableBoxes.contains(qobject_cast<QCheckBox*>(child)))
            child->setEnabled(isOn);
    }
    for (QCheckBox* box : m_widgets.enableBoxes)
        box->setEnabled(IsEditable());
    OnEnablingChanged();
}

// The client's actions

void CBaseEventConfig::OfferWarningOnMonitor()
{
    if (!m_kind.warnsOnMonitor)
        return;
    CollectLinkage();
    m_widgets.clientActions->Extend(CClientActionTable::WithMonitor);
    ShowLinkage();
}

void CBaseEventConfig::ShowLinkage()
{
    const auto found = m_isLoaded ? m_linkages.find(GetShownClientEvent()) : m_linkages.end();
    const ClientLinkageParam linkage = found != m_linkages.end() ? found->second : ClientLinkageParam();
    m_widgets.clientActions->Show(linkage);
    if (m_widgets.linkedCamera)
        m_widgets.linkedCamera->SetCamera(linkage.nLinkCameraID);
}

void CBaseEventConfig::CollectLinkage()
{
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
    if (!m_isLoaded)
        return false;
    CollectLinkage();
    return CollectParams() || !m_copyTargets.empty()
        || !std::ranges::equal(
            m_linkages, m_loadedLinkages, IsSame, &Linkages::value_type::second, &Linkages::value_type::second);
}

void CBaseEventConfig::AskToSave()
{
    if (m_isWorking)
        return;
    ForgetDeletedItem();
    if (!IsModified())
        return;
    const QScopedValueRollback working(m_isWorking, true);
    const int answer = CWarningDlg::CheckMessageInfo(tr("Information"),
        tr("Event config parameters have been modified, do you want to save?"), window(), CWarningDlg::OpensOnYes);
    if (answer != 1)
        RestoreParams();
    else if (MaySave())
        Save();
    else
        Report({SaveJob(*m_item)}); // the form is left, and a tip at one of its fields with it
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

void CBaseEventConfig::OnCopyto()
{
    if (!m_isLoaded)
        return;
    const QScopedValueRollback working(m_isWorking, true);
    CEventParamCopy dialog(GetCopyCode(), m_target.name, window());
    if (std::optional<EventItems> targets = ChooseCopyTargets(dialog)) {
        m_copyParam = dialog.GetCopyParam();
        m_copyTargets = std::move(*targets);
    }
}

// Saving

void CBaseEventConfig::OnBtnSave()
{
    if (!IsModified())
        return Notices().ShowSuccess(tr("Save successful."), this);
    const QScopedValueRollback working(m_isWorking, true);
    if (MaySave())
        Save();
}

bool CBaseEventConfig::MaySave()
{
    return Controller().CheckOtherOperRight(sentrel::Permission::EventConfiguration, this, Modexa::ShowNotice)
        && Validate();
}

void CBaseEventConfig::Save()
{
    std::vector<SaveJob> jobs{SaveJob(*m_item)};
    for (const auto& item : m_copyTargets)
        jobs.emplace_back(*item);
    SaveJob& shown = jobs.front();
    RunLoggedIn(shown.target, window(), [&] { SaveParamsToDevices(jobs); });
    if (shown.target.userId != -1)
        m_target.userId = shown.target.userId;
    if (shown.isSaved)
        TakeParamsAsSaved();

    for (SaveJob& job : jobs) {
        job.isSaved = job.isSaved && job.item->GetTarget()
            && (&job == &shown ? SaveClientLinkage() : CopyClientLinkage(*job.item));
        if (job.isSaved)
            job.item->WriteLog();
    }
    Report(jobs);
    OnSaved(std::ranges::all_of(jobs, &SaveJob::isSaved));
    m_copyTargets.clear();
}

void CBaseEventConfig::SaveParamsToDevices(std::vector<SaveJob>& jobs)
{
    SaveJob& shown = jobs.front();
    if (shown.target.userId != -1)
        shown.isSaved = SetParamsToDevice(shown.target);
    else if (!m_kind.copiesWithoutLogin)
        return;
    for (SaveJob& job : std::span(jobs).subspan(1))
        job.isSaved =
            !m_copyParam.ReachesDevices() || (job.target.userId != -1 && CopyParamsToDevice(job.target, m_copyParam));
}

bool CBaseEventConfig::SaveClientLinkage()
{
    bool isSaved = true;
    for (const auto& [event, linkage] : m_linkages) {
        ClientLinkageParam& loaded = m_loadedLinkages[event];
        if (IsSame(linkage, loaded) || m_item->SetLinkage(event, linkage))
            loaded = linkage;
        else
            isSaved = false;
    }
    return isSaved;
}

bool CBaseEventConfig::CopyClientLinkage(IEventItem& item) const
{
    bool isSaved = true;
    for (const auto& [event, source] : m_linkages) {
        const ClientLinkageParam before = item.GetLinkage(event);
        ClientLinkageParam linkage = m_copyParam.localLinkage ? source : before;
        linkage.nLinkCameraID = m_copyParam.linkedCamera ? source.nLinkCameraID : before.nLinkCameraID;
        isSaved &= IsSame(linkage, before) || item.SetLinkage(event, linkage);
    }
    return isSaved;
}

void CBaseEventConfig::Report(const std::vector<SaveJob>& jobs)
{
    QString failed;
    for (const SaveJob& job : jobs) {
        if (!job.isSaved)
            failed += '\n' + job.target.name;
    }
    if (failed.isEmpty())
        Notices().ShowSuccess(tr("Save successful."), this);
    else
        Notices().ShowInfoAtRightBottomANDAddEvent(m_kind.title + ' ' + tr("Save failed! Error item:") + failed, this);
}
