/*
 * Drives the widgets with which the operator chooses a camera's storage server, schedule and disk.
 * It keeps two sets of records: m_loaded is the baseline of the camera's own server, m_chosen
 * belongs to the server now selected, and their differences decide what counts as modified. Show
 * fills both; selecting another server replaces only m_chosen, which ReadChosen then fills by
 * asking that server. Collect turns the records and the widgets into a choice for the save, and
 * SetSaved makes the outcome the new baseline. Waiting for a server and running a dialog both let
 * the selection change, so the chosen ID is compared again afterwards.
 */
#include "ui/RecordSchedule/ServerPart.h"

#include "api/ItemRole.h"
#include "logical/Entity/Camera.h"
#include "logical/Entity/StorageServerManager.h"
#include "platform/common/DeviceWork.h"
#include "platform/common/Refuse.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/models/StorageServerManagerModel.h"
#include "platform/toolkit/WaitWatcher.h"
#include "ui/RecordSchedule/AdvancedRecordCfg.h"
#include "ui/RecordSchedule/RecordSchedule.h"
#include "ui/RecordSchedule/RecordSegments.h"
#include "ui/ScheduleTemplates/ScheduleChoice.h"
#include "ui/Servers/NVRManage.h"
#include "ui/Trees/CombinationModelWithClearItem.h"
#include "ui_RecordSchedule.h"

#include <QToolButton>

using namespace SentrelGUIToolkit;

