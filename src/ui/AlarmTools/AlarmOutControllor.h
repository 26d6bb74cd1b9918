#pragma once

#include <vector>

namespace sentrel {
class IAbstractDevice;
}

namespace Sentrel {

struct AlarmOutConfigParam {
    enum Kind { Analog = 0, Ip = 1 };

    int nIndex = 0; // the number by which the output is switched
    int nKind = Analog;
    int nOutputNo = 0; // on the IP device
    int nIPDevice = 0; // from 0
};

class CAlarmOutControllor {
public:
    // The device's own outputs, then those of its IP devices. Waits for the device.
    static bool GetDeviceAlarmOut(const sentrel::IAbstractDevice& device, std::vector<AlarmOutConfigParam>& outputs);
};

} // namespace Sentrel
