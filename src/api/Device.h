#pragma once

#include "api/DeviceElements.h"

#include <vector>

namespace sentrel {

// A device or server. What its kind lacks keeps the empty answer given here.
// A deleted device keeps answering its id, name, category and plug-in id.
class IAbstractDevice : public IAbstractEntity {
public:
    virtual ID GetID() const = 0;
    virtual std::string GetName() const = 0;
    virtual Device::DeviceCategory GetDeviceCategory() const = 0;

    virtual int GetUserID() const = 0; // of the SDK login, -1 while logged out; never the same twice in a run
    virtual LoginParamStruct GetLoginParam() const = 0;
    virtual std::string GetLoginIP() const = 0; // the address that the last login really used
    virtual std::string GetSN() const = 0;
    virtual int GetDeviceType() const = 0; // code told at the last good login, -1 before any

    virtual bool Login(bool priority = false) = 0; // starts a login and returns
    virtual void Logout(bool asynchronous = false) = 0;
    virtual int WaitForLogin() = 0; // worker thread; the user id, -1 on failure
    virtual void GetLoginFailure(int& kind, int& code) const = 0;

    virtual bool Refresh() { return false; }

    virtual bool IsGuard() const = 0;
    virtual bool SetGuard(bool arm) = 0;
    virtual bool GetEventLinkage(ClientLinkageParam* param, int eventType) const = 0;
    virtual bool SetEventLinkage(int eventType, const ClientLinkageParam* param) = 0;

    virtual int GetTalkAbilityValue() const { return 0; }
    virtual int GetBoardNo() const { return 0; }
    virtual int GetFirstChannelNo() const { return 1; } // alarm messages count channels from it
    virtual std::vector<IAbstractDevice*> GetEncodeSubsystems() const { return {}; }
    virtual std::vector<IAbstractDevice*> GetDecodeSubsystems() const { return {}; }
    virtual std::vector<IAbstractChannel*> GetChannels() const { return {}; }
    virtual std::vector<IAbstractAlarmInput*> GetAlarmInputs() const { return {}; }
    virtual std::vector<IAbstractDecodeOutput*> GetDecodeOutputs() const { return {}; }
};
using IAbstractEncodeDevice = IAbstractDevice;
using IAbstractDecodeDevice = IAbstractDevice;
using IAbstractCascadingServer = IAbstractDevice;
using IAbstractEncodeSubsystem = IAbstractDevice;
using IStorageServer = IAbstractDevice;

class IDeviceManagerObserver : public IBaseObserver {
public:
    enum StateType : int {
        DeviceAdded = 0,
        DeviceDeleted = 1,
        DeviceChanged = 2, // name or login data
        LoggedIn = 3,
        LoginFailed = 4,
        LoggedOut = 5, // or the connection was lost
        ElementAdded = 6,
        ElementGone = 7,
        ElementOnline = 8,
        ElementOffline = 9,
        ElementChanged = 10,
    };

    struct Param {
        int Type = DeviceAdded;
        ID DeviceID;
        int Category = -1;
        int ElementKind = 0; // 0 channel, 1 alarm input, 2 decode output
        ID ElementID;
        int FailureKind = 0;
        int FailureCode = 0;
    };

    virtual void UpdateDeviceManagerState(const Param& param) = 0; // on the Notify loop
};

// The devices of one plug-in. Look-ups answer on any thread, null for unknown and for deleted ones.
class IAbstractDeviceManager : public IAbstractEntity {
public:
    enum Kind : int { EncodingDevices = 0, DecodingDevices = 1, CascadingServers = 3 };

    virtual int GetManagerKind() const = 0;
    virtual std::vector<IAbstractDevice*> GetDevices(Device::DeviceCategory category) const = 0;
    virtual IAbstractDevice* FindDevice(ID deviceID, Device::DeviceCategory category) const = 0;
    virtual IAbstractDevice* FindDeviceByUserID(int userID) const = 0;
    virtual IAbstractChannel* FindChannel(ID channelID) const = 0;
    virtual IAbstractAlarmInput* FindAlarmInput(ID alarmInputID) const = 0;
    virtual IAbstractDecodeOutput* FindDecodeOutput(ID decodeOutputID) const = 0;

    // GUI thread.
    virtual IAbstractDevice* AddDevice(const std::string& name, const LoginParamStruct& login) = 0;
    virtual bool ModifyDevice(ID deviceID, const std::string& name, const LoginParamStruct& login) = 0;
    virtual bool DeleteDevice(ID deviceID) = 0;

    virtual bool AddObserver(IDeviceManagerObserver* observer) = 0;
    virtual bool RemoveObserver(IDeviceManagerObserver* observer) = 0;
};
using IAbstractEncodeDeviceManager = IAbstractDeviceManager;
using IAbstractDecodeDeviceManager = IAbstractDeviceManager;
using IAbstractCascadingServerManager = IAbstractDeviceManager;

} // namespace sentrel
