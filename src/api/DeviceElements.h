#pragma once

#include "api/AbstractEntity.h"
#include "api/ClientLinkageParam.h"
#include "api/DeviceCategory.h"
#include "api/DeviceStructs.h"

#include <algorithm>
#include <span>

namespace sentrel {

namespace ChannelKind {
enum : int { Analog = 0, Ip = 1, Zero = 2 };
}

namespace AlarmInputKind {
enum : int { Local = 0, Ip = 1, Wireless = 2, CallForHelp = 3 };
}

// An element of a device, or the group node that wraps one. A detached node answers -1 and empty texts.
class IAbstractDeviceElement : public IAbstractEntity {
public:
    virtual ID GetDeviceID() const = 0;
    virtual std::string GetDeviceName() const = 0;
    virtual Device::DeviceCategory GetDeviceCategory() const = 0;
    virtual int GetUserID() const = 0;
    virtual LoginParamStruct GetLoginParam() const = 0;
    virtual std::string GetDeviceAddress() const = 0;
    virtual std::string GetDeviceSerialNo() const = 0;
    virtual int GetDeviceSupportFlags() const = 0; // bit 0x40: the device's streams take an encryption key
};

// What the client remembers of a camera's head; one object for each channel. GUI thread.
class IPTZState {
public:
    virtual ~IPTZState() = default;

    virtual void SetLightOn(bool on) = 0;
    virtual bool IsLightOn() const = 0;
    virtual void SetWiperOn(bool on) = 0;
    virtual bool IsWiperOn() const = 0;
    virtual void SetAutoPanOn(bool on) = 0;
    virtual bool IsAutoPanOn() const = 0;
    virtual void SetPatternRecording(bool on) = 0;
    virtual bool IsPatternRecording() const = 0;
    virtual void SetPatternRunning(bool on) = 0;
    virtual bool IsPatternRunning() const = 0;

    // Presets 1 to 256; the names outlive the run.
    virtual std::string GetPresetName(int preset) const = 0;
    virtual bool SetPresetName(const std::string& name, int preset) = 0;
};

class IAbstractChannel : public IAbstractDeviceElement {
public:
    virtual ID GetChannelID() const = 0;
    virtual int GetChannelNo() const = 0;
    virtual int GetChannelType() const = 0;
    virtual std::string GetChannelName() const = 0;
    virtual bool IsChannelOnline() const = 0;
    virtual std::uint16_t GetDevicePort() const = 0;
    virtual int GetExtraChannelValue2() const = 0; // not 0: the camera itself takes voice

    virtual bool GetEventParam(ClientLinkageParam* param, int eventType) const = 0;
    virtual bool SetEventParam(int eventType, const ClientLinkageParam* param) = 0;
    // The same linkage for all these events. A plug-in may store them as one change.
    virtual bool SetEventParams(std::span<const int> eventTypes, const ClientLinkageParam& param)
    {
        return std::ranges::all_of(eventTypes, [&](int eventType) { return SetEventParam(eventType, &param); });
    }
    virtual std::string GetStreamKey() const = 0;
    virtual bool SetStreamKey(const std::string& key) = 0;
    virtual ID GetStorageServerID() const = 0;
    virtual bool SetStorageServerID(ID serverID) = 0;

    virtual IPTZState* GetPTZState() = 0;

    virtual std::string GetSnapshotPath() const = 0;
    virtual bool CanSnapshot() const = 0;
    virtual bool TakeSnapshot() = 0; // waits for the device: call it on a worker thread
};
using IAbstractSubsystemChannel = IAbstractChannel;

class IAbstractAlarmInput : public IAbstractDeviceElement {
public:
    virtual ID GetAlarmInputID() const = 0;
    virtual int GetAlarmInputType() const = 0;
    virtual int GetAlarmInputNo() const = 0;
    virtual int GetAlarmInputIndex() const = 0;
    virtual std::string GetAlarmInputName() const = 0;
    virtual bool IsOnline() const = 0;
    virtual bool GetEventParam(ClientLinkageParam* param, int eventType) const = 0;
    virtual bool SetEventParam(int eventType, const ClientLinkageParam* param) = 0;
};

class IAbstractDecodeOutput : public IAbstractDeviceElement {
public:
    virtual ID GetDecodeOutputID() const = 0;
    virtual int GetDecodeOutputNo() const = 0;
    virtual std::string GetDecodeOutputName() const = 0;
    virtual bool IsOnline() const = 0;
};

} // namespace sentrel
