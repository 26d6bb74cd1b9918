/*
 * Holds the device models of the several managers. Each registers for its manager's notices, and
 * its constructor ends with UpdateRows for the first rows; ReadRows then describes all rows anew
 * at every update, and the base works out the difference. Models on CPluginDeviceModel accept a
 * null manager and stay empty, while those for storage and stream media servers need a real one. A
 * manager must outlive its models, as their destructors take the observers out again.
 */
#include "platform/modexa/models/DeviceManagerModels.h"

namespace Modexa {

using namespace sentrel;

// An object of its own: notices may come while the models derived from this one are still being built.
class CPluginDeviceModel::CNotices final : public IDeviceManagerObserver {
public:
    CNotices(IAbstractDeviceManager& manager, CPluginDeviceModel& model)
        : m_manager(manager)
        , m_model(model)
    {
        m_manager.AddObserver(this);
    }
    ~CNotices() override { m_manager.RemoveObserver(this); }

    // The notice's content is not used: any change leads to a full reading, which RequestUpdate
    // may be asked for from any thread.
    void UpdateDeviceManagerState(const Param&) override { m_model.RequestUpdate(); }

private:
    IAbstractDeviceManager& m_manager;
    CPluginDeviceModel& m_model;
};

// The observer is made last, when the base that takes its requests is complete.
CPluginDeviceModel::CPluginDeviceModel(IAbstractDeviceManager* manager, QObject* parent)
    : CAbstractDeviceMgrModel(parent)
    , m_manager(manager)
    , m_notices(manager ? std::make_unique<CNotices>(*manager, *this) : nullptr)
{
}

// Defined here, where CNotices is a complete type that unique_ptr can delete.
CPluginDeviceModel::~CPluginDeviceModel() = default;

std::vector<IAbstractDevice*> CPluginDeviceModel::GetDevices(Device::DeviceCategory category) const
{
    return m_manager ? m_manager->GetDevices(category) : std::vector<IAbstractDevice*>();
}

CIEncodeDeviceMgrModel::CIEncodeDeviceMgrModel(
    const EncodeDeviceParam& param, IAbstractEncodeDeviceManager* manager, QObject* parent)
    : CPluginDeviceModel(manager, parent)
    , m_param(param)
{
    // m_param must be set by now, because ReadRows depends on it.
    UpdateRows();
}

std::vector<DeviceRow> CIEncodeDeviceMgrModel::ReadRows()
{
    std::vector<DeviceRow> rows;
    if (m_param.Devices) {
        // Channels and AlarmInputs make 1 | 2 = 3. Both need a device row to hang below, so
        // nothing is read without Devices.
        const int elements = (m_param.Channels ? Channels : 0) | (m_param.AlarmInputs ? AlarmInputs : 0);
        for (IAbstractDevice* device : GetDevices(Device::EncodingDevice))
            rows.push_back(DescribeDevice(*device, elements));
    }
    return rows;
}

CIDecodeDeviceMgrModel::CIDecodeDeviceMgrModel(
    const DecodeDeviceParam& param, IAbstractDecodeDeviceManager* manager, QObject* parent)
    : CPluginDeviceModel(manager, parent)
    , m_param(param)
{
    UpdateRows();
}

std::vector<DeviceRow> CIDecodeDeviceMgrModel::ReadRows()
{
    std::vector<DeviceRow> rows;
    if (m_param.Devices) {
        // Outputs and alarm inputs together make 4 | 2 = 6.
        const int elements = (m_param.DecodeOutputs ? DecodeOutputs : 0) | (m_param.AlarmInputs ? AlarmInputs : 0);
        for (IAbstractDevice* device : GetDevices(Device::DecodingDevice))
            rows.push_back(DescribeDevice(*device, elements));
    }
    return rows;
}

CICascadeServerManagerModel::CICascadeServerManagerModel(
    const CascadeServerParam& param, IAbstractCascadingServerManager* manager, QObject* parent)
    : CPluginDeviceModel(manager, parent)
    , m_param(param)
{
    UpdateRows();
}

// Encode subsystems come before decode subsystems, and each device described here can be looked up
// afterwards.
std::vector<DeviceRow> CICascadeServerManagerModel::DescribeSubsystems(const IAbstractDevice& server)
{
    std::vector<DeviceRow> rows;
    if (m_param.EncodeSubsystems) {
        for (IAbstractDevice* subsystem : server.GetEncodeSubsystems())
            rows.push_back(DescribeDevice(*subsystem, m_param.EncodeChannels ? Channels : NoElements));
    }
    if (m_param.DecodeSubsystems) {
        for (IAbstractDevice* subsystem : server.GetDecodeSubsystems())
            rows.push_back(DescribeDevice(*subsystem, m_param.DecodeOutputs ? DecodeOutputs : NoElements));
    }
    return rows;
}

std::vector<DeviceRow> CICascadeServerManagerModel::ReadRows()
{
    std::vector<DeviceRow> rows;
    for (IAbstractDevice* server : GetDevices(Device::CascadingServer)) {
        // Described first because both branches need them: as children of the server's row or as
        // rows at the top.
        std::vector<DeviceRow> subsystems = DescribeSubsystems(*server);
        if (m_param.Servers) {
            rows.push_back(DescribeDevice(*server, NoElements));
            rows.back().Children = std::move(subsystems);
        } else {
            std::move(subsystems.begin(), subsystems.end(), std::back_inserter(rows));
        }
    }
    return rows;
}

IAbstractDevice* CICascadeServerManagerModel::GetOfCategory(ID id, Device::DeviceCategory category) const
{
    // The map holds servers and subsystems alike, so the category must be checked too.
    IAbstractDevice* device = GetDevice(id);
    return device && device->GetDeviceCategory() == category ? device : nullptr;
}

IAbstractDevice* CICascadeServerManagerModel::GetCascadeServer(ID id) const
{
    return GetOfCategory(id, Device::CascadingServer);
}

IAbstractDevice* CICascadeServerManagerModel::GetEncodeSubsystem(ID id) const
{
    return GetOfCategory(id, Device::EncodeSubsystem);
}

IAbstractDevice* CICascadeServerManagerModel::GetDecodeSubsystem(ID id) const
{
    return GetOfCategory(id, Device::DecodeSubsystem);
}

CIMatrixSubSystemListModel::CIMatrixSubSystemListModel(IAbstractCascadingServerManager* manager, QObject* parent)
    : CPluginDeviceModel(manager, parent)
{
    UpdateRows();
}

std::vector<DeviceRow> CIMatrixSubSystemListModel::ReadRows()
{
    std::vector<DeviceRow> rows;
    for (const IAbstractDevice* server : GetDevices(Device::CascadingServer)) {
        // The braces hold copies of both lists for the length of the loop. The rows are flat:
        // server by server, its encode subsystems first, without channels or outputs.
        for (const auto& subsystems : {server->GetEncodeSubsystems(), server->GetDecodeSubsystems()}) {
            for (IAbstractDevice* subsystem : subsystems)
                rows.push_back(DescribeDevice(*subsystem, NoElements));
        }
    }
    return rows;
}

CIStorageServerManagerModel::CIStorageServerManagerModel(
    const StorageServerParam& param, IStorageServerManager* manager, QObject* parent)
    : CAbstractDeviceMgrModel(parent)
    , m_param(param)
    , m_manager(manager)
{
    // Registers before the first reading, so that a change during it still brings a notice.
    m_manager->AddObserver(this);
    m_manager->AddServerObserver(this);
    UpdateRows();
}

CIStorageServerManagerModel::~CIStorageServerManagerModel()
{
    // Both registrations are taken back, in reverse order.
    m_manager->RemoveServerObserver(this);
    m_manager->RemoveObserver(this);
}

std::vector<DeviceRow> CIStorageServerManagerModel::ReadRows()
{
    std::vector<DeviceRow> rows;
    if (m_param.Servers) {
        for (IStorageServer* server : m_manager->GetIStorageServers())
            rows.push_back(DescribeDevice(*server, NoElements));
    }
    return rows;
}

// Its rows carry only a name and an id; they are not entered in the base's maps, so GetDevice does
// not find these servers.
CISMSManagerModel::CISMSManagerModel(ISMSManager* manager, QObject* parent)
    : CAbstractDeviceMgrModel(parent)
    , m_manager(manager)
{
    m_manager->AddObserver(this);
    UpdateRows();
}

CISMSManagerModel::~CISMSManagerModel()
{
    // The servers were observed one by one in ReadRows, apart from the manager.
    for (IStreamMediaServer* server : m_observed)
        server->RemoveObserver(this);
    m_manager->RemoveObserver(this);
}

std::vector<DeviceRow> CISMSManagerModel::ReadRows()
{
    std::vector<DeviceRow> rows;
    for (IStreamMediaServer* server : m_manager->GetIStreamMediaServers()) {
        // ReadRows runs at every update, so m_observed keeps a server from being registered twice.
        if (std::find(m_observed.begin(), m_observed.end(), server) == m_observed.end()) {
            server->AddObserver(this);
            m_observed.push_back(server);
        }
        const StreamMediaServerStruct info = server->GetInfo();
        DeviceRow row;
        row.IdRole = ItemRole::StreamMediaServerId;
        row.Id = info.ID;
        row.Text = QString::fromStdString(info.Name);
        rows.push_back(std::move(row));
    }
    return rows;
}

} // namespace Modexa
