/*
 * Lets the operator tick encoders and decoders for a voice broadcast and follows how each device
 * answers. OK turns the ticks into joins and removals on the shared CBroadcastMgr. The answers of
 * the broadcast control arrive through UpdateBroadcastState, are queued to the dialog's own thread
 * and update the member there. A timer walks the same members to retry failed ones, notice lost
 * links and remove devices for which the right is gone.
 */
#include "ui/AlarmTools/BroadcastDlg.h"

#include "api/ErrorCode.h"
#include "platform/common/Refuse.h"
#include "platform/modexa/Client.h"
#include "ui/AlarmTools/BroadcastMgr.h"
#include "ui/AlarmTools/DeviceRows.h"
#include "ui/Base/Users.h"
#include "ui/SharedLists/DeviceManager.h"
#include "ui_BroadcastDlg.h"

#include <QShowEvent>
#include <QToolButton>

using Modexa::Controller;
using Modexa::Notices;
using sentrel::BroadcastStateParam;
using sentrel::IAbstractDevice;

static constexpr std::chrono::seconds RetryInterval(10);

static CBroadcastMgr& Members()
{
    return *CBroadcastMgr::Instance();
}

// With nobody signed in this is a default ID, so after a sign-out it no longer equals the
// m_speaker of the account that pressed OK, and OnProcess ends the broadcast.
static sentrel::ID GetSignedInID()
{
    const sentrel::CUser* user = Sentrel::SignedInUser();
    return user ? sentrel::ID(user->GetID()) : sentrel::ID();
}

CBroadcastDlg::CBroadcastDlg(QWidget* parent)
    : CBaseDialog(parent, true)
    , m_ui(std::make_unique<Ui::CBroadcastDlg>())
{
    m_ui->setupUi(GetSetUpUiWidget());
    setFixedSize(500, 400);
    SetTitle(tr("Broadcast"));
    GetCloseBtn()->show();
    SetConfirmBtnText(tr("Ok"));
    SetCancelBtnText(tr("Cancel"));
    SetConfirmBtnBehavior(false);
    connect(this, &CBaseDialog::SignalClickedOKBtn, this, &CBroadcastDlg::OnClickOk);

    // Headers, views and connections are set up once here. Fill later replaces only the rows.
    for (const auto& [model, view] : {std::pair(&m_encoders, m_ui->pEncodeView), {&m_decoders, m_ui->pDecodeView}}) {
        DeviceRows::SetHeaders(*model, {tr("All")});
        view->setModel(model);
        connect(model, &QStandardItemModel::itemChanged, this, &CBroadcastDlg::OnTickChanged);
    }
    for (const auto removed : {&CDeviceManager::SignalRemoveEncode, &CDeviceManager::SignalRemoveDecode})
        connect(CDeviceManager::Instance(), removed, this, [](auto* device) { Members().RemoveDevice(device); });

    m_retryTimer.callOnTimeout(this, &CBroadcastDlg::OnProcess);
    m_retryTimer.start(RetryInterval);
    connect(qApp, &QCoreApplication::aboutToQuit, &m_retryTimer, &QTimer::stop);
    Rivet::The<sentrel::CBroadcastCtrl>().AddObserver(this);
}

CBroadcastDlg::~CBroadcastDlg()
{
    Rivet::The<sentrel::CBroadcastCtrl>().RemoveObserver(this);
}

// The operator may have said no to the exit question; then his broadcast goes on.
void CBroadcastDlg::OnCloseApp()
{
    if (!parentWidget() || !parentWidget()->isVisible())
        m_retryTimer.stop();
}

void CBroadcastDlg::showEvent(QShowEvent* event)
{
    if (!event->spontaneous()) { // the ticks outlast a minimised window
        std::vector<IAbstractDevice*> devices;
        CDeviceManager::Instance()->GetEncodeDevices(devices);
        Fill(m_encoders, devices);
        CDeviceManager::Instance()->GetDecodeDevices(devices);
        Fill(m_decoders, devices);
        QTabWidget& tabs = *m_ui->tabWidget;
        tabs.setTabVisible(tabs.indexOf(m_ui->pEncodeFrame), Controller().IsSupportEncodeDevice());
        tabs.setTabVisible(tabs.indexOf(m_ui->pDecodeFrame), Controller().IsSupportDecodeDevice());
    }
    CBaseDialog::showEvent(event);
}

