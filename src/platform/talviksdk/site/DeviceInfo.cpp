/*
 * Puts together what a client learns at log-in from the description, the present on-line state and
 * the stored records. The names of the device, its alarm inputs and the wireless sensors come from
 * the records, so that a client's renaming shows. The sensors of cameras are appended to the alarm
 * inputs after the ports. The caller holds the site's lock, because Device asks for it.
 */
#include "platform/talviksdk/site/DeviceInfo.h"

#include "api/records/AlarmPorts.h"
#include "api/records/AuxAlarms.h"
#include "api/records/Device.h"

#include <algorithm>

namespace site {

template <class Record> static std::string NameOf(const Record& record)
{
    return FromGbk(record.name, sizeof(record.name));
}

static void AddSensors(const Device& device, const Camera& camera, std::vector<TALV_ALARM_IN>& inputs)
{
    const bool online = device.IsOnline(camera);
    // The same two sensors that FillWireless marks as fitted. Numbers start at 1 again for each
    // camera, so a sensor is known only together with its camera.
    for (int i = 0; camera.wireless && i < 2; ++i) {
        const std::string name = NameOf(device.Get<AuxAlarmCfgStruct>(camera.number).entries[0].wireless[i]);
        inputs.push_back({i + 1, camera.number, 2, online, name});
    }
    if (camera.help)
        inputs.push_back({1, camera.number, 3, online, camera.name + " Call for Help"});
}

TALV_DEVICE_INFO MakeDeviceInfo(const Device& device)
{
    const Description& what = device.What();
    TALV_DEVICE_INFO info;
    info.serialNumber = what.serial;
    info.name = NameOf(device.Get<DeviceCfgExStruct>());
    info.typeCode = what.typeCode;
    info.firstChannel = 1;
    info.talk = what.talk;
    // One camera with a key is enough to set the flag for the whole device.
    const bool encrypts =
        std::any_of(what.cameras.begin(), what.cameras.end(), [](const Camera& camera) { return !camera.key.empty(); });
    info.flags = encrypts ? 0x40 : 0;
    for (const Camera& camera : what.cameras) {
        const bool takesVoice = camera.kind == Camera::Ip && camera.sound;
        info.channels.push_back({camera.number, camera.kind, device.IsOnline(camera), takesVoice, camera.name});
    }
    for (const Port& input : what.inputs) {
        info.alarmInputs.push_back({input.number, input.number, input.ipDevice > 0 ? 1 : 0, true,
            NameOf(device.Get<AlarmInCfgStruct>(input.number))});
    }
    for (const Camera& camera : what.cameras)
        AddSensors(device, camera, info.alarmInputs);
    for (const std::string& screen : what.screens)
        info.screens.push_back({int(info.screens.size()) + 1, true, screen});
    for (const Description& board : what.boards)
        info.boards.push_back({board.board, board.kind == Description::Decoder ? 6 : 5, board.name});
    return info;
}

} // namespace site
