/*
 * Imports devices one after another on a worker thread while a wait dialog is shown. For each
 * device the worker has the GUI thread start the import, waits until the group manager's notices
 * have come through, and then takes the results that belong to this device. The object observes
 * the group manager for its whole life, and the notices and the worker share m_results under a
 * mutex. Errors and names gather in the members, from which Run() makes one notice and
 * RunQuietly() a list of devices.
 */
#include "ui/GroupOperations/DeviceGroupImport.h"

#include "api/ItemRole.h"
#include "logical/Entity/GroupManager.h"
#include "platform/modexa/Client.h"
#include "platform/rivet/Log.h"
#include "platform/toolkit/WaitWatcher.h"
#include "ui/GroupOperations/DefaultLinkage.h"
#include "ui/GroupOperations/DeviceElementRow.h"
#include "ui/GroupOperations/GroupMgrInterface.h"

#include <future>

using namespace sentrel;

namespace {

constexpr auto Logger = "[GroupImport]";

CGroupManager& Groups()
{
    return *Rivet::CSingleton<CGroupManager>::Instance();
}

// A device has up to two results. Notices go out in order, so all have come when a task behind them runs.
void WaitForNotices(std::chrono::milliseconds longestWait)
{
    // Shared with the task, which may run only after the wait has timed out and this function has
    // returned.
    const auto passed = std::make_shared<std::promise<void>>();
    const std::future<void> future = passed->get_future();
    // If the task cannot be posted there is nothing to wait for.
    if (Rivet::CSingleton<Rivet::CMessageLoopForNotify>::Instance()->PostTask([passed] { passed->set_value(); }))
        future.wait_for(longestWait);
}

} // namespace

CDeviceGroupImport::CDeviceGroupImport()
{
    Groups().AddObserver(this);
}

CDeviceGroupImport::~CDeviceGroupImport()
{
    // Comes before the members go, so that no notice reaches a half-destroyed object.
    Groups().RemoveObserver(this);
}

void CDeviceGroupImport::Run(const QModelIndexList& deviceRows, QWidget* parent, std::chrono::milliseconds longestWait)
{
    CDeviceGroupImport import;
    import.m_longestWait = longestWait;
    std::vector<const IAbstractDevice*> devices;
    // One pass over the rows for each type gives the order: a decoding device selected before an
    // encoding device is still imported after it.
    for (const int type : {ItemRole::EncodingDevice, ItemRole::DecodingDevice, ItemRole::EncodeSubsystem}) {
        for (const QModelIndex& row : deviceRows) {
            if (row.data(ItemRole::NodeType).toInt() != type)
                continue;
            // A row whose device is gone only leaves an error text. The others are still imported,
            // but the notice will tell of a failure.
            if (const IAbstractDevice* device = FindDeviceOfRow(row))
                devices.push_back(device);
            else
                import.m_errorText = Modexa::Controller().GetErrorInfoByCode(ErrorModule::Client, ErrorNo::Deleted);
        }
    }
    import.ImportBehindDialog(devices, parent);
    import.Report(parent);
}

QStringList CDeviceGroupImport::RunQuietly(const std::vector<const IAbstractDevice*>& devices, QWidget* parent)
{
    CDeviceGroupImport import;
    import.ImportBehindDialog(devices, parent);
    return import.m_failedDevices;
}

void CDeviceGroupImport::ImportBehindDialog(const std::vector<const IAbstractDevice*>& devices, QWidget* parent)
{
    const auto work = [&] {
        RIVET_LOG(Debug, Logger, "WaitForDeviceToGroupFinished");
        for (const IAbstractDevice* device : devices)
            WaitForDeviceToGroupFinished(*device);
    };
    SentrelGUIToolkit::CWaitWatcher::RunAndWait(work, parent, tr("Processing..."));
}

void CDeviceGroupImport::GroupManagerStateChanged(const Param& param)
{
    // Other changes in the groups come through the same observer and say nothing about an import.
    if (param.Type != DeviceImported && param.Type != DeviceImportFailed)
        return;
    const std::scoped_lock lock(m_resultsMutex);
    m_results.push_back(param);
}

