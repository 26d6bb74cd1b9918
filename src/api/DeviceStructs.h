#pragma once

#include "api/Id.h"

#include <cstdint>
#include <string>

// What dialogs, logs and libraries read of devices and their elements: plain values, copied freely.
namespace sentrel {

// Login modes. A server is asked where the device with a name or serial number is.
namespace LoginBy {
enum : int { Address = 0, AddressServer = 2, DomainServer = 3 };
}

struct LoginParamStruct {
    int LoginMode = LoginBy::Address;
    std::string LoginAddress;
    std::uint16_t LoginPort = 0;
    std::string UserName;
    std::string UserPwd;
    std::string LoginServerID; // the name or serial number that a server is asked for

    bool operator==(const LoginParamStruct&) const = default;
};

struct AbstractDeviceStruct {
    std::string PID; // id of the plug-in that owns the device, empty for the client's own servers
    ID DeviceID;
    std::string DeviceName;
    int DeviceCategory = -1;
    LoginParamStruct LoginParam;
    int UserID = -1;
    std::string SerialNo;
};

struct AbstractElementStruct {
    std::string PID;
    ID DeviceID;
    int UserID = -1;
    std::string DeviceName;
    int DeviceCategory = -1;
    int FirstChannelNo = 1;
};

struct AbstractChannelStruct : AbstractElementStruct {
    ID ChannelID;
    int ChannelType = 0;
    int ChannelNo = -1;
    std::string ChannelName;
};

struct AbstractAlarmInputStruct : AbstractElementStruct {
    ID AlarmInputID;
    int AlarmInputType = 0;
    int AlarmInputNo = -1;
    std::string AlarmInputName;
    bool Online = false;
    int AlarmInputIndex = -1;
};

struct AbstractDecodeOutputStruct : AbstractElementStruct {
    ID DecodeOutputID;
    int DecodeOutputNo = -1;
    std::string DecodeOutputName;
};

struct CameraStruct : AbstractElementStruct {
    ID GroupID;
    std::string GroupName;
    ID CameraID;
    std::string CameraName;
    ID ChannelID;
    int ChannelType = 0;
    int ChannelNo = -1;
    int StreamType = 0;
    int ProtocolType = 0;
    bool Online = false;
    bool ChannelOnline = false;
    std::uint16_t DevicePort = 0; // the port on which the device itself answers
    int IPTalk = 0;
};

struct AlarmInputStruct : AbstractElementStruct {
    ID GroupID;
    std::string GroupName;
    ID AlarmInputID;
    std::string AlarmInputName;
    int AlarmInputType = 0;
    int AlarmInputNo = -1;
    bool Online = false;
};

struct DecodeOutputStruct : AbstractElementStruct {
    ID GroupID;
    std::string GroupName;
    ID DecodeOutputID;
    std::string DecodeOutputName;
    int DecodeOutputNo = -1;
    bool Online = false;
};

struct StreamMediaServerStruct {
    sentrel::ID ID;
    std::string Name;
    std::string Address;
    int Port = 0;
    int Protocol = 0;
};

} // namespace sentrel
