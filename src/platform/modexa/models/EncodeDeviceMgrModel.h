#pragma once

#include "platform/modexa/models/PluginDeviceModel.h"

namespace Modexa {

// The rows that the model shows.
struct EncodeDeviceParam {
    bool Devices = false;
    bool Channels = false;
    bool AlarmInputs = false;
};

class CIEncodeDeviceMgrModel : public CPluginDeviceModel {
    Q_OBJECT

public:
    CIEncodeDeviceMgrModel(
        const EncodeDeviceParam& param, sentrel::IAbstractEncodeDeviceManager* manager, QObject* parent = nullptr);

private:
    std::vector<DeviceRow> ReadRows() override;

    const EncodeDeviceParam m_param;
};

} // namespace Modexa
