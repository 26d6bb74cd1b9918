#include "platform/talviksdk/site/DeviceInfo.h"

#include <algorithm>

namespace site {

static std::string ReadName(const Device& device, unsigned command, int channel, qsizetype offset = 4)
{
    static constexpr std::size_t nameBytes = 32;
    return FromGbk(device.Record(*FindRecordKind(command), channel).constData() + offset, nameBytes);
}

static void AddSensors(const Device& device, const Camera& camera, std::vector<TALV_ALARM_IN>& inputs)
{
    const bool online = device.IsOnline(camera);
    for (int i = 0; camera.wireless && i < 2; ++i) {
        const std::string name = ReadName(device, TALV_IPC_GET_AUX_ALARMCFG, camera.number, 8 + 232 * i);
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
    info.name = ReadName(device, 1100, -1);
    info.typeCode = what.typeCode;
    info.firstChannel = 1;
    info.talk = what.talk;
    const bool encrypts =
        std::any_of(what.cameras.begin(), what.cameras.end(), [](const Camera& camera) { return !camera.key.empty(); });
    info.flags = encrypts ? 0x40 : 0;
    for (const Camera& camera : what.cameras) {
        const bool takesVoice = camera.kind == Camera::Ip && camera.sound;
        info.channels.push_back({camera.number, camera.kind, device.IsOnline(camera), takesVoice, camera.name});
    }
    for (const Port& input : what.inputs) {
        info.alarmInputs.push_back({input.number, input.number, input.ipDevice > 0 ? 1 : 0, true,
            ReadName(device, TALV_GET_ALARMINCFG_V30, input.number)});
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
