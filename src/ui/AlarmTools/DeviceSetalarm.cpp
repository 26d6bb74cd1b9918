/*
 * Shows the devices by kind in four tabs and arms or disarms those whose tick differs from their
 * state at opening. Fill stores that state beside each name, OnTickChanged takes back ticks that
 * are not permitted, and CollectChanges compares the two when OK is pressed. Storage servers are
 * switched after the other devices, outside the wait. Each result is then logged or reported, and
 * the dialog closes.
 */
#include "ui/AlarmTools/DeviceSetalarm.h"

#include "api/ItemRole.h"
#include "logical/Entity/DeviceManagerRegistry.h"
#include "logical/Entity/StorageServerManager.h"
#include "platform/common/AlarmChannels.h"
#include "platform/common/Refuse.h"
#include "platform/modexa/Client.h"
#include "platform/toolkit/Icons.h"
#include "platform/toolkit/WaitWatcher.h"
#include "ui/AlarmTools/DeviceRows.h"
#include "ui/SharedLists/DeviceManager.h"
#include "ui_DeviceSetalarm.h"

#include <QToolButton>

using SentrelGUIToolkit::GetIcon;

using Modexa::Controller;
using sentrel::GuardChange;
using sentrel::IAbstractDevice;

namespace {

enum Column { Name, Status };
constexpr int NameWidth = 300;

bool IsTicked(const QStandardItem& name)
{
    return name.checkState() == Qt::Checked;
}

// When the dialog was opened.
bool WasArmed(const QStandardItem& name)
{
    // The state lies in the second column of the same row, so the name item must already be in a
    // model.
    return name.model()->item(name.row(), Status)->data(ItemRole::Value).toBool();
}

// The pointers lead into the given vector, which must neither grow nor go away while they are in
// use. Through them the results reach the elements that OnClickOk reads later.
sentrel::GuardChanges PointTo(std::vector<GuardChange>& changes)
{
    sentrel::GuardChanges pointers;
    for (GuardChange& change : changes)
        pointers.push_back(&change);
    return pointers;
}

} // namespace

CDeviceSetalarm::CDeviceSetalarm(QWidget* parent)
    : CBaseDialog(parent, true)
{
    // Only this struct of pointers ends with the constructor. The widgets belong to their Qt
    // parents and live on.
    Ui::AlramSetDlg ui;
    ui.setupUi(GetSetUpUiWidget());
    setFixedSize(500, 400);
    SetTitle(tr("Device Setalarm"));
    GetCloseBtn()->show();
    SetConfirmBtnText(tr("OK"));
    SetCancelBtnText(tr("Cancel"));
    SetConfirmBtnBehavior(false);
    connect(this, &CBaseDialog::SignalClickedOKBtn, this, &CDeviceSetalarm::OnClickOk);

    // Ties each view to the getter of its devices. A tab that is not supported is filled all the
    // same and only hidden, so its model takes part in the loops over m_models.
    const struct {
        QTreeView* View;
        void (CDeviceManager::*GetDevices)(std::vector<IAbstractDevice*>&) const;
        bool IsSupported;
    } tabs[] = {
        {ui.m_pViewEncoderSetalarm, &CDeviceManager::GetEncodeDevices, Controller().IsSupportEncodeDevice()},
        {ui.m_pViewDecoderSetalarm, &CDeviceManager::GetDecodeDevices, Controller().IsSupportDecodeDevice()},
        {ui.m_pViewCascadeServerSetalarm, &CDeviceManager::GetCascadeServers, Controller().IsSupportCascadeDevice()},
        {ui.m_pViewStorageServerSetalarm, &CDeviceManager::GetStorageServers, Controller().IsSupportStorageServer()},
    };
    for (const auto& tab : tabs) {
        std::vector<IAbstractDevice*> devices;
        (CDeviceManager::Instance()->*tab.GetDevices)(devices);
        Fill(*tab.View, devices);
        ui.m_pTabWidget->setTabVisible(ui.m_pTabWidget->indexOf(tab.View->parentWidget()), tab.IsSupported);
    }
}

