#include "platform/talviksdk/site/Lan.h"

#include "platform/talviksdk/site/Site.h"

#include <algorithm>

namespace site {

// A board is reached through its server only.
static bool Answers(const Device& device)
{
    return device.What().board == 0 && device.IsOnline();
}

static std::shared_ptr<Device> FindBy(const Site& site, std::string Description::* key, const std::string& value)
{
    const auto found = std::ranges::find_if(
        site.devices, [&](const auto& device) { return Answers(*device) && device->What().*key == value; });
    return found == site.devices.end() ? nullptr : *found;
}

static LanDevice Describe(const Device& device)
{
    static constexpr const char* models[] = {"TV-E", "TV-D", "TV-S", "TV-C"}; // by kind
    const Description& what = device.What();
    const Network& network = device.GetNetwork();
    return {.serial = what.serial,
        .mac = what.mac,
        .address = network.address,
        .mask = network.mask,
        .gateway = network.gateway,
        .version = "V1.0.0",
        .startTime = device.startTime.toString("yyyy-MM-dd HH:mm:ss").toStdString(),
        .typeText = models[what.kind] + std::to_string(what.typeCode),
        .typeCode = what.lanType,
        .port = network.port};
}

std::vector<LanDevice> LanDevices()
{
    Site& site = Site::Get();
    const std::lock_guard lock(site.mutex);
    std::vector<LanDevice> found;
    for (const auto& device : site.devices) {
        if (Answers(*device))
            found.push_back(Describe(*device));
    }
    return found;
}

bool ChangeNetwork(const std::string& mac, const std::string& password, const LanDevice& values)
{
    Site& site = Site::Get();
    const std::lock_guard lock(site.mutex);
    const std::shared_ptr<Device> server = FindBy(site, &Description::mac, mac);
    if (!server || server->GetPassword() != password)
        return false;

    const Network& present = server->GetNetwork();
    const auto either = [](const std::string& wanted, const std::string& kept) {
        return wanted.empty() ? kept : wanted;
    };
    const Network network{either(values.address, present.address), either(values.mask, present.mask),
        either(values.gateway, present.gateway), values.port ? values.port : present.port};
    const std::shared_ptr<Device> holder = site.FindDevice(network.address, network.port, 0);
    if (holder && holder != server)
        return false;
    for (const auto& device : site.WithBoards(server)) {
        if (!device->SetNetwork(network))
            return false;
        site.EndSessions(*device);
    }
    return true;
}

bool ResetPassword(const std::string& serial, const std::string& code)
{
    Site& site = Site::Get();
    const std::lock_guard lock(site.mutex);
    const std::shared_ptr<Device> server = FindBy(site, &Description::serial, serial);
    return server && !code.empty() && server->What().resetCode == code
        && std::ranges::all_of(
            site.WithBoards(server), [](const auto& device) { return device->SetPassword(device->What().password); });
}

} // namespace site
