#pragma once

#include "platform/talviksdk/site/Device.h"

namespace site {

// What a device's records say about its alarms. Each of these answers whether one is enabled and goes to the client.
// A device that has no such record always reports.

struct AlarmSource {
    const Device& device;
    int number = 0; // of the channel or alarm input
    int sensor = 0; // wireless id
};
using AlarmSetting = bool (*)(const AlarmSource&);

namespace Reports {

bool Always(const AlarmSource&);
bool Motion(const AlarmSource& source);
bool VideoLoss(const AlarmSource& source);
bool Tampering(const AlarmSource& source);
bool Input(const AlarmSource& source);
bool Pir(const AlarmSource& source);
bool Wireless(const AlarmSource& source);
bool CallHelp(const AlarmSource& source);
bool Vca(const AlarmSource& source);
bool Line(const AlarmSource& source);
bool Region(const AlarmSource& source);
bool Face(const AlarmSource& source);
bool Defocus(const AlarmSource& source);
bool SceneChange(const AlarmSource& source);
bool AudioLoss(const AlarmSource& source);
bool AudioJump(const AlarmSource& source);
bool HotPlug(const AlarmSource& source);
bool Temperature(const AlarmSource& source);

bool ExceptionByCode(const Device& device, int code);
bool CascadeExceptionByCode(const Device& device, int code);
template <int Code> bool Exception(const AlarmSource& source)
{
    return ExceptionByCode(source.device, Code);
}
template <int Code> bool CascadeException(const AlarmSource& source)
{
    return CascadeExceptionByCode(source.device, Code);
}

} // namespace Reports

} // namespace site
