/*
 * Lists the decoding devices with the children that m_param asks for, read anew at each update.
 */
#include "platform/modexa/models/DecodeDeviceMgrModel.h"

namespace Modexa {

using namespace sentrel;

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
    // Outputs and alarm inputs hang below device rows, so without Devices the model is empty
    // whatever the other flags say.
    if (m_param.Devices) {
        const int elements = (m_param.DecodeOutputs ? DecodeOutputs : 0) | (m_param.AlarmInputs ? AlarmInputs : 0);
        for (IAbstractDevice* device : GetDevices(Device::DecodingDevice))
            rows.push_back(DescribeDevice(*device, elements));
    }
    return rows;
}

} // namespace Modexa
