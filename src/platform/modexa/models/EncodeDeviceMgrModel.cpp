#include "platform/modexa/models/EncodeDeviceMgrModel.h"

namespace Modexa {

using namespace sentrel;

CIEncodeDeviceMgrModel::CIEncodeDeviceMgrModel(
    const EncodeDeviceParam& param, IAbstractEncodeDeviceManager* manager, QObject* parent)
    : CPluginDeviceModel(manager, parent)
    , m_param(param)
{
    UpdateRows();
}

std::vector<DeviceRow> CIEncodeDeviceMgrModel::ReadRows()
{
    std::vector<DeviceRow> rows;
    if (m_param.Devices) {
        const int elements = (m_param.Channels ? Channels : 0) | (m_param.AlarmInputs ? AlarmInputs : 0);
        for (IAbstractDevice* device : GetDevices(Device::EncodingDevice))
            rows.push_back(DescribeDevice(*device, elements));
    }
    return rows;
}

} // namespace Modexa
