/*
 * Imports devices into groups behind a waiting dialog and then reports once on the whole. The
 * import is started on the GUI thread, while the results arrive as notices on the Notify loop,
 * where CResults gathers them. The waiting thread fetches them from there, writes log entries,
 * links the new cameras and alarm inputs and notes failures in m_errorText and m_failedNames. If
 * the wait gets too long, Report says so and FinishLate deals with the results on the Notify loop.
 */
#include "ui/Groups/DeviceGroupImport.h"

#include "api/ItemRole.h"
#include "logical/Entity/GroupManager.h"
#include "platform/modexa/Client.h"
#include "platform/rivet/Log.h"
#include "platform/toolkit/WaitWatcher.h"
#include "ui/Groups/DefaultLinkage.h"
#include "ui/Groups/DeviceElementRow.h"
#include "ui/Groups/GroupMgrInterface.h"

#include <future>
#include <set>

using namespace sentrel;

namespace {

constexpr auto Logger = "[GroupImport]";

// Collects the results of an import; there are up to two for each device.
class CResults final : private IGroupManagerObserver {
public:
    // Listens from construction to destruction, so it has to exist before the import starts.
    // Devices are known by ID and plug-in ID together, which keeps out the results of other
    // devices' imports.
    explicit CResults(const CDeviceGroupImport::Devices& devices)
    {
        for (const IAbstractDevice* device : devices)
            m_devices.emplace(device->GetID(), device->GetPID());
        Rivet::The<CGroupManager>().AddObserver(this);
    }
    ~CResults() override { Rivet::The<CGroupManager>().RemoveObserver(this); }

    // On the Notify loop. Notices go out in order, so all have come when a task behind them runs.
    const std::vector<Param>& Get() const { return m_results; }

private:
    void GroupManagerStateChanged(const Param& param) override
    {
        const bool isResult = param.Type == DeviceImported || param.Type == DeviceImportFailed;
        if (isResult && m_devices.contains({param.DeviceID, param.DevicePID}))
            m_results.push_back(param);
    }

    std::set<std::pair<int, std::string>> m_devices;
    std::vector<Param> m_results;
};

} // namespace

void CDeviceGroupImport::Run(const QModelIndexList& deviceRows, QWidget* parent, std::chrono::milliseconds longestWait)
{
    CDeviceGroupImport import;
    import.m_longestWait = longestWait;
    Devices devices;
    // Going through the types one by one orders the devices: a selection of a decoding device and
    // then an encoding one is imported with the encoding one first. Rows of other types are
    // ignored.
    for (const int type : {ItemRole::EncodingDevice, ItemRole::DecodingDevice, ItemRole::EncodeSubsystem}) {
        for (const QModelIndex& row : deviceRows) {
            if (row.data(ItemRole::NodeType).toInt() != type)
                continue;
            if (const IAbstractDevice* device = FindDeviceOfRow(row))
                devices.push_back(device);
            else
                import.m_errorText = Modexa::Controller().GetErrorInfoByCode(ErrorModule::Client, ErrorNo::Deleted);
        }
    }
    import.ImportBehindDialog(devices, parent);
    import.Report(parent);
}

void CDeviceGroupImport::Run(const Devices& devices, QWidget* parent)
{
    CDeviceGroupImport import;
    import.ImportBehindDialog(devices, parent);
    import.Report(parent);
}

void CDeviceGroupImport::ImportBehindDialog(const Devices& devices, QWidget* parent)
{
    const auto work = [&] { WaitForDeviceToGroupFinished(devices); };
    // With nothing to import no dialog appears, and Report still gives its answer.
    if (!devices.empty())
        SentrelGUIToolkit::CWaitWatcher::RunAndWait(work, parent, tr("Processing..."));
}

// Must not run on the GUI thread: the blocking call below waits for that thread and would lock up
// on it.
void CDeviceGroupImport::WaitForDeviceToGroupFinished(const Devices& devices)
{
    RIVET_LOG(Debug, Logger, "WaitForDeviceToGroupFinished");
    const auto importOnGuiThread = [&] {
        if (!CGroupMgrInterface::ImportDevices(devices))
            m_errorText = Modexa::Controller().GetErrorInfo();
    };
    // Shared with the tasks posted below, so that it goes on collecting after a timeout and stops
    // observing when the last holder lets go.
    const auto results = std::make_shared<CResults>(devices);
    // Blocks until the import has been started, so the lambda may use local references and set
    // m_errorText without a lock.
    QMetaObject::invokeMethod(QCoreApplication::instance(), importOnGuiThread, Qt::BlockingQueuedConnection);

    auto& notifyLoop = Rivet::The<Rivet::CMessageLoopForNotify>();
    // Shared because the task may run after this method has given up waiting and returned.
    const auto arrival = std::make_shared<std::promise<std::vector<Result>>>();
    std::future<std::vector<Result>> arrived = arrival->get_future();
    // The task stands behind the notices already posted, so when it runs the results are complete.
    if (notifyLoop.PostTask([arrival, results] { arrival->set_value(results->Get()); })
        && arrived.wait_for(m_longestWait) == std::future_status::ready) {
        Take(arrived.get());
    } else {
        // An error that is already known is kept in preference to the remark about the wait.
        m_errorText = m_errorText.value_or(
            tr("The import takes longer than expected and goes on. Failures will appear in the event list."));
        // Captures the results alone and not this object, which lives on the stack of Run and may
        // be gone by then.
        notifyLoop.PostTask([results] { FinishLate(results->Get()); });
    }
}

