/*
 * Shows one camera's recording settings, read from its device and its storage server, and sends
 * edits and copies back. A new selection, a page that appears, changed servers and a returning
 * device lead through FollowTreeSoon to OnTreeIndexChanged, which offers to save, clears the page
 * and loads the camera. Saving collects both parts into a CScheduleSave, runs it and hands the
 * outcome to FinishSave. Load sets m_cameraID only after its read has ended, so code that runs
 * between ClearUi and that point finds no camera. m_isWorking holds back a change of camera while
 * a question or a save is open.
 */
#include "ui/RecordSchedule/RecordSchedule.h"

#include "api/ItemRole.h"
#include "platform/common/DeviceWork.h"
#include "platform/common/Refuse.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/ErrorText.h"
#include "platform/rivet/Log.h"
#include "platform/toolkit/Icons.h"
#include "platform/toolkit/NoticeStack.h"
#include "platform/toolkit/Singleton.h"
#include "platform/toolkit/SortFilterModel.h"
#include "platform/toolkit/WaitWatcher.h"
#include "platform/toolkit/WarningDlg.h"
#include "ui/RecordSchedule/EncoderPart.h"
#include "ui/RecordSchedule/ServerPart.h"
#include "ui/ScheduleTemplates/ScheduleChoice.h"
#include "ui/Trees/CheckedModels.h"
#include "ui/Trees/CopytoDlg.h"
#include "ui_RecordSchedule.h"

#include <QApplication>
#include <QScopedValueRollback>
#include <QShowEvent>
#include <QTimer>

using namespace SentrelGUIToolkit;

