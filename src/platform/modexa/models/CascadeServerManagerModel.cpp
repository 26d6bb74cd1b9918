/*
 * Reads cascading servers and their subsystems into rows, as the flags in m_param ask. UpdateRows
 * of the base calls ReadRows, which nests the subsystems below their server or lists them flat;
 * the lookups by category use the devices that were entered on the way.
 */
#include "platform/modexa/models/CascadeServerManagerModel.h"

namespace Modexa {

using namespace sentrel;

CICascadeServerManagerModel::CICascadeServerManagerModel(
    const CascadeServerParam& param, IAbstractCascadingServerManager* manager, QObject* parent)
    : CPluginDeviceModel(manager, parent)
    , m_param(param)
{
    // Only here, after m_param is set, can ReadRows run; the base constructors could not reach it.
    UpdateRows();
}

std::vector<DeviceRow> CICascadeServerManagerModel::DescribeSubsystems(const IAbstractDevice& server)
{
    std::vector<DeviceRow> rows;
    // The flag for channels or outputs has no effect unless the one for its subsystems is set.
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
        std::vector<DeviceRow> subsystems = DescribeSubsystems(*server);
        if (m_param.Servers) {
            rows.push_back(DescribeDevice(*server, NoElements));
            rows.back().Children = std::move(subsystems);
        } else {
            // Without server rows, two servers with two subsystems each give four top rows, and
            // the servers themselves are not entered for lookup.
            std::move(subsystems.begin(), subsystems.end(), std::back_inserter(rows));
        }
    }
    return rows;
}

// Null for an unknown id and also for a device of another category.
IAbstractDevice* CICascadeServerManagerModel::GetOfCategory(ID id, Device::DeviceCategory category) const
{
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

} // namespace Modexa