void CDeviceSetalarm::Fill(QTreeView& view, const std::vector<IAbstractDevice*>& devices)
{
    // The dialog owns the model as its Qt parent. The entry in m_models serves to walk over all
    // tabs.
    auto* model = m_models.emplace_back(new QStandardItemModel(this));
    DeviceRows::SetHeaders(*model, {tr("All"), tr("Status of Guard")});
    for (const IAbstractDevice* device : devices) {
        const bool isArmed = device->IsGuard();
        auto* status = new QStandardItem;
        status->setEditable(false);
        status->setIcon(GetIcon(
            isArmed ? ":/Sentrel/Alarm/Images/Alarm/Alarm.png" : ":/Sentrel/Alarm/Images/Alarm/AlarmClear.png"));
        status->setToolTip(isArmed ? tr("On Guard") : tr("Off Guard"));
        // A refusal overrides icon and tooltip even when the device counts as armed. The tick and
        // the stored state still follow isArmed.
        if (sentrel::CAlarmChannels::Instance().Get(device->GetUserID()).State == sentrel::AlarmChannel::Refused) {
            status->setIcon(GetIcon(":/Sentrel/Alarm/Images/Alarm/AlarmClear.png"));
            status->setText(tr("Refused"));
            status->setToolTip(tr("The device refuses to send its alarms."));
        }
        status->setData(isArmed, ItemRole::Value);
        model->appendRow({DeviceRows::MakeItem(*device, isArmed), status});
    }
    view.setModel(model);
    view.setColumnWidth(Name, NameWidth);
    // Connected last, so that filling the rows does not set off the check of rights.
    connect(model, &QStandardItemModel::itemChanged, this, &CDeviceSetalarm::OnTickChanged);
}

void CDeviceSetalarm::OnTickChanged(QStandardItem* item)
{
    // Going back to the state at opening needs no right. This also ends the second call that the
    // reset below sets off: a device unarmed at opening is ticked, refused and unticked, and then
    // tick and stored state are equal again.
    if (item->column() != Name || IsTicked(*item) == WasArmed(*item))
        return;
    const IAbstractDevice* device = DeviceRows::FindDevice(*item);
    if (!device) {
        // Refuse comes first, because it leaves the reason that ShowLastFailure shows.
        sentrel::Refuse(sentrel::ErrorNo::Deleted);
        Modexa::ShowLastFailure(
            item->text(), IsTicked(*item) ? tr("set armed failed.") : tr("set unarmed failed."), this);
    } else if (DeviceRows::CheckRight(
                   sentrel::Permission::DeviceParameterConfiguration, *device, this, Modexa::ShowNotice)) {
        return;
    }
    // Reached both for a deleted device and for a missing right.
    item->setCheckState(WasArmed(*item) ? Qt::Checked : Qt::Unchecked);
}

std::vector<GuardChange> CDeviceSetalarm::CollectChanges(bool ofStorageServers) const
{
    std::vector<GuardChange> changes;
    for (const QStandardItemModel* model : m_models) {
        for (int row = 0; row < model->rowCount(); ++row) {
            const QStandardItem& item = *model->item(row, Name);
            IAbstractDevice* device = DeviceRows::FindDevice(item);
            const bool isChanged = device && IsTicked(item) != WasArmed(item);
            // Both sides are bools: with false this collects every category except storage
            // servers, with true only those. Rows whose device has been deleted are left out, as
            // are rows whose tick was set and taken back.
            if (isChanged && (device->GetDeviceCategory() == sentrel::Device::StorageServer) == ofStorageServers)
                changes.push_back({device, IsTicked(item)});
        }
    }
    return changes;
}

void CDeviceSetalarm::OnClickOk()
{
    using Log = sentrel::OperationLogStruct;
    // Since a tick was set, a peer may have deleted the device or taken the right.
    for (const QStandardItemModel* model : m_models) {
        // Called directly, as no item has changed. It resets the ticks that no longer hold, so
        // CollectChanges does not pick them up.
        for (int row = 0; row < model->rowCount(); ++row)
            OnTickChanged(model->item(row, Name));
    }
    // Storage servers need no wait, and a peer may delete one during it: they are looked up afterwards.
    std::vector<GuardChange> changes = CollectChanges(false);
    if (!changes.empty()) {
        // The task works on the local vector by reference, so nothing here may touch it until
        // RunAndWait returns.
        SentrelGUIToolkit::CWaitWatcher::RunAndWait(
            [&changes] { Rivet::The<sentrel::CDeviceManagerRegistry>().SetGuards(PointTo(changes)); }, this,
            tr("Waiting for the devices..."));
    }
    std::vector<GuardChange> servers = CollectChanges(true);
    Rivet::The<sentrel::CStorageServerManager>().SetGuards(PointTo(servers));
    // Copied only after SetGuards, since earlier copies would miss what it writes to isDone.
    std::ranges::copy(servers, std::back_inserter(changes));

    // Covers both groups, and one failure does not keep the others from being logged. The dialog
    // closes in either case.
    for (const auto& [device, arm, isDone] : changes) {
        if (isDone) {
            Controller().WriteServerOperLog(
                arm ? Log::AlarmOnGuard : Log::AlarmOffGuard, device->GetName(), device->GetDeviceCategory());
        } else {
            Modexa::Notices().ShowEventInformation(
                DeviceRows::About(*device, arm ? tr("set armed failed.") : tr("set unarmed failed.")));
        }
    }
    accept();
}
