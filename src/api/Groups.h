#pragma once

#include "api/DeviceElements.h"

#include <utility>
#include <vector>

// Groups with their cameras, alarm inputs and decode outputs, as libraries and plug-ins see them.
// A deleted one stays usable: it keeps its id and name and answers the rest like a detached one.
namespace sentrel {

struct Limits {
    static constexpr int Groups = 256;
    static constexpr int ElementsInGroup = 64; // of each kind
    static constexpr int ElementsInSystem = 1024; // of each kind
    static constexpr int Servers = 16; // storage servers, and as many stream-media servers
};

class ICameraObserver : public IBaseObserver {
public:
    enum StateType : int {
        DeviceOnline = 0,
        DeviceOffline = 1,
        ChannelOnline = 2,
        ChannelOffline = 3,
        NameChanged = 4,
        ConnectionChanged = 5,
    };
    struct Param {
        int Type = DeviceOnline;
        ID CameraID;
    };
    virtual void UpdateCameraState(const Param& param) = 0;
};

class IAlarmInputObserver : public IBaseObserver {
public:
    enum StateType : int { Online = 0, Offline = 1, NameChanged = 2, DeviceParametersChanged = 3 };
    struct Param {
        int Type = Online;
        ID AlarmInputID;
    };
    virtual void UpdateAlarmInputState(const Param& param) = 0;
};

class IDecodeOutputObserver : public IBaseObserver {
public:
    enum StateType : int { Online = 0, Offline = 1, NameChanged = 2 };
    struct Param {
        int Type = Online;
        ID DecodeOutputID;
    };
    virtual void UpdateDecodeOutputState(const Param& param) = 0;
};

class IGroupObserver : public IBaseObserver {
public:
    enum StateType : int { NameChanged = 0, ElementAdded = 1, ElementRemoved = 2, ElementMoved = 3 };
    enum Element : int { Camera = 0, AlarmInput = 1, DecodeOutput = 2 };
    struct Param {
        int Type = NameChanged;
        ID GroupID;
        int ElementKind = Camera;
        ID ElementID;
        int Index = -1;
        ID OtherGroupID; // where a moved element came from or went to, -1 when it joined or left for good
    };
    virtual void UpdateGroupState(const Param& param) = 0;
};

class IGroupManagerObserver : public IBaseObserver {
public:
    enum StateType : int {
        GroupAdded = 0,
        GroupDeleted = 1,
        OrderChanged = 2,
        DeviceImported = 3,
        DeviceImportFailed = 4,
    };
    struct Param {
        int Type = GroupAdded;
        ID GroupID;
        int Index = -1;

        // Result of a device import: the nodes that came into the group, or the elements that did not and why.
        ID DeviceID;
        std::string DevicePID;
        std::string CreateGroupName; // empty: no group was made
        std::vector<ID> ImportedCameras;
        std::vector<AbstractChannelStruct> FailedImportCameras;
        std::vector<ID> ImportedAlarmInputs;
        std::vector<AbstractAlarmInputStruct> FailedImportedAlarmInputs;
        std::vector<ID> ImportedDecodeOutputs;
        std::vector<AbstractDecodeOutputStruct> FailedImportedDecodeOutputs;
        int ErrorModule = 0;
        int ErrorCode = 0;
    };
    virtual void GroupManagerStateChanged(const Param& param) = 0;
};

class IGroupElement {
public:
    virtual ~IGroupElement() = default;

    virtual ID GetGroupID() const = 0; // -1 without a group
    virtual std::string GetGroupName() const = 0;
    virtual int GetSequence() const = 0; // display index in the group
};

class ICamera : public IAbstractDeviceElement, public IGroupElement {
public:
    virtual ID GetID() const = 0;
    virtual std::string GetName() const = 0;
    virtual CameraStruct GetCameraStruct() const = 0;

    virtual ID GetChannelID() const = 0;
    virtual int GetChannelNo() const = 0;
    virtual int GetChannelType() const = 0;
    virtual bool IsChannelOnline() const = 0;
    virtual int GetExtraChannelValue2() const = 0;

    virtual int GetProtocolType() const = 0;
    virtual int GetStreamType() const = 0;
    virtual ID GetSMSID() const = 0;
    virtual std::string GetStreamKey() const = 0;
    virtual ID GetStorageServerID() const = 0;

    virtual bool GetEventParam(ClientLinkageParam* param, int eventType) const = 0;
    virtual bool SetEventParam(int eventType, const ClientLinkageParam* param) = 0;
    virtual IPTZState* GetPTZState() = 0; // null while detached

    virtual bool AddObserver(ICameraObserver* observer) = 0;
    virtual bool RemoveObserver(ICameraObserver* observer) = 0;
};

class IAlarmInput : public IAbstractDeviceElement, public IGroupElement {
public:
    virtual ID GetID() const = 0;
    virtual std::string GetName() const = 0;
    virtual AlarmInputStruct GetAlarmInputStruct() const = 0;
    virtual int GetAlarmInputType() const = 0;
    virtual int GetAlarmInputNo() const = 0;
    virtual int GetAlarmInputIndex() const = 0;
    virtual bool IsOnline() const = 0;
    virtual bool GetEventParam(ClientLinkageParam* param, int eventType) const = 0;
    virtual bool SetEventParam(int eventType, const ClientLinkageParam* param) = 0;
    virtual bool AddObserver(IAlarmInputObserver* observer) = 0;
    virtual bool RemoveObserver(IAlarmInputObserver* observer) = 0;
};

class IDecodeOutput : public IAbstractDeviceElement, public IGroupElement {
public:
    virtual ID GetID() const = 0;
    virtual std::string GetName() const = 0;
    virtual DecodeOutputStruct GetDecodeOutputStruct() const = 0;
    virtual int GetDecodeOutputNo() const = 0;
    virtual bool IsOnline() const = 0;
    virtual bool AddObserver(IDecodeOutputObserver* observer) = 0;
    virtual bool RemoveObserver(IDecodeOutputObserver* observer) = 0;
};

class IGroup {
public:
    virtual ~IGroup() = default;

    virtual ID GetID() const = 0;
    virtual std::string GetName() const = 0;
    virtual int GetSequence() const = 0;
    virtual std::vector<ICamera*> GetICameras() const = 0;
    virtual std::vector<IAlarmInput*> GetIAlarmInputs() const = 0;
    virtual std::vector<IDecodeOutput*> GetIDecodeOutputs() const = 0;
    virtual bool AddObserver(IGroupObserver* observer) = 0;
    virtual bool RemoveObserver(IGroupObserver* observer) = 0;
};

class IGroupManager {
public:
    virtual ~IGroupManager() = default;

    virtual std::vector<IGroup*> GetIGroups() const = 0; // display order
    virtual IGroup* GetIGroup(ID groupID) const = 0;
    virtual ICamera* GetICamera(ID cameraID) const = 0;
    virtual IAlarmInput* GetIAlarmInput(ID nodeID) const = 0;
    virtual IDecodeOutput* GetIDecodeOutput(ID nodeID) const = 0;
    virtual ICamera* GetICameraByChannel(ID channelID, const std::string& pid) const = 0;
    virtual IAlarmInput* GetIAlarmInputByDeviceInput(ID alarmInputID, const std::string& pid) const = 0;
    virtual bool AddObserver(IGroupManagerObserver* observer) = 0;
    virtual bool RemoveObserver(IGroupManagerObserver* observer) = 0;
};

} // namespace sentrel