namespace Sentrel {

static constexpr QMargins ServersMargins(6, 6, 6, 6); // those of a page

CServerPart::CServerPart(Ui::CRecordSchedule& ui, QWidget* page)
    : QObject(page)
    , m_ui(ui)
    , m_page(page)
    , m_schedule(new CScheduleChoice(
          ui.m_pComboBoxNVRSchedule, ui.m_pBtnTemplateNVRRecord, ScheduleTemplateKind::Record, page))
{
    auto* servers = new CCombinationModelWithClearItem(this);
    // Row 0 carries the default ID, so choosing it reads back through GetListedID just like an
    // empty selection.
    servers->setData(servers->index(0, 0), sentrel::ID().AsUnsigned(), ItemRole::StorageServerId);
    servers->AddModel(Modexa::Controller().GetStorageServerMgrModel());
    ui.m_pComboBoxNVR->setModel(servers);
    // Setting a model makes the combo select a row by itself; this undoes that.
    ui.m_pComboBoxNVR->setCurrentIndex(-1);

    // The activated signal comes only from the operator's choice, so SelectServer can set the
    // index without starting a read from the server.
    connect(ui.m_pComboBoxNVR, &QComboBox::activated, this, &CServerPart::OnStorageServerChanged);
    // When the chosen server is deleted, the combo by itself chooses its neighbour.
    connect(servers, &QAbstractItemModel::rowsRemoved, this, [this] {
        // While the chosen server is still the selected row, the two IDs agree, and the edits
        // survive the removal of another server.
        if (GetListedID() != m_chosen.ServerID)
            Discard();
    });
    connect(ui.m_pCheckBoxNVR, &QCheckBox::toggled, this, &CServerPart::UpdateEnabled);
    connect(ui.m_pBtnServerRecordAdvance, &QPushButton::clicked, this, &CServerPart::OnServerRecordAdvance);
    connect(ui.m_pBtnNVRMgr, &QPushButton::clicked, this, &CServerPart::OnBtnNVRMgrClick);
    Rivet::The<sentrel::CStorageServerManager>().AddServerObserver(this);
}

CServerPart::~CServerPart()
{
    // The manager holds a plain pointer from the constructor, which must not remain after
    // destruction.
    Rivet::The<sentrel::CStorageServerManager>().RemoveServerObserver(this);
}

void CServerPart::UpdateStorageServerState(const sentrel::IStorageServerObserver::Param&)
{
    const auto follow = [this] {
        UpdateEnabled();
        emit SignalServersChanged();
    };
    // Queued, so that the widgets are touched in this object's own thread and only after the
    // manager's notification has returned. Qt drops the call if this object is destroyed first.
    QMetaObject::invokeMethod(this, follow, Qt::QueuedConnection);
}

void CServerPart::Clear()
{
    Show({}, {}, MaxSegmentsPerDay);
    // With empty records Show puts the first template into the schedule, so the schedule has to be
    // cleared after it.
    m_schedule->Clear();
}

void CServerPart::Show(const CameraSource& source, ServerRecords records, int maxSegments)
{
    m_source = source;
    m_loaded = std::move(records);
    // Equal copies mean that no other server is chosen. Both must be set before the calls below,
    // which read them.
    m_chosen = m_loaded;
    m_maxSegments = maxSegments;
    m_newTimes.reset();
    SelectServer(m_loaded.ServerID);
    ShowDisks(m_loaded.Disk.value_or(NoDisk));
    ShowSchedule();
    m_ui.m_pCheckBoxNVR->setChecked(m_loaded.Recording && m_loaded.Recording->enabled);
    // The check box signals only a real change of its state, so this refresh can't be left to the
    // toggled signal.
    UpdateEnabled();
}

void CServerPart::Discard()
{
    // The conditional yields a copy, so Show may overwrite m_loaded from it. If the camera's
    // server is no longer found, the page falls back to empty records.
    Show(m_source, GetStorageServer(m_loaded.ServerID) ? m_loaded : ServerRecords(), m_maxSegments);
}

void CServerPart::SetSaved(const ServerRecords& records)
{
    m_source.ServerID = records.ServerID;
    ServerRecords saved = records;
    // The login and the disk list already read from the chosen server are kept, so that the disk
    // combo can be filled again without asking the server.
    saved.UserID = m_chosen.UserID;
    saved.Disks = m_chosen.Disks;
    // A save that did not know the disk brings none back. On the same server the number read
    // earlier still holds: loaded disk 2 stays 2.
    if (!saved.Disk && saved.ServerID == m_loaded.ServerID)
        saved.Disk = m_loaded.Disk;
    Show(m_source, std::move(saved), m_maxSegments);
}

void CServerPart::SetAllowed(bool allowed)
{
    m_isAllowed = allowed;
    UpdateEnabled();
}

void CServerPart::SelectServer(sentrel::ID serverID)
{
    QComboBox& list = *m_ui.m_pComboBoxNVR;
    // An ID that is not in the list gives index -1 as well, which leaves the combo empty.
    list.setCurrentIndex(serverID == -1 ? -1 : list.findData(serverID.AsUnsigned(), ItemRole::StorageServerId));
}

void CServerPart::ShowSchedule()
{
    // An empty schedule shows that the server's own is not known; a template here would pass for
    // it. The template is offered only where there is no such doubt, for instance for a camera
    // without a server.
    if (IsUnread())
        return m_schedule->Clear();
    const Schedule first = CScheduleDbMgr::Instance()->GetScheduleTemplate(ScheduleTemplateKind::Record, 0, false);
    m_schedule->Show(m_loaded.Recording ? RecordSegments::ReadWeek(*m_loaded.Recording) : first, false, m_maxSegments);
}

// A disk that is missing from the server's list stays the camera's until another is chosen.
void CServerPart::ShowDisks(int current)
{
    QComboBox& list = *m_ui.m_pComboBoxRelatedHD;
    list.clear();
    list.addItem(tr("not set"), NoDisk);
    for (const int disk : m_chosen.Disks)
        list.addItem(QString::number(qint64(disk) + 1), disk);
    // The index becomes -1 for a disk that is not listed, and GetChosenDisk then falls back to the
    // loaded number. With disks 0 and 1 listed and disk 5 loaded, the combo is empty, the chosen
    // disk is 5, and nothing counts as edited.
    list.setCurrentIndex(list.findData(current));
}

sentrel::ID CServerPart::GetListedID() const
{
    const QVariant id = m_ui.m_pComboBoxNVR->currentData(ItemRole::StorageServerId);
    return id.isValid() ? sentrel::ID(id.toUInt()) : sentrel::ID();
}

bool CServerPart::HasServer() const
{
    return GetStorageServer(m_chosen.ServerID) != nullptr;
}

bool CServerPart::IsServerChanged() const
{
    return GetExistingServerID(m_chosen.ServerID) != GetExistingServerID(m_loaded.ServerID);
}

// The operator has ticked the box and chosen no server. That is no mistake where he takes the camera off its server:
// the list can't be reached without the box.
bool CServerPart::IsServerMissing() const
{
    return Modexa::Controller().IsSupportStorageServer() && m_ui.m_pCheckBoxNVR->isChecked() && !HasServer()
        && !IsServerChanged();
}

bool CServerPart::IsUnread() const
{
    // A camera that has no channel on the server is not unread: there is nothing to read, and it
    // gets the first template.
    return HasServer() && !IsServerChanged() && !m_loaded.Recording && !m_loaded.LacksCamera();
}

bool CServerPart::HasDisks() const
{
    const sentrel::IStorageServer* server = GetStorageServer(m_chosen.ServerID);
    return server && server->GetDeviceType() == StorageServerType::DiskPerChannel;
}

int CServerPart::GetChosenDisk() const
{
    const QVariant disk = m_ui.m_pComboBoxRelatedHD->currentData();
    return disk.isValid() ? disk.toInt() : m_loaded.Disk.value_or(NoDisk);
}

// The camera has a channel, and its server has not given the disk, nor has the operator chosen one.
bool CServerPart::IsDiskUnread() const
{
    return HasDisks() && !IsServerChanged() && !m_loaded.Disk && !m_loaded.LacksCamera() && GetChosenDisk() == NoDisk;
}

// The settings that the plan is going to change.
std::optional<RecordCfgStruct> CServerPart::GetBaseRecording() const
{
    // The settings from the camera's own server come first even after another server is chosen, so
    // they move along with the camera. Only without them do those of the chosen server count, and
    // last those of a free channel there.
    if (m_loaded.Recording)
        return m_loaded.Recording;
    return m_chosen.Recording ? m_chosen.Recording : m_chosen.FreeRecording;
}

ServerPlan CServerPart::GetPlan() const
{
    // On another server the disk counts as known only once its channels have been read. Before
    // that, "not set" in the combo is no choice of the operator and must not be written.
    const bool isDiskKnown = IsServerChanged() ? m_chosen.Channels.has_value() : !IsDiskUnread();
    // The server and channel are the loaded ones even when another server is chosen. They tell
    // CStorageServerLink::IsReadFrom where the settings came from, not where they are going.
    return {.ServerID = m_loaded.ServerID,
        .ChannelNo = m_loaded.ChannelNo,
        .Recording = GetBaseRecording(),
        .Enabled = m_ui.m_pCheckBoxNVR->isChecked(),
        .Week = IsUnread() ? std::nullopt : std::optional(m_schedule->GetSchedule()),
        .MaxSegments = m_maxSegments,
        .NewTimes = m_newTimes,
        .Disk = isDiskKnown ? std::optional(GetChosenDisk()) : std::nullopt,
        .IsDiskEdited = isDiskKnown && GetChosenDisk() != m_loaded.Disk.value_or(NoDisk)};
}

bool CServerPart::IsModified() const
{
    if (!Modexa::Controller().IsSupportStorageServer())
        return false;
    // A changed server is a modification whatever the other widgets say. Without a server there
    // are no settings to compare, so only the ticked box without a choice counts.
    if (IsServerChanged() || !HasServer())
        return IsServerChanged() || IsServerMissing();
    const ServerPlan plan = GetPlan();
    // Without loaded settings there is no baseline, and only a ticked box asks for a save.
    if (!m_loaded.Recording)
        return plan.Enabled;
    // The plan is applied to a copy of the loaded settings, so ticking the box and unticking it
    // again leaves no modification. The disk is not part of these settings and is compared
    // separately.
    DeviceConfig::CEditedRecord edited = m_loaded.Recording;
    plan.ApplyTo(*edited);
    return edited.IsModified() || plan.IsDiskEdited;
}

bool CServerPart::IsChannelOutdated(const CameraSource& source) const
{
    const std::optional<CServerChannels>& channels = m_loaded.Channels;
    const std::optional<int> slot = channels ? channels->Find(source) : std::nullopt;
    return slot && Modexa::Controller().IsSupportStorageServer() && channels->IsOutdated(*slot, source);
}

// While the server has not told how it records the camera, the box is empty. That must not switch the recording off, so
// there is no plan. Where the operator has chosen no other server, the camera stays on the one that it has by now.
ServerChoice CServerPart::Collect(const sentrel::CCamera& camera) const
{
    ServerChoice choice;
    choice.ServerID = GetExistingServerID(IsServerChanged() ? m_chosen.ServerID : camera.GetStorageServerID());
    choice.IsMissing = IsServerMissing();
    // An outdated address or login counts as a modification, so that a save can correct it
    // although the operator has edited nothing.
    choice.IsModified = IsModified() || IsChannelOutdated(DescribeCamera(camera));
    choice.LacksCamera =
        Modexa::Controller().IsSupportStorageServer() && HasServer() && !choice.IsModified && m_loaded.LacksCamera();
    // This asks IsModified() and not choice.IsModified: an outdated channel alone, with its
    // recording unread, is saved without a plan.
    if (m_loaded.Recording || IsModified())
        choice.Plan = GetPlan();
    // Without a plan, an unread server has to be taken as one that may be recording.
    choice.MayRecord = Modexa::Controller().IsSupportStorageServer() && (HasServer() || choice.IsMissing)
        && (choice.Plan ? choice.Plan->Enabled : IsUnread());
    // A plan that lacks the week or the disk would carry that gap over to other cameras.
    choice.CanBeCopied = choice.Plan && !IsUnread() && !IsDiskUnread();
    return choice;
}

void CServerPart::UpdateEnabled()
{
    m_ui.m_pCheckBoxNVR->setEnabled(m_isAllowed);
    const bool isOn = m_isAllowed && m_ui.m_pCheckBoxNVR->isChecked();
    m_ui.m_pLabelUseNVR->setEnabled(isOn);
    m_ui.m_pComboBoxNVR->setEnabled(isOn);
    m_ui.m_pBtnNVRMgr->setEnabled(isOn
        && Modexa::Controller().CheckOtherOperRight(
            sentrel::Permission::StorageServerManagement, m_page, Modexa::Silent));

    const sentrel::IStorageServer* server = GetStorageServer(m_chosen.ServerID);
    const bool isReady = isOn && server && server->GetUserID() != -1 && !IsUnread();
    for (QWidget* part : QWidgetList{m_ui.m_pLabelNVRRecord, m_ui.m_pComboBoxNVRSchedule, m_ui.m_pBtnTemplateNVRRecord,
             m_ui.m_pLabelRelatedHD, m_ui.m_pComboBoxRelatedHD})
        part->setEnabled(isReady);
    // OnServerRecordAdvance takes the base settings with value(), which throws where there are
    // none, so the button needs them.
    m_ui.m_pBtnServerRecordAdvance->setEnabled(isReady && GetBaseRecording());
    // The disk widgets and the advanced button exclude each other: one or the other is visible,
    // according to the type of the server.
    m_ui.m_pLabelRelatedHD->setVisible(HasDisks());
    m_ui.m_pComboBoxRelatedHD->setVisible(HasDisks());
    m_ui.m_pBtnServerRecordAdvance->setVisible(!HasDisks());
}

void CServerPart::OnStorageServerChanged()
{
    // The signal also comes when the same entry is picked again; going on would drop what has been
    // read for that server and ask once more.
    if (GetListedID() == m_chosen.ServerID)
        return;
    // Must be taken before m_chosen changes, because IsUnread depends on it.
    const bool wasUnread = IsUnread();
    // Going back to the camera's own server restores its loaded records. Another server starts
    // with nothing but its ID, so ReadChosen will ask it.
    m_chosen = GetListedID() == m_loaded.ServerID ? m_loaded : ServerRecords{.ServerID = GetListedID()};
    // The week on the page is replaced only on the way into or out of the unread state. Otherwise
    // the operator's edits of it stay while he compares servers.
    if (IsUnread() != wasUnread) {
        m_newTimes.reset();
        ShowSchedule();
    }
    // Disk numbers belong to one server, so the loaded number means nothing on another.
    ShowDisks(IsServerChanged() ? NoDisk : m_loaded.Disk.value_or(NoDisk));
    UpdateEnabled();
    if (const sentrel::IStorageServer* server = GetStorageServer(m_chosen.ServerID);
        server && server->GetUserID() == -1)
        Modexa::Notices().ShowFailure(CRecordSchedule::tr("Failed to connect to the storage server."), m_page);
    ReadChosen();
}

void CServerPart::ReadChosen()
{
    const sentrel::IStorageServer* server = GetStorageServer(m_chosen.ServerID);
    const bool isRead = m_chosen.UserID != -1 && m_chosen.Channels;
    // A server whose channels could not be read is not asked again under the same login, but is
    // after a new one. If login 3 failed to give them, nothing happens while the server has 3, and
    // it is asked once it has 4.
    if (!server || isRead || server->GetUserID() == -1 || server->GetUserID() == m_chosen.UserID)
        return;
    const sentrel::ID serverID = server->GetID();
    CFailures failures;
    // The link and the source are copies, so the work doesn't touch the page's members. The lambda
    // is mutable because Load changes the link's stored channels.
    const auto load = [&, link = CStorageServerLink(serverID, server->GetUserID(), server->GetDeviceType()),
                          source = m_source]() mutable {
        const sentrel::CDeviceWork work;
        return link.Load(source, failures);
    };
    ServerRecords records = CWaitWatcher::RunAndWait(load, m_page, tr("Processing..."));
    if (serverID != m_chosen.ServerID)
        return; // it was deleted meanwhile, and the page shows another
    m_chosen = std::move(records);
    if (!failures.isEmpty())
        Modexa::Notices().ShowFailure(failures.join('\n'), m_page);
    if (!IsServerChanged()) { // the camera's own, which was away until now
        m_loaded = m_chosen;
        ShowSchedule();
        // The box is only ticked here and not unticked, so a tick that the operator has already
        // made stays.
        if (m_loaded.Recording && m_loaded.Recording->enabled)
            m_ui.m_pCheckBoxNVR->setChecked(true);
    }
    ShowDisks(IsServerChanged() ? NoDisk : m_loaded.Disk.value_or(NoDisk));
    UpdateEnabled();
}

void CServerPart::OnServerRecordAdvance()
{
    // The dialog runs its own event loop, in which the selected server can be deleted; the ID is
    // kept to notice that.
    const sentrel::ID serverID = m_chosen.ServerID;
    RecordCfgStruct record = GetBaseRecording().value();
    // The dialog starts from the unsaved edits of the page, including times taken from it before.
    GetPlan().ApplyTo(record);
    CAdvancedRecordCfg dialog(m_page, true);
    dialog.SetRecordParam(record);
    dialog.UpdateUi(false);
    if (dialog.exec() != QDialog::Accepted)
        return;
    if (m_chosen.ServerID != serverID || !HasServer()) {
        sentrel::Refuse(sentrel::ErrorNo::NoSuchStorageServer);
        return Modexa::ShowLastFailure({}, tr("The advanced settings were not taken."), m_page);
    }
    record = dialog.GetRecordParam();
    // Of the dialog's result only these three times are kept. They reach the server with the next
    // plan, not now.
    m_newTimes = {record.preRecord, record.postRecord, record.keepDays};
}

void CServerPart::OnBtnNVRMgrClick()
{
    CBaseDialog dialog(m_page, false);
    dialog.SetTitle(tr("Storage Server Management"));
    dialog.GetCloseBtn()->setVisible(true);
    auto* servers = new CNVRManage(dialog.GetSetUpUiWidget());
    servers->setContentsMargins(ServersMargins);
    servers->LoadDevices();
    dialog.SetContentWnd(servers);
    dialog.setFixedSize(800, 600);
    dialog.exec();
}

} // namespace Sentrel