void CBroadcastDlg::Fill(QStandardItemModel& model, const std::vector<IAbstractDevice*>& devices)
{
    // Removes the rows but keeps the header items, which clear() would drop as well. A member for
    // which the right is gone is shown without a tick, so the next OK takes it out of the
    // broadcast.
    model.setRowCount(0);
    for (const IAbstractDevice* device : devices)
        model.appendRow(DeviceRows::MakeItem(*device, Members().HasDevice(*device) && MayBroadcastTo(*device)));
}

bool CBroadcastDlg::MayBroadcastTo(const IAbstractDevice& device, bool tell)
{
    return DeviceRows::CheckRight(
        sentrel::Permission::Broadcast, device, this, tell ? Modexa::ShowNotice : Modexa::Silent);
}

void CBroadcastDlg::OnTickChanged(QStandardItem* item)
{
    const IAbstractDevice* device = DeviceRows::FindDevice(*item);
    // Unticking raises itemChanged again. That second call sees an unchecked item and ends here,
    // so the operator gets one notice.
    if (device && item->checkState() == Qt::Checked && !MayBroadcastTo(*device, true))
        item->setCheckState(Qt::Unchecked);
}

void CBroadcastDlg::OnClickOk()
{
    std::vector<const IAbstractDevice*> ticked;
    std::vector<const IAbstractDevice*> others;
    for (const QStandardItemModel* model : {&m_encoders, &m_decoders}) {
        for (int row = 0; row < model->rowCount(); ++row) {
            const QStandardItem& item = *model->item(row);
            const bool isTicked = item.checkState() == Qt::Checked;
            // A ticked device whose right was lost since the tick goes to the others and is
            // removed with them. Only a ticked row is worth a message when its device is deleted.
            if (const IAbstractDevice* device = DeviceRows::FindDevice(item)) {
                (isTicked && MayBroadcastTo(*device, true) ? ticked : others).push_back(device);
            } else if (isTicked) {
                sentrel::Refuse(sentrel::ErrorNo::Deleted);
                Modexa::ShowLastFailure(item.text(), tr("Broadcast failed."), parentWidget());
            }
        }
    }
    // Ties the broadcast to this account. OnProcess compares it with whoever is signed in at each
    // tick of the timer.
    m_speaker = GetSignedInID();
    TellLostLinks(); // a link that is gone cannot be closed, and its device would stay a member
    // This empties the member list, so the DelDevice calls that follow find nothing to do. With at
    // least one tick, the loop removes just the devices that were not chosen.
    if (ticked.empty())
        Members().StopAll();
    for (const IAbstractDevice* device : others)
        Members().DelDevice(*device);
    for (const IAbstractDevice* device : ticked) {
        // The membership test comes first, so a device that is linked or still being asked is not
        // joined twice. One that has failed is left to the timer. A Join that fails at once keeps
        // its device as a member, so the timer tries that one again too.
        if (Members().HasDevice(*device) || Members().Join(*device))
            continue;
        const QString reason = Controller().GetErrorInfo();
        Notices().ShowEventInformation(DeviceRows::About(*device, tr("Broadcast failed.") + u' ' + reason));
    }
    accept();
}

