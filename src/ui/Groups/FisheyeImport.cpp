#include "ui/Groups/FisheyeImport.h"

#include "api/records/Channels.h"
#include "CapabilitySet/DeviceConfig/ConfigCommands.h"
#include "CapabilitySet/FishEyeAbility.h"
#include "platform/common/SideBySide.h"
#include "platform/toolkit/WaitWatcher.h"
#include "platform/toolkit/WarningDlg.h"
#include "ui/Groups/DeviceGroupImport.h"

using namespace SentrelGUIToolkit;

// Waits for the device.
static bool IsFisheyeChannel(const DeviceElementRow& channel)
{
    const int userId = channel.Device ? channel.Device->GetUserID() : -1;
    if (userId == -1 || channel.ChannelNo == -1)
        return false;
    CapabilitySet::FishEyeAbility ability;
    unsigned error = 0;
    return CapabilitySet::FishEyeAbility::GetFishEyeAbility(ability, error, userId, unsigned(channel.ChannelNo), {})
        && DeviceConfig::Read<FisheyeCfgStruct>(userId, channel.ChannelNo) && ability.valid;
}

DeviceElementRows CFisheyeImport::OfferWholeDevices(DeviceElementRows channels, QWidget* parent)
{
    DeviceElementRows others;
    std::vector<const sentrel::IAbstractDevice*> devices;
    // One channel answers for its device: a slow one takes seconds for each answer.
    const auto sortChannels = [&] {
        std::map<const sentrel::IAbstractDevice*, std::optional<bool>> isFisheye;
        for (const DeviceElementRow& channel : channels)
            isFisheye.try_emplace(channel.Device);
        sentrel::ForEachDevice(channels, &DeviceElementRow::Device, [&](const DeviceElementRow& channel) {
            if (std::optional<bool>& answer = isFisheye.at(channel.Device); !answer)
                answer = IsFisheyeChannel(channel);
        });
        for (const DeviceElementRow& channel : channels) {
            if (!*isFisheye.at(channel.Device))
                others.push_back(channel);
            else if (std::ranges::count(devices, channel.Device) == 0)
                devices.push_back(channel.Device);
        }
    };
    CWaitWatcher::RunAndWait(sortChannels, parent, tr("Processing..."));
    const QString question =
        tr("the selected channels belongs to fisheye device, direct import may can not do fisheye "
           "actions later, \nwe suggest you import whole device, do you want this or still go on?");
    if (devices.empty() || !CWarningDlg::CheckMessageInfo(tr("Information"), question, parent, CWarningDlg::OpensOnYes))
        return channels;

    CDeviceGroupImport::Run(devices, parent);
    return others;
}