// The notice is over, so what failed goes into the event list.
void CDeviceGroupImport::FinishLate(const std::vector<Result>& results)
{
    CDeviceGroupImport late;
    late.Take(results);
    if (late.m_errorText)
        Modexa::Notices().ShowEventInformation(late.GetFailureText());
}

// Linking comes last and once for all devices, so that SetDefaultLinkage can save everything in
// one commit.
void CDeviceGroupImport::Take(const std::vector<Result>& results)
{
    for (const Result& result : results) {
        if (result.Type == IGroupManagerObserver::DeviceImported)
            OnDeviceImportGroupSucceed(result);
        else
            OnDeviceImportGroupFailed(result);
    }
    Link();
}

void CDeviceGroupImport::Link()
{
    std::vector<std::string> names;
    const auto getName = [](const auto& node) { return node->GetName(); };
    // Cameras first, then alarm inputs, as SetDefaultLinkage orders its answers. With two cameras
    // and one alarm input, names[2] and areLinked[2] both belong to the alarm input.
    std::ranges::transform(m_cameras, std::back_inserter(names), getName);
    std::ranges::transform(m_alarmInputs, std::back_inserter(names), getName);
    const std::vector<bool> areLinked = SetDefaultLinkage(m_cameras, m_alarmInputs);
    for (std::size_t place = 0; place < names.size(); ++place) {
        if (areLinked[place])
            continue;
        m_errorText = Modexa::Controller().GetErrorInfo();
        m_failedNames
            << tr("%1 (imported, but its alarm linkage was not saved)").arg(QString::fromStdString(names[place]));
    }
}

void CDeviceGroupImport::OnDeviceImportGroupSucceed(const Result& result)
{
    RIVET_LOG(Debug, Logger, "OnDeviceImportGroupSucceed");
    CPublicClientController& controller = Modexa::Controller();
    if (!result.CreateGroupName.empty())
        controller.WriteGroupManageLog(OperationLogStruct::AddGroup, result.CreateGroupName);
    // Decode outputs count as imported, but get no log entry or linkage here.
    m_imported |=
        !result.ImportedCameras.empty() || !result.ImportedAlarmInputs.empty() || !result.ImportedDecodeOutputs.empty();
    for (const ID id : result.ImportedCameras) {
        // An element may have been deleted again since the notice was sent; it is then skipped.
        if (const auto camera = Rivet::The<CGroupManager>().FindCamera(id)) {
            controller.WriteEncodeCameraManageLog(OperationLogStruct::ImportStream, camera->GetCameraStruct());
            m_cameras.push_back(camera);
        }
    }
    for (const ID id : result.ImportedAlarmInputs) {
        if (const auto input = Rivet::The<CGroupManager>().FindAlarmInput(id)) {
            controller.WriteAlarmInputManageLog(OperationLogStruct::ImportStream, input->GetAlarmInputStruct());
            m_alarmInputs.push_back(input);
        }
    }
}

void CDeviceGroupImport::OnDeviceImportGroupFailed(const Result& result)
{
    RIVET_LOG(Debug, Logger, "OnDeviceImportGroupFailed");
    // Taken from the codes in the result and not from the last error, as this runs later than the
    // failure. With several failed devices the text of the last one remains, while the names add
    // up.
    m_errorText = Modexa::Controller().GetErrorInfoByCode(result.ErrorModule, result.ErrorCode);
    for (const AbstractChannelStruct& channel : result.FailedImportCameras)
        m_failedNames << QString::fromStdString(channel.ChannelName);
    for (const AbstractAlarmInputStruct& input : result.FailedImportedAlarmInputs)
        m_failedNames << QString::fromStdString(input.AlarmInputName);
}

// Call it only when m_errorText is set, as it is read without a check.
QString CDeviceGroupImport::GetFailureText() const
{
    const QString text = tr("Import failed!") + ' ' + *m_errorText;
    return m_failedNames.isEmpty() ? text : text + ' ' + tr("Failed list:") + '\n' + m_failedNames.join('\n');
}

// An error goes before success: if one device fails and another is imported, the user sees the
// failure with its list.
void CDeviceGroupImport::Report(QWidget* parent) const
{
    if (m_errorText)
        Modexa::Notices().ShowInfoAtRightBottomANDAddEvent(GetFailureText(), parent);
    else if (m_imported)
        Modexa::Notices().ShowSuccess(tr("Import succeed!"), parent);
    else
        Modexa::Notices().ShowInformationAtScreenRightBottom(tr("There is no resource to be imported."), parent);
}
