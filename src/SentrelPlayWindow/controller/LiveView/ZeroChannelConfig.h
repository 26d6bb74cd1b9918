#pragma once

#include <optional>

// The settings of the channel that shows all others. Both operations wait for the device.
class CZeroChannelConfig {
public:
    struct Values {
        float A = 0;
        float B = 0;
        bool FlagA = false;
        bool FlagB = false;
    };

    CZeroChannelConfig(int userId, int channel);

    std::optional<Values> Get() const;
    bool Set(float a, float b, bool flag) const; // all else stays as the device has it

private:
    int m_userId;
    int m_channel;
};