void CBroadcastDlg::OnProcess()
{
    if (m_speaker != GetSignedInID()) // a retry must not switch on the microphone of the next operator
        Members().StopAll();
    // The controller is tested before the rights check and the error texts below make use of it.
    // In its absence the microphone goes off, but the members stay in the list.
    if (Members().IsEmpty() || !Modexa::FindController()) {
        Rivet::The<sentrel::CBroadcastCtrl>().StopBroadcast();
        return;
    }
    // Must come before the loop: it sets the handle of a lost member to -1, so the same pass
    // already asks that device to join again.
    TellLostLinks();
    // GetDevices hands out a copy, so DelDevice and Join may change the real list during the loop.
    // Join is called only for a member with neither a link nor an open request: Handle -1 with
    // JoiningAs 5 is still waiting and is passed over.
    for (const CBroadcastMgr::Member& member : Members().GetDevices()) {
        if (!MayBroadcastTo(*member.Device, true)) // a peer has taken the right away
            Members().DelDevice(*member.Device);
        else if (member.Handle == -1 && member.JoiningAs == -1)
            Members().Join(*member.Device);
    }
}

void CBroadcastDlg::TellLostLinks()
{
    for (const IAbstractDevice* device : Members().DropLostLinks())
        TellFailure(*device, sentrel::ErrorModule::Client, sentrel::ErrorNo::NotLoggedIn);
}

void CBroadcastDlg::TellFailure(const IAbstractDevice& device, int errorModule, int errorCode)
{
    const QString reason = Controller().GetErrorInfoByCode(errorModule, errorCode);
    Notices().ShowInfoAtRightBottomANDAddEvent(
        DeviceRows::About(device, tr("Broadcast failed.") + u' ' + reason), parentWidget());
}

void CBroadcastDlg::UpdateBroadcastState(const BroadcastStateParam& param)
{
    // The copy of param lets the caller's object go away before the handler runs. Queued calls run
    // in the order in which they were posted, and Qt drops those still pending when the dialog is
    // destroyed.
    QMetaObject::invokeMethod(this, [this, param] { OnUpdateBroadcastState(param); }, Qt::QueuedConnection);
}

void CBroadcastDlg::OnUpdateBroadcastState(const BroadcastStateParam& param)
{
    switch (param.State) {
    case BroadcastStateParam::Stopped:
        if (!Rivet::The<sentrel::CBroadcastCtrl>().IsBroadcasting()) // else the next broadcast has begun since
            Members().StopAll();
        break;
    case BroadcastStateParam::DeviceAdded:
        OnDeviceAdded(param);
        break;
    case BroadcastStateParam::AddFailed:
        OnAddFailed(param);
        break;
    case BroadcastStateParam::DeviceRemoved:
        Members().RemoveByHandle(param.Handle);
        break;
    default:
        break;
    }
}

void CBroadcastDlg::OnDeviceAdded(const BroadcastStateParam& param)
{
    // The answer carries only the user id of the log-in, so the member is found by the id that
    // Join noted. When none waits for it, the new link is closed at once, or the device would go
    // on listening without being in the list.
    const auto member = Members().FindJoining(param.UserID);
    if (!member || !Rivet::The<sentrel::CBroadcastCtrl>().IsBroadcasting()) { // given up before the device answered
        Rivet::The<sentrel::CBroadcastCtrl>().DelDevice(param.Handle, param.UserID);
        return;
    }
    const IAbstractDevice& device = *member->Device;
    Notices().ShowInfoAtRightBottomANDAddEvent(
        DeviceRows::About(device, tr("Broadcast succeed.")), parentWidget(), SentrelGUIToolkit::NoticeKind::Success);
    Controller().WriteServerOperLog(
        sentrel::OperationLogStruct::Broadcast, device.GetName(), device.GetDeviceCategory());
    // Ends the waiting state: the member now has its handle, and later answers for the same user
    // id no longer match it.
    Members().SetDevice(device, param.Handle);
}

void CBroadcastDlg::OnAddFailed(const BroadcastStateParam& param)
{
    const auto member = Members().FindJoining(param.UserID);
    if (!member)
        return;
    // HasFailed is still set from the previous attempt, so a device that keeps refusing is
    // reported once and not at every retry.
    if (!member->HasFailed)
        TellFailure(*member->Device, param.ErrorModule, param.ErrorCode);
    // The -1 also clears JoiningAs. Without that, OnProcess would take the member for one that is
    // still waiting and would not retry it.
    Members().SetDevice(*member->Device, -1);
}
