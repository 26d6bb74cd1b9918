/*
 * Builds the list of a device's alarm outputs from its configuration: its own are numbered from 0,
 * those of its IP devices from 32.
 */
#include "ui/AlarmTools/AlarmOutControllor.h"

#include "api/Device.h"
#include "api/records/AlarmPorts.h"
#include "api/records/Device.h"
#include "CapabilitySet/DeviceConfig/ConfigCommands.h"
#include "platform/rivet/Log.h"

namespace Sentrel {

static constexpr int FirstIpOutput = 32;

// The table ends at its first empty entry.
static bool AppendIpOutputs(std::vector<AlarmOutConfigParam>& outputs, int userID)
{
    const auto table = DeviceConfig::Read<IPAlarmOutCfgStruct>(userID);
    if (!table)
        return false;
    int number = FirstIpOutput;
    for (const IPAlarmEntryStruct& entry : table->outputs) {
        if (entry.ipDeviceId == 0)
            break;
        // With two analog outputs and two table entries the numbers are 0, 1, 32 and 33. The table
        // counts IP devices from 1 and nIPDevice from 0, so an ipDeviceId of 3 is stored as 2.
        outputs.push_back({number++, AlarmOutConfigParam::Ip, entry.number, entry.ipDeviceId - 1});
    }
    return true;
}

bool CAlarmOutControllor::GetDeviceAlarmOut(
    const sentrel::IAbstractDevice& device, std::vector<AlarmOutConfigParam>& outputs)
{
    outputs.clear();
    const int userID = device.GetUserID();
    if (userID < 0)
        return false;
    const auto configuration = DeviceConfig::Read<DeviceCfgExStruct>(userID);
    if (!configuration) {
        RIVET_LOG(Error, "[AlarmIO]", "TalvikSDK: Get Device Configuration Failed.");
        return false;
    }
    for (int number = 0; number < configuration->alarmOutputs; ++number)
        outputs.push_back({number, AlarmOutConfigParam::Analog, number, number});
    // Without IP channels the table is not read. When reading it fails, the answer is false
    // although the analog outputs are already in the list.
    return configuration->ipChannels == 0 || AppendIpOutputs(outputs, userID);
}

} // namespace Sentrel
