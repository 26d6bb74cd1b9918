#pragma once

#include "api/DeviceCategory.h"
#include "api/Id.h"

#include <cstdint>
#include <string>
#include <vector>

namespace sentrel {

namespace Alarm {

enum AlarmType : int {
    Sensor = 0,
    HddFull = 1,
    VideoLost = 2,
    MotionDetection = 3,
    HddUnformatted = 4,
    HddError = 5,
    VideoTampering = 6,
    VideoStandardMismatch = 7,
    IllegalAccess = 8,
    VideoSignalError = 9,
    RecordError = 10,
    RaidException = 12,
    ResolutionMismatch = 13,
    VcaDetection = 15,
    PoePower = 16,
    BoardRemoved = 300,
    BoardInserted = 301,
    TemperatureHigh = 302,
    TemperatureLow = 303,
    FanException = 304,
    SubSystemException = 305,
    MatrixIllegalAccess = 306,
    OpticalException = 307,
    FrontPanelException = 308,
    UnknownAux = 800,
    PirAux = 801,
    WirelessAux = 802,
    HelpAux = 803,
    VcaTraversePlane = 901,
    VcaEnterArea = 902,
    VcaExitArea = 903,
    VcaIntrusion = 904,
    FaceDetection = 1001,
    Defocus = 1101,
    SceneChange = 1102,
    AudioException = 1201,
    AudioMutation = 1202,
    VideoQuality = 1300,
};

}

// One alarm. Belongs to the alarm centre; a listener keeps no pointer beyond the alarm's stop.
class IAlarm {
public:
    enum ObjectType : int {
        DeviceItself = 0,
        Channel = 1,
        AlarmInput = 2,
        SubBoard = 3,
        Fan = 4,
        SubSystem = 5,
        Optical = 6,
    };

    virtual ~IAlarm() = default;

    virtual ObjectType GetObjectType() const = 0;
    virtual ID GetObjectID() const = 0;
    virtual std::string GetObjectName() const = 0;
    virtual ID GetAlarmID() const = 0;
    virtual Alarm::AlarmType GetAlarmType() const = 0;
    virtual ID GetAbstractDeviceID() const = 0;
    virtual std::string GetDeviceName() const = 0;
    virtual Device::DeviceCategory GetDeviceCategory() const = 0;
    virtual std::string GetPluginID() const = 0;
    virtual std::int64_t GetAlarmTime() const = 0; // the client's clock
    virtual std::vector<ID> GetRelatedChannelIDs() const = 0;
    virtual std::string GetRelatedChannelNames() const = 0;
    virtual std::string GetRelatedHDDNames() const = 0;
};

// Called with the alarm centre's locks held: answers at once and does not call back into the centre.
class IAlarmListener {
public:
    virtual bool IsAlarmTypeFiltered(int alarmType) = 0; // true: not wanted
    virtual bool IsDeviceFiltered(ID deviceID, const std::string& pluginID) = 0;
    virtual bool IsCameraFiltered(ID channelID) = 0;
    virtual bool IsAlarmInputFiltered(ID alarmInputID) = 0;
    virtual void OnAlarmStart(IAlarm* alarm) = 0;
    virtual void OnAlarmStop(IAlarm* alarm) = 0;

protected:
    ~IAlarmListener() = default;
};

class IAlarmCenter {
public:
    virtual ~IAlarmCenter() = default;

    virtual bool RegisterListener(IAlarmListener* listener) = 0;
    virtual bool UnregisterListener(IAlarmListener* listener) = 0; // when it returns, no call runs or follows
};

} // namespace sentrel
