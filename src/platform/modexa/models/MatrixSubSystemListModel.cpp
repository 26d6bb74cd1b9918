/*
 * Gathers the subsystems of the cascading servers into one flat list of rows, server by server,
 * with the encoding ones before the decoding ones.
 */
#include "platform/modexa/models/MatrixSubSystemListModel.h"

namespace Modexa {

using namespace sentrel;

CIMatrixSubSystemListModel::CIMatrixSubSystemListModel(IAbstractCascadingServerManager* manager, QObject* parent)
    : CPluginDeviceModel(manager, parent)
{
    // Left to this constructor: while a base is being built, a virtual call does not reach the
    // ReadRows below.
    UpdateRows();
}

std::vector<DeviceRow> CIMatrixSubSystemListModel::ReadRows()
{
    std::vector<DeviceRow> rows;
    for (const IAbstractDevice* server : GetDevices(Device::CascadingServer)) {
        for (const auto& subsystems : {server->GetEncodeSubsystems(), server->GetDecodeSubsystems()}) {
            for (IAbstractDevice* subsystem : subsystems)
                rows.push_back(DescribeDevice(*subsystem, NoElements));
        }
    }
    return rows;
}

} // namespace Modexa
