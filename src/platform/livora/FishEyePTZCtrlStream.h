#pragma once

#include "platform/livora/PTZCtrlStream.h"

#include <vector>

namespace Livora {

struct FishEyeCruisePoint {
    int preset = 0; // from 0: one less than the number that the commands take
    unsigned char dwell = 0;
    unsigned char speed = 0; // a point whose dwell and speed are 0 ends the list
};

struct FishEyeCruisePathInfo {
    int path = 0; // from 0: one less than its route
    std::vector<FishEyeCruisePoint> points;
};

class CFishEyePTZCtrlStream {
public:
    bool SetStream(sentrel::ICamera* camera) { return m_head.SetStream(camera); }
    // Those that have points. Waits for the device.
    bool GetAllCruisePaths(std::vector<FishEyeCruisePathInfo>& out);

private:
    CPTZCtrlStream m_head;
};

} // namespace Livora
