#pragma once

#include <array>

namespace sentrel {
class IAbstractDevice;
}

namespace Sentrel {

// Which alarm outputs of one device are on. What answers a bool waits for the device, and leaves the reason of a
// failure as the thread's last error.
class CAlarmOutControlState {
public:
    bool SetDevice(const sentrel::IAbstractDevice& device); // and reads its states
    bool RefreshState();

    int GetOutputState(int output) const; // as last read; 0 is off
    bool SetOutputOn(int output) const { return SetOutput(output, true); }
    bool SetOutputOff(int output) const { return SetOutput(output, false); }

private:
    static constexpr int MaxOutputs = 96;

    bool SetOutput(int output, bool on) const;

    const sentrel::IAbstractDevice* m_device = nullptr;
    int m_userID = -1;
    std::array<unsigned char, MaxOutputs> m_outputStates{};
};

} // namespace Sentrel
