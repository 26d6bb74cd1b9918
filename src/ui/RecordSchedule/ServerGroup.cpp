/*
 * Runs the storage server part of the schedule page: the check box, the server list, the schedule,
 * the disk and the advanced times. Show stores what was loaded and fills the widgets from it; the
 * user's edits then stay in the widgets, m_chosenID and m_newTimes until GetPlan gathers them.
 * IsModified and Collect compare that plan with the loaded records to tell what a save has to do.
 * Much depends on whether the chosen server is still the loaded one and whether its record could
 * be read, so m_loaded and m_chosenID have to be set before the schedule is shown or the widgets
 * are enabled.
 */
#include "ui/RecordSchedule/ServerGroup.h"

#include "api/ItemRole.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/models/StorageServerManagerModel.h"
#include "platform/toolkit/WaitWatcher.h"
#include "ui/RecordSchedule/AdvancedRecordCfg.h"
#include "ui/RecordSchedule/RecordSegments.h"
#include "ui/ScheduleTemplates/ScheduleChoice.h"
#include "ui/Servers/NVRManage.h"
#include "ui/Trees/CombinationModelWithClearItem.h"
#include "ui_RecordSchedule.h"

#include <QToolButton>

using namespace SentrelGUIToolkit;

namespace Sentrel {

CServerGroup::CServerGroup(Ui::CRecordSchedule& ui, QWidget* page)
    : QObject(page)
    , m_ui(ui)
    , m_page(page)
    , m_schedule(new CScheduleChoice(
          ui.m_pComboBoxNVRSchedule, ui.m_pBtnTemplateNVRRecord, ScheduleTemplateKind::Record, page))
{
    auto* servers = new CCombinationModelWithClearItem(this);
    // The clearing row carries a default ID, so GetChosenID gives the same for it as for an empty
    // selection.
    servers->setData(servers->index(0, 0), sentrel::ID().AsUnsigned(), ItemRole::StorageServerId);
    servers->AddModel(Modexa::Controller().GetStorageServerMgrModel());
    // The model is set before rowsRemoved is connected below. Slots run in the order of
    // connection, so the combo has already moved its index when the lambda compares the IDs.
    ui.m_pComboBoxNVR->setModel(servers);
    ui.m_pComboBoxNVR->setCurrentIndex(-1);

    // activated comes from the user alone, so SelectServer can set the index without starting
    // OnStorageServerChanged.
    connect(ui.m_pComboBoxNVR, &QComboBox::activated, this, &CServerGroup::OnStorageServerChanged);
    // The combo would pass from a server that is deleted to its neighbour.
    connect(servers, &QAbstractItemModel::rowsRemoved, this, [this] {
        if (GetChosenID() != m_chosenID)
            Discard();
    });
    connect(servers, &QAbstractItemModel::dataChanged, this, &CServerGroup::UpdateEnabled);
    connect(ui.m_pCheckBoxNVR, &QCheckBox::toggled, this, &CServerGroup::UpdateEnabled);
    connect(ui.m_pBtnServerRecordAdvance, &QPushButton::clicked, this, &CServerGroup::OnServerRecordAdvance);
    connect(ui.m_pBtnNVRMgr, &QPushButton::clicked, this, &CServerGroup::OnBtnNVRMgrClick);
}

void CServerGroup::Clear()
{
    Show({}, {}, MaxSegmentsPerDay);
    // Has to follow Show, which puts the first template into the schedule when there is no server.
    m_schedule->Clear();
}

// The records and disks are taken by value, so Discard can pass the very members that are
// overwritten here.
void CServerGroup::Show(ServerRecords records, std::vector<int> disks, int maxSegments)
{
    m_loaded = std::move(records);
    m_loadedDisks = std::move(disks);
    m_maxSegments = maxSegments;
    m_newTimes.reset();
    SelectServer(m_loaded.ServerID);
    ShowDisks(m_loadedDisks, m_loaded.Disk.value_or(NoDisk));
    ShowSchedule();
    m_ui.m_pCheckBoxNVR->setChecked(m_loaded.Record && m_loaded.Record->enabled);
    // Called even after setChecked, because toggled is not emitted when the box keeps its state.
    UpdateEnabled();
}

void CServerGroup::Discard()
{
    // If the loaded server is gone too, its records are dropped and the group starts empty.
    if (GetStorageServer(m_loaded.ServerID))
        Show(m_loaded, m_loadedDisks, m_maxSegments);
    else
        Show({}, {}, m_maxSegments);
}

void CServerGroup::SetSaved(const ServerRecords& records)
{
    ServerRecords saved = records;
    // A save that reports no disk for the same server must not lose the one that was loaded.
    if (!saved.Disk && saved.ServerID == m_loaded.ServerID)
        saved.Disk = m_loaded.Disk;
    // The disks on show may be those of a newly chosen server; from here on they count as the
    // loaded ones.
    Show(std::move(saved), m_shownDisks, m_maxSegments);
}

void CServerGroup::SetAllowed(bool allowed)
{
    m_isAllowed = allowed;
    UpdateEnabled();
}

void CServerGroup::SelectServer(sentrel::ID serverID)
{
    m_chosenID = serverID;
    QComboBox& list = *m_ui.m_pComboBoxNVR;
    // A server that the list lacks gives index -1: the box looks empty while m_chosenID keeps the
    // ID.
    list.setCurrentIndex(serverID == -1 ? -1 : list.findData(serverID.AsUnsigned(), ItemRole::StorageServerId));
}

void CServerGroup::ShowSchedule()
{
    if (IsUnread())
        return m_schedule->Clear();
    const Schedule first = CScheduleDbMgr::Instance()->GetScheduleTemplate(ScheduleTemplateKind::Record, 0, false);
    // Without a record, as when no server is set or the server lacks the camera, the first
    // template is offered.
    m_schedule->Show(m_loaded.Record ? RecordSegments::ReadWeek(*m_loaded.Record) : first, false, m_maxSegments);
}

// A disk that is missing from the server's list stays the camera's until another is chosen.
void CServerGroup::ShowDisks(const std::vector<int>& disks, int current)
{
    m_shownDisks = disks;
    QComboBox& list = *m_ui.m_pComboBoxRelatedHD;
    list.clear();
    list.addItem(tr("not set"), NoDisk);
    for (const int disk : disks)
        list.addItem(QString::number(qint64(disk) + 1), disk);
    // A disk that is not listed gives index -1, and GetChosenDisk then falls back on the loaded
    // disk.
    list.setCurrentIndex(list.findData(current));
}

sentrel::ID CServerGroup::GetChosenID() const
{
    const QVariant id = m_ui.m_pComboBoxNVR->currentData(ItemRole::StorageServerId);
    return id.isValid() ? sentrel::ID(id.toUInt()) : sentrel::ID();
}

bool CServerGroup::IsServerChanged() const
{
    return GetExistingServerID(m_chosenID) != GetExistingServerID(m_loaded.ServerID);
}

// The chosen server may be recording the camera by a schedule that it has not given.
bool CServerGroup::IsUnread() const
{
    return GetStorageServer(m_chosenID) && !IsServerChanged() && !m_loaded.Record && !m_loaded.LacksCamera;
}

bool CServerGroup::HasDisks() const
{
    const sentrel::IStorageServer* server = GetStorageServer(m_chosenID);
    return server && server->GetDeviceType() == StorageServerType::DiskPerChannel;
}

int CServerGroup::GetChosenDisk() const
{
    const QVariant disk = m_ui.m_pComboBoxRelatedHD->currentData();
    return disk.isValid() ? disk.toInt() : m_loaded.Disk.value_or(NoDisk);
}

ServerPlan CServerGroup::GetPlan() const
{
    // The plan names a disk only if there is something to set. On the loaded server, with its
    // record read and disk 2 loaded, choosing 2 leaves it empty and choosing 3 gives 3.
    const bool isDiskSet = IsServerChanged() || !m_loaded.Record || GetChosenDisk() != m_loaded.Disk.value_or(NoDisk);
    // "not set" beside a disk that was never read is no choice of the user, so it must not take
    // the camera's disk away.
    const bool isDiskUnread = !IsServerChanged() && !m_loaded.Disk && GetChosenDisk() == NoDisk;
    return {.Record = m_loaded.Record,
        .Enabled = m_ui.m_pCheckBoxNVR->isChecked(),
        .Week = IsUnread() ? std::nullopt : std::optional(m_schedule->GetSchedule()),
        .MaxSegments = m_maxSegments,
        .NewTimes = m_newTimes,
        .Disk = isDiskSet && !isDiskUnread ? std::optional(GetChosenDisk()) : std::nullopt};
}

bool CServerGroup::IsModified() const
{
    if (!Modexa::Controller().IsSupportStorageServer())
        return false;
    // Another server, or none in place of the loaded one, is a change in itself. If there was none
    // and still is none, the other widgets do not matter.
    if (IsServerChanged() || !GetStorageServer(m_chosenID))
        return IsServerChanged();
    const ServerPlan plan = GetPlan();
    // With no record to compare with, only a ticked box counts as a change.
    if (!m_loaded.Record)
        return plan.Enabled;
    DeviceConfig::CEditedRecord edited = m_loaded.Record;
    plan.ApplyTo(*edited);
    // This tests whether a disk is present, not its value, so disk 0 counts too.
    return edited.IsModified() || plan.Disk;
}

bool CServerGroup::IsLoginOutdated(const CameraSource& source) const
{
    // A copy, so m_loaded keeps the channels as they were read. If there are none, or the camera
    // is not among them, the answer is false.
    std::optional<CServerChannels> channels = m_loaded.Channels;
    const std::optional<int> slot = channels ? channels->Find(source) : std::nullopt;
    return slot && Modexa::Controller().IsSupportStorageServer() && channels->CorrectLogin(*slot, source);
}

// An empty box beside a record that could not be read says nothing, and must not switch the recording off.
ServerChoice CServerGroup::Collect(const CameraSource& source) const
{
    ServerChoice choice{GetExistingServerID(m_chosenID), IsModified() || IsLoginOutdated(source), {}, {}};
    if (m_loaded.Record || IsModified())
        choice.Plan = GetPlan();
    if (choice.Plan && !IsUnread()) {
        choice.PlanOfCopies = choice.Plan;
        // GetPlan leaves out a disk that equals the loaded one; here it is named even then,
        // provided that the loaded one is known.
        if (m_loaded.Disk)
            choice.PlanOfCopies->Disk = GetChosenDisk();
    }
    return choice;
}

void CServerGroup::UpdateEnabled()
{
    m_ui.m_pCheckBoxNVR->setEnabled(m_isAllowed);
    const bool isOn = m_isAllowed && m_ui.m_pCheckBoxNVR->isChecked();
    m_ui.m_pLabelUseNVR->setEnabled(isOn);
    m_ui.m_pComboBoxNVR->setEnabled(isOn);
    m_ui.m_pBtnNVRMgr->setEnabled(isOn
        && Modexa::Controller().CheckOtherOperRight(
            sentrel::Permission::StorageServerManagement, m_page, Modexa::Silent));

    const sentrel::IStorageServer* server = GetStorageServer(m_chosenID);
    // These need more than the ticked box: a server with a user ID other than -1, whose schedule
    // for the camera is not unread.
    for (QWidget* part : QWidgetList{m_ui.m_pLabelNVRRecord, m_ui.m_pComboBoxNVRSchedule, m_ui.m_pBtnTemplateNVRRecord,
             m_ui.m_pBtnServerRecordAdvance, m_ui.m_pLabelRelatedHD, m_ui.m_pComboBoxRelatedHD})
        part->setEnabled(isOn && server && server->GetUserID() != -1 && !IsUnread());
    // The disk list and the button for advanced times take turns: a server with a disk per channel
    // shows the first, others the second.
    m_ui.m_pLabelRelatedHD->setVisible(HasDisks());
    m_ui.m_pComboBoxRelatedHD->setVisible(HasDisks());
    m_ui.m_pBtnServerRecordAdvance->setVisible(!HasDisks());
}

void CServerGroup::OnStorageServerChanged()
{
    // activated also comes when the same entry is picked again; edits and the disk list then stay.
    if (GetChosenID() == m_chosenID)
        return;
    // Taken before m_chosenID changes, because IsUnread depends on it.
    const bool wasUnread = IsUnread();
    m_chosenID = GetChosenID();
    // The schedule is filled anew only when it turns from unread to readable or back. Between two
    // readable servers the week the user has edited stays, and so do the new times.
    if (IsUnread() != wasUnread) {
        m_newTimes.reset();
        ShowSchedule();
    }
    UpdateEnabled();
    if (!IsServerChanged())
        return ShowDisks(m_loadedDisks, m_loaded.Disk.value_or(NoDisk));
    std::vector<int> disks;
    if (HasDisks()) {
        // HasDisks has just found this server, so the pointer is not null. The task gets the user
        // ID by value and does not touch the group.
        const int userID = GetStorageServer(m_chosenID)->GetUserID();
        disks = CWaitWatcher::RunAndWait(
            [userID] { return CStorageServerLink::ReadDisks(userID); }, m_page, tr("Processing..."));
    }
    ShowDisks(disks, NoDisk);
}

void CServerGroup::OnServerRecordAdvance()
{
    RecordCfgStruct record{};
    // The dialog starts from the plan as it stands, with times accepted earlier but not yet saved.
    GetPlan().ApplyTo(record);
    CAdvancedRecordCfg dialog(m_page, true);
    dialog.SetRecordParam(record);
    dialog.UpdateUi(false);
    if (dialog.exec() != QDialog::Accepted)
        return;
    record = dialog.GetRecordParam();
    // Of the dialog's record only these three values are kept. They reach the server through
    // GetPlan with the next save; cancelling leaves the earlier ones.
    m_newTimes = {record.preRecord, record.postRecord, record.keepDays};
}

void CServerGroup::OnBtnNVRMgrClick()
{
    CBaseDialog dialog(m_page, false);
    dialog.SetTitle(tr("Storage Server Management"));
    dialog.GetCloseBtn()->setVisible(true);
    auto* servers = new CNVRManage(dialog.GetSetUpUiWidget());
    servers->LoadDevices();
    dialog.SetContentWnd(servers);
    dialog.setFixedSize(800, 600);
    // Nothing is read back afterwards: the combo follows its model, and the rowsRemoved and
    // dataChanged connections update the group.
    dialog.exec();
}

} // namespace Sentrel
