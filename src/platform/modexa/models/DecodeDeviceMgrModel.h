/*
 * Declares the model of decoding devices and its flags.
 */
#pragma once

#include "platform/modexa/models/PluginDeviceModel.h"

namespace Modexa {

// The rows that the model shows.
struct DecodeDeviceParam {
    bool Devices = false;
    // This flag and the next choose children of the device rows and do nothing while Devices is
    // false.
    bool DecodeOutputs = false;
    bool AlarmInputs = false;
};

class CIDecodeDeviceMgrModel : public CPluginDeviceModel {
    Q_OBJECT

public:
    CIDecodeDeviceMgrModel(
        const DecodeDeviceParam& param, sentrel::IAbstractDecodeDeviceManager* manager, QObject* parent = nullptr);

private:
    std::vector<DeviceRow> ReadRows() override;

    const DecodeDeviceParam m_param;
};

} // namespace Modexa