namespace Sentrel {

namespace {

constexpr auto Logger = "[RecordSchedule]";
constexpr int DialogPollMs = 200;

auto FindCamera(sentrel::ID cameraID)
{
    return CEncodeGroupMgrModel::FindCamera(cameraID);
}

bool CheckRight(QWidget* page, Modexa::ShowNoPrivilegeWay way)
{
    return Modexa::Controller().CheckOtherOperRight(sentrel::Permission::SetRecordSchedule, page, way);
}

CSortFilterModel* Filter(QAbstractItemModel* source, int role, const QString& pattern)
{
    // The source owns the filter, so a chain of filters goes together with the model at its root,
    // also where that is a local variable, as in OnCopyto.
    auto* filter = new CSortFilterModel(source);
    filter->setFilterRole(role);
    // The anchors and the group make the pattern match whole values: a pattern of 1|2 does not
    // take 12, and one for camera 7 does not catch camera 17.
    filter->setFilterRegularExpression(QString("^(%1)$").arg(pattern));
    filter->setSourceModel(source);
    return filter;
}

// The picture that combines a device's channels is not recorded.
CSortFilterModel* OnlyRecordable(QAbstractItemModel* cameras)
{
    namespace Kind = sentrel::ChannelKind;
    return Filter(cameras, ItemRole::ChannelType, QString("%1|%2").arg(Kind::Analog).arg(Kind::Ip));
}

// Puts the camera's name before each failure, one per line. Without failures the text is empty,
// which Load keeps in m_trouble as the sign that all went well.
QString NameFailures(const sentrel::CameraStruct& camera, const QStringList& failures)
{
    QStringList lines;
    for (const QString& failure : failures)
        lines << QString::fromStdString(camera.CameraName) + ": " + failure;
    return lines.join('\n');
}

// A peer has deleted the camera. What the operator has entered for it is lost, and he is told so.
QString NameDeleted(const std::string& camera)
{
    sentrel::Refuse(sentrel::ErrorNo::Deleted);
    return QString::fromStdString(camera) + ": " + Modexa::Controller().GetErrorInfo();
}

// The boxes and lists, and the hours that some lists only name.
std::pair<QStringList, QList<Schedule>> GetShown(const QWidget& page)
{
    // The values carry no names, so two results compare by position: both must come from the same
    // page with the same widgets. A change in the records that no box, list or schedule shows goes
    // unnoticed.
    QStringList texts;
    for (const auto* box : page.findChildren<QCheckBox*>())
        texts << QString::number(box->isChecked());
    for (const auto* list : page.findChildren<QComboBox*>())
        texts << list->currentText();
    QList<Schedule> schedules;
    for (const auto* choice : page.findChildren<CScheduleChoice*>())
        schedules << choice->GetSchedule();
    return {texts, schedules};
}

// What one read brings back from device and storage server. Both add to the same failures.
struct Loaded {
    EncoderRecords Encoder;
    ServerRecords Server;
    CFailures Failures;
};

// Runs after the device has been read. Without a server object or a login it adds a failure and
// leaves the ServerID that Load has set, so the page still gets to know the camera's server.
void LoadServer(Loaded& loaded, const CameraSource& source, int userID)
{
    const sentrel::IStorageServer* server = GetStorageServer(loaded.Server.ServerID);
    if (!server || userID == -1) {
        loaded.Failures << CRecordSchedule::tr("Failed to connect to the storage server.");
        return;
    }
    loaded.Server = CStorageServerLink(server->GetID(), userID, server->GetDeviceType()).Load(source, loaded.Failures);
}

} // namespace

CRecordSchedule::CRecordSchedule(QWidget* parent)
    : CBaseFrame(GetIdentity(), parent)
    , m_ui(std::make_unique<Ui::CRecordSchedule>())
{
    m_ui->setupUi(this);
    m_ui->m_pBtnCopyto->setIcon(GetIcon(":/Sentrel/Icon/Images/Public/Icon/Copy.png"));
    m_encoder = new CEncoderPart(*m_ui, this);
    m_server = new CServerPart(*m_ui, this);

    QAbstractItemModel* cameras = OnlyRecordable(new CEncodeGroupMgrModel(this));
    m_ui->m_pTreeViewWidget->SetTitle(tr("Camera Group"));
    m_ui->m_pTreeViewWidget->SetModel(cameras);
    connect(
        m_ui->m_pTreeViewWidget, &CTreeViewWidget::SignalCurrentIndexChanged, this, &CRecordSchedule::FollowTreeSoon);
    connect(m_ui->m_pTreeViewWidget, &CTreeViewWidget::SignalCurrentChosenAgain, this, &CRecordSchedule::ReadAgain);
    connect(cameras, &QAbstractItemModel::dataChanged, this, &CRecordSchedule::FollowDevice);
    connect(m_server, &CServerPart::SignalServersChanged, this, &CRecordSchedule::FollowTreeSoon);
    connect(m_ui->m_pBtnSave, &QPushButton::clicked, this, &CRecordSchedule::OnBtnSaveClicked);
    connect(m_ui->m_pBtnCopyto, &QPushButton::clicked, this, &CRecordSchedule::OnCopyto);
    connect(&Modexa::Controller(), &CPublicClientController::SignalSupportDeviceTypeUpdated, this,
        &CRecordSchedule::OnSupportDeviceTypeUpdated);
    // Empties both parts, so they must have been created by now.
    ClearUi();
}

// Both parts go before the form that they use.
CRecordSchedule::~CRecordSchedule()
{
    m_ui->m_pTreeViewWidget->SetModel(nullptr);
    // As children of the page, the parts would otherwise last until the base class deletes its
    // children, and by then m_ui is gone.
    delete m_server;
    delete m_encoder;
}

PageIdentity CRecordSchedule::GetIdentity()
{
    return {"RecordSchedule", tr("Record Schedule"), tr("Configure the recording schedule and related parameters."),
        "RecordSchedule.png", "RecordSchedule.png", "RecordSchedule.png"};
}

void CRecordSchedule::OnUserLogin()
{
    UpdateControlsEnabled();
}

bool CRecordSchedule::IsBusy()
{
    OfferSave();
    return false;
}

// Unlike HasEdits, this is false once the camera has been deleted, since its edits can no longer
// be saved.
bool CRecordSchedule::IsModified() const
{
    return FindCamera(m_cameraID) && HasEdits();
}

// Chosen copy targets count as an edit, because they wait for the next save. A deleted camera
// makes no difference here, so that OfferSave can still tell what is lost.
bool CRecordSchedule::HasEdits() const
{
    return m_encoder->IsLoaded()
        && (!m_copyTargets.empty() || m_encoder->Collect().IsModified() || m_server->IsModified());
}

void CRecordSchedule::showEvent(QShowEvent* event)
{
    CBaseFrame::showEvent(event);
    // Spontaneous events come from the window system, as when a minimised window is restored. They
    // don't cause a read.
    if (!event->spontaneous())
        ReadAgain();
}

// Without the mark, OnTreeIndexChanged would take the unchanged selection for a camera that needs
// no new read.
void CRecordSchedule::ReadAgain()
{
    m_isOutdated = true;
    FollowTreeSoon();
}

// Its device may have come back.
void CRecordSchedule::FollowDevice()
{
    // Only a camera whose last read had trouble is a candidate. Without this test, and the one for
    // a new login below, changes of the model's data would keep reading the camera. If it was read
    // with login -1 and the device now has 5, it is read again; if it was read with 5 already, it
    // is not.
    const auto camera = m_trouble.isEmpty() ? nullptr : FindCamera(m_cameraID);
    if (camera && camera->GetUserID() != -1 && camera->GetUserID() != m_encoder->GetUserID())
        ReadAgain();
}

// The selection also moves when rows go. No dialog may run within the model's signal.
void CRecordSchedule::FollowTreeSoon()
{
    // Runs once control is back in the event loop, and not at all if the page is gone by then.
    // Several calls may queue up: the first loads the camera, and the others find it already
    // shown.
    QTimer::singleShot(0, this, &CRecordSchedule::OnTreeIndexChanged);
}

void CRecordSchedule::OnTreeIndexChanged()
{
    // Nothing is lost here, as showEvent starts a read when the page appears.
    if (!isVisible())
        return;
    // The page's own window must not count as a dialog: if the page stands in a modal window, it
    // would otherwise wait for as long as it is open.
    if (const QWidget* dialog = QApplication::activeModalWidget(); m_isWorking || (dialog && dialog != window()))
        return QTimer::singleShot(
            DialogPollMs, this, &CRecordSchedule::OnTreeIndexChanged); // it may edit what is shown
    // The selection is taken as it is now, not as it was when the signal came. Without a valid
    // index the ID stays at its default, and the page is cleared.
    const QVariant current = m_ui->m_pTreeViewWidget->GetCurrentIndex().data(ItemRole::CameraId);
    const sentrel::ID cameraID = current.isValid() ? sentrel::ID(current.toUInt()) : sentrel::ID();
    // The same camera is read again only if it is marked as outdated and has no edits. With edits
    // the mark stays, and FinishSave comes back to it.
    if (cameraID == m_cameraID && (!m_isOutdated || IsModified()))
        return m_server->ReadChosen();
    // This must precede ClearUi, which drops the camera's ID, its edits and its copy targets.
    OfferSave();
    // Taken before ClearUi replaces the records that hold the facts. They go into the next
    // camera's read.
    const DeviceFacts lastDevice = m_encoder->GetDeviceFacts();
    ClearUi();
    // Looked up only after the question, during which the camera may have been deleted.
    if (const auto camera = FindCamera(cameraID)) {
        // The answer is not needed: without the right the camera is still shown, and
        // UpdateControlsEnabled keeps its controls disabled.
        CheckRight(this, Modexa::ShowNotice);
        Load(*camera, lastDevice);
    }
}

void CRecordSchedule::ClearUi()
{
    m_cameraID = {};
    // Takes back the notice of the camera that goes, and empties m_trouble in the same step, so
    // that FollowDevice has nothing to follow until the next read reports trouble.
    CUiSingleton<CNoticeStack>::Instance()->Withdraw(std::exchange(m_trouble, {}));
    m_isOutdated = false;
    m_copyTargets.clear();
    m_encoder->Show({});
    m_server->Clear();
    UpdateControlsEnabled();
}

void CRecordSchedule::Load(const sentrel::CCamera& camera, const DeviceFacts& lastDevice)
{
    const CameraSource source = DescribeCamera(camera);
    const sentrel::ID serverID = GetExistingServerID(camera.GetStorageServerID());
    // Both logins are started before either is waited for, so that a slow device doesn't delay the
    // start of the server's login. The server's stays null if the camera has none or the client
    // doesn't support storage servers.
    const PendingLogin deviceLogin = StartLogin(camera.GetDeviceID(), camera.GetDeviceCategory());
    const bool hasServer = serverID != -1 && Modexa::Controller().IsSupportStorageServer();
    const PendingLogin serverLogin = hasServer ? StartLogin(serverID, sentrel::Device::StorageServer) : nullptr;
    const auto load = [&] {
        const sentrel::CDeviceWork work(sentrel::CDeviceWork::Look);
        Loaded loaded;
        loaded.Server.ServerID = serverID;
        // Calling deviceLogin gives the user ID, or -1 without a login. The device comes before
        // the server, whose login is only collected afterwards.
        loaded.Encoder = EncoderRecords::Load(deviceLogin(), source.Camera.ChannelNo, lastDevice, loaded.Failures);
        if (serverLogin)
            LoadServer(loaded, source, serverLogin());
        return loaded;
    };
    Loaded loaded = CWaitWatcher::RunAndWait(load, this, tr("Processing..."));

    m_cameraID = source.Camera.CameraID;
    m_cameraName = source.Camera.CameraName;
    // The server part must come first: it takes the segment limit from the encoder records, which
    // are moved away in the next step.
    m_server->Show(source, std::move(loaded.Server), loaded.Encoder.Device.MaxSegments);
    m_encoder->Show(std::move(loaded.Encoder));
    UpdateControlsEnabled();
    const bool isLoaded = m_encoder->IsLoaded();
    // If the device could not be read, a single sentence about that replaces the separate
    // failures.
    m_trouble = NameFailures(
        source.Camera, isLoaded ? loaded.Failures : QStringList(Modexa::GetUnreachedText(source.Camera.DeviceID)));
    if (!isLoaded)
        Modexa::Notices().ShowInfoAtRightBottomANDAddEvent(m_trouble, this);
    else if (!m_trouble.isEmpty())
        Modexa::Notices().ShowFailure(m_trouble, this);
    // UserID is the login from before the read. If the device came back during the read,
    // FollowDevice ignored its signal, as m_cameraID and m_trouble were still empty. This call
    // makes up for that.
    if (source.Camera.UserID == -1)
        FollowDevice(); // while the page still waited for the storage server
}

void CRecordSchedule::UpdateControlsEnabled()
{
    const bool isAllowed = m_encoder->IsLoaded() && CheckRight(this, Modexa::Silent);
    for (QWidget* part : QWidgetList{m_ui->m_pBtnSave, m_ui->m_pBtnCopyto, m_ui->m_pFrameConfig})
        part->setEnabled(isAllowed);
    m_encoder->SetAllowed(isAllowed);
    m_server->SetAllowed(isAllowed);
    m_ui->m_pWidgetServerRecord->setVisible(Modexa::Controller().IsSupportStorageServer());
}

// While storage servers were switched off, the camera's was not asked.
void CRecordSchedule::OnSupportDeviceTypeUpdated()
{
    // The widget still tells whether servers were supported before, so UpdateControlsEnabled must
    // not run ahead of this test. Unlike a negated isVisible, isHidden doesn't become true just
    // because the page is off the screen. With unsaved edits the camera is not read again.
    if (m_ui->m_pWidgetServerRecord->isHidden() && Modexa::Controller().IsSupportStorageServer() && !IsModified()) {
        ClearUi();
        FollowTreeSoon();
    }
    UpdateControlsEnabled();
}

void CRecordSchedule::OfferSave()
{
    if (!HasEdits())
        return;
    // Keeps a timer that fires while the question is open from loading another camera under it.
    const QScopedValueRollback working(m_isWorking, true);
    const QString question = tr("Record schedule config parameters have been modified, do you want to save?");
    // OnBtnSaveClicked comes back here if the camera goes while the question is open. The second
    // pass then ends in this branch, so the two can't call each other endlessly.
    if (!FindCamera(m_cameraID))
        TellFailures({NameDeleted(m_cameraName)});
    else if (CWarningDlg::CheckMessageInfo(tr("Information"), question, this, CWarningDlg::OpensOnYes) == 1)
        return OnBtnSaveClicked();
    m_copyTargets.clear();
    m_encoder->Discard();
    m_server->Discard();
}

void CRecordSchedule::TellFailures(const QStringList& failures)
{
    Modexa::Notices().ShowInfoAtRightBottomANDAddEvent(
        tr("Save failed! Failed camera list:") + '\n' + failures.join('\n'), this);
}

void CRecordSchedule::OnBtnSaveClicked()
{
    const auto camera = FindCamera(m_cameraID);
    if (!camera)
        return OfferSave(); // that tells of the deleted camera
    // Called from OfferSave, the flag is already true, and the rollback restores true, not false.
    // The outer question thus stays protected until it ends itself.
    const QScopedValueRollback working(m_isWorking, true);
    if (!CheckRight(this, Modexa::ShowNotice))
        return;
    const ServerChoice choice = m_server->Collect(*camera);
    // LacksCamera goes on to a save even without edits, since only the save reports that the
    // server has no channel for the camera.
    if (!IsModified() && !choice.IsModified && !choice.LacksCamera)
        return ReadInsteadOfSave(*camera);
    CScheduleSave save(*camera, m_encoder->Collect(), choice);
    // The flags may be left from an earlier copy, but they take effect only on cameras that are
    // added as targets. Server support is asked again, as it may have ended since the copy dialog.
    save.SetCopyItems(
        {m_copyItems[0], m_copyItems[1], m_copyItems[2] && Modexa::Controller().IsSupportStorageServer()});
    QStringList failures;
    // The exchange uses up the targets, so a later save doesn't copy to them once more, even if
    // this one fails. Targets deleted since the dialog are named instead of being sent.
    for (const auto& target : std::exchange(m_copyTargets, {})) {
        if (FindCamera(target->GetID()))
            save.AddTarget(*target);
        else
            failures << NameDeleted(target->GetName());
    }
    CWaitWatcher::RunAndWait([&save] { save.Run(); }, this, tr("Processing..."));
    FinishSave(save, std::move(failures));
}

// There is nothing to send. But whoever saves wants to be sure of what he sees, and others may have changed it.
void CRecordSchedule::ReadInsteadOfSave(const sentrel::CCamera& camera)
{
    // Taken before ClearUi empties the widgets. The comparison after the read decides between the
    // notice of changed settings and that of success.
    const auto before = GetShown(*this);
    const DeviceFacts lastDevice = m_encoder->GetDeviceFacts();
    ClearUi();
    Load(camera, lastDevice);
    m_ui->m_pBtnSave->setFocus(); // it was disabled meanwhile
    if (!m_trouble.isEmpty())
        return; // it is told
    if (GetShown(*this) != before)
        return Modexa::Notices().ShowInformationAtScreenRightBottom(
            tr("Nothing was saved. The page now shows the present settings."), this);
    RIVET_LOG(Info, Logger, "No Change, Save successful.");
    Modexa::Notices().ShowSuccess(tr("Save successful."), this);
}

void CRecordSchedule::FinishSave(const CScheduleSave& save, QStringList failures)
{
    // The shown camera is the first in the list, since CScheduleSave adds it before the targets. A
    // camera counts as saved only if it has no failure at all.
    for (const SavedCamera& saved : save.GetCameras()) {
        if (saved.Failures.isEmpty())
            Modexa::Controller().WriteRecordConfigLog(saved.Source.Camera);
        else
            failures << NameFailures(saved.Source.Camera, saved.Failures);
    }

    const SavedCamera& shown = save.GetCameras().front();
    m_encoder->SetSaved(save.GetEncoderRecords());
    // If the server step was skipped or failed, the server part keeps what the operator has
    // chosen.
    if (shown.IsPlaced)
        m_server->SetSaved(shown.Server);
    if (shown.Failures.isEmpty())
        RIVET_LOG(Info, Logger, "memcpy after Save successful.");
    // Other pages may show a camera that has just been written. Those with unsaved edits keep them
    // and stay marked as outdated.
    for (QWidget* widget : QApplication::allWidgets()) { // the guide has such a page, too
        if (auto* page = qobject_cast<CRecordSchedule*>(widget); page && page != this)
            page->ReadAgain();
    }
    if (m_isOutdated)
        FollowTreeSoon(); // until now, unsaved edits have kept the page from reading the camera again

    if (!failures.isEmpty())
        TellFailures(failures);
    else if (save.NeedsRestart())
        Modexa::Notices().ShowSuccess(
            tr("Save successful.Please restart the Storage Server to activate the new settings."), this);
    else
        Modexa::Notices().ShowSuccess(tr("Save successful."), this);
}

void CRecordSchedule::OnCopyto()
{
    const auto camera = FindCamera(m_cameraID);
    if (!camera)
        return;
    // Declared before the dialog, so that the model and the filters it owns outlive the dialog
    // that shows them.
    CCheckedEncodeGroupModel cameras;
    CSortFilterModel* others =
        Filter(OnlyRecordable(&cameras), ItemRole::CameraId, QString::number(m_cameraID.AsUnsigned()));
    others->SetFilterMode(1);
    QStringList items{tr("Encoder Record Schedule"), tr("Snapshot Schedule")};
    if (Modexa::Controller().IsSupportStorageServer())
        items << tr("Storage Server Record Schedule");

    CCopytoDlg dialog(QString::fromStdString(camera->GetName()), this);
    dialog.SetCopyItemNames(items);
    dialog.SetModel(others);
    // Accepting sends nothing: the choice waits for the next save. A cancelled or refused dialog
    // leaves an earlier choice in force.
    if (dialog.exec() != QDialog::Accepted || !HasToCopy(dialog.GetCopyItems()))
        return;
    m_copyItems = dialog.GetCopyItems();
    m_copyTargets = cameras.GetCheckedCameras();
}

// Refuses to copy what this camera doesn't have: the others would lose theirs.
bool CRecordSchedule::HasToCopy(const std::array<bool, 3>& items)
{
    // The indices follow the order of the names in OnCopyto: 0 is the device's recording, 1 its
    // snapshots, 2 the storage server. All gaps are gathered first, so that one notice names them
    // together.
    QStringList missing;
    if (items[1] && !m_encoder->HasSnapshots())
        missing << tr("This camera has no snapshot schedule that could be copied.");
    if (items[2] && !m_server->HasServer())
        missing << tr("This camera has no storage server whose schedule could be copied.");
    if (!missing.isEmpty())
        Modexa::Notices().ShowFailure(missing.join('\n'), this);
    return missing.isEmpty();
}

} // namespace Sentrel
