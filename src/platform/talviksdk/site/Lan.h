#pragma once

#include <cstdint>
#include <string>
#include <vector>

// What the devices of the site answer on the LAN, without a log-in. For the discovery library; any thread.
namespace site {

struct LanDevice {
    std::string serial, mac, address, mask, gateway, version, startTime, typeText;
    int typeCode = 0;
    std::uint16_t port = 0;

    bool operator==(const LanDevice&) const = default;
};

// Those that are on line.
std::vector<LanDevice> LanDevices();

// Takes address, mask, gateway and port; what is empty or 0 stays as it is. The device's sessions end. False for a
// wrong password, and for an address and port that another device has.
bool ChangeNetwork(const std::string& mac, const std::string& password, const LanDevice& values);

// With the device's reset code, the password of the site file holds again.
bool ResetPassword(const std::string& serial, const std::string& code);

} // namespace site