void CDeviceGroupImport::WaitForDeviceToGroupFinished(const IAbstractDevice& device)
{
    const auto importOnGuiThread = [&] {
        if (!CGroupMgrInterface::ImportDevice(device.GetID(), device.GetPID(), device.GetDeviceCategory()))
            m_errorText = Modexa::Controller().GetErrorInfo();
    };
    // Set aside so that from here on a text means that this very device failed. If device A fails
    // and B succeeds, A's text is put back at the end; if C then fails, C's text replaces it.
    const std::optional<QString> earlierError = std::exchange(m_errorText, std::nullopt);
    // Must be called from a thread other than the GUI thread, or it would wait for itself. The
    // worker stands still meanwhile, so the lambda can set m_errorText without a lock.
    QMetaObject::invokeMethod(this, importOnGuiThread, Qt::BlockingQueuedConnection);
    // Has to follow the import: only a task posted behind the results shows that they have come.
    WaitForNotices(m_longestWait);

    const std::vector<Param> results = TakeResults(device);
    // When the import did not even start, its own error is kept instead.
    if (results.empty() && !m_errorText)
        m_errorText = tr("The result of the import did not arrive in time.");
    for (const Param& result : results) {
        if (result.Type == DeviceImported)
            OnDeviceImportGroupSucceed(result);
        else
            OnDeviceImportGroupFailed(result);
    }
    if (m_errorText)
        m_failedDevices << QString::fromStdString(device.GetName());
    else
        m_errorText = earlierError;
}

// Results of imports that others have started are dropped.
std::vector<IGroupManagerObserver::Param> CDeviceGroupImport::TakeResults(const IAbstractDevice& device)
{
    const std::scoped_lock lock(m_resultsMutex);
    // Both ids must match. What does not match is erased and the rest moved out, so the next
    // device begins with an empty list.
    std::erase_if(m_results,
        [&](const Param& result) { return result.DeviceID != device.GetID() || result.DevicePID != device.GetPID(); });
    return std::exchange(m_results, {});
}

template <typename Node> void CDeviceGroupImport::Link(Node& node)
{
    if (SetDefaultLinkage(node))
        return;
    // The element stays imported. It is still listed by name, and its device counts as failed.
    m_errorText = Modexa::Controller().GetErrorInfo();
    m_failedNames
        << tr("%1 (imported, but its alarm linkage was not saved)").arg(QString::fromStdString(node.GetName()));
}

void CDeviceGroupImport::OnDeviceImportGroupSucceed(const Param& result)
{
    RIVET_LOG(Debug, Logger, "OnDeviceImportGroupSucceed");
    CPublicClientController& controller = Modexa::Controller();
    // The name is empty when the import created no group, and then no new group is logged.
    if (!result.CreateGroupName.empty())
        controller.WriteGroupManageLog(OperationLogStruct::AddGroup, result.CreateGroupName);
    // Once true it stays true, even if later devices bring nothing.
    m_imported |= !result.ImportedCameras.empty() || !result.ImportedAlarmInputs.empty();
    for (const ID id : result.ImportedCameras) {
        // An element that was removed since the import is passed over.
        if (const auto camera = Groups().FindCamera(id)) {
            controller.WriteEncodeCameraManageLog(OperationLogStruct::ImportStream, camera->GetCameraStruct());
            Link(*camera);
        }
    }
    for (const ID id : result.ImportedAlarmInputs) {
        if (const auto input = Groups().FindAlarmInput(id)) {
            controller.WriteAlarmInputManageLog(OperationLogStruct::ImportStream, input->GetAlarmInputStruct());
            Link(*input);
        }
    }
}

void CDeviceGroupImport::OnDeviceImportGroupFailed(const Param& result)
{
    RIVET_LOG(Debug, Logger, "OnDeviceImportGroupFailed");
    // A later failure replaces the text of an earlier one, while the failed names of all devices
    // add up.
    m_errorText = Modexa::Controller().GetErrorInfoByCode(result.ErrorModule, result.ErrorCode);
    for (const AbstractChannelStruct& channel : result.FailedImportCameras)
        m_failedNames << QString::fromStdString(channel.ChannelName);
    for (const AbstractAlarmInputStruct& input : result.FailedImportedAlarmInputs)
        m_failedNames << QString::fromStdString(input.AlarmInputName);
}

void CDeviceGroupImport::Report(QWidget* parent) const
{
    // Without an error, "succeed" needs at least one imported element; devices that had nothing
    // new get the milder notice. Any error makes the whole run a failure, even if other devices
    // came in.
    if (!m_errorText) {
        if (m_imported)
            Modexa::Notices().ShowSuccess(tr("Import succeed!"), parent);
        else
            Modexa::Notices().ShowInformationAtScreenRightBottom(tr("There is no resource to be imported."), parent);
        return;
    }
    QString text = tr("Import failed!") + ' ' + *m_errorText;
    if (!m_failedNames.isEmpty())
        text += ' ' + tr("Failed list:") + '\n' + m_failedNames.join('\n');
    Modexa::Notices().ShowInfoAtRightBottomANDAddEvent(text, parent);
}
