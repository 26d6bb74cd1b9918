/*
 * Holds one alarm as plain data and splits alarms into those of a device and those of one of its
 * parts. CBaseAlarm answers what both have in common and leaves the object's type, id and name to
 * the two derived classes. A producer builds the alarm into an AlarmList, which owns it until the
 * list is handed on to the alarm centre. No lock guards the fields, so setters belong before the
 * alarm is shared between threads.
 */
#pragma once

#include "api/Alarm.h"

#include <memory>

namespace sentrel {

// What all alarms have. Only the factory that builds one and the centre that numbers it write to it.
class CBaseAlarm : public IAlarm {
public:
    CBaseAlarm(Alarm::AlarmType type, ID deviceID, std::string deviceName, Device::DeviceCategory category,
        std::string pluginID, std::int64_t time);

    ID GetAlarmID() const override { return m_alarmID; }
    Alarm::AlarmType GetAlarmType() const override { return m_type; }
    ID GetAbstractDeviceID() const override { return m_deviceID; }
    std::string GetDeviceName() const override { return m_deviceName; }
    Device::DeviceCategory GetDeviceCategory() const override { return m_category; }
    std::string GetPluginID() const override { return m_pluginID; }
    std::int64_t GetAlarmTime() const override { return m_time; }
    std::vector<ID> GetRelatedChannelIDs() const override { return m_relatedChannelIDs; }
    std::string GetRelatedChannelNames() const override { return m_relatedChannelNames; }
    std::string GetRelatedHDDNames() const override { return m_relatedHDDNames; }

    // The constructor takes no number: until this call GetAlarmID returns a default-constructed
    // ID.
    void SetAlarmID(ID alarmID) { m_alarmID = alarmID; }
    void SetRelatedChannels(std::vector<ID> ids, std::string names);
    void SetRelatedHDDNames(std::string names) { m_relatedHDDNames = std::move(names); }

private:
    ID m_alarmID;
    Alarm::AlarmType m_type;
    ID m_deviceID;
    std::string m_deviceName;
    Device::DeviceCategory m_category;
    std::string m_pluginID;
    std::int64_t m_time;
    // May hold ids while m_relatedChannelNames is empty: BuildSensorOfCamera sets the camera's id
    // and no name. Don't expect one name for each id.
    std::vector<ID> m_relatedChannelIDs;
    std::string m_relatedChannelNames;
    std::string m_relatedHDDNames;
};

using AlarmList = std::vector<std::unique_ptr<CBaseAlarm>>;

// An alarm of the device itself.
class CNoneObjectAlarm final : public CBaseAlarm {
public:
    using CBaseAlarm::CBaseAlarm;

    // Id and name stay empty here, so code that handles mixed alarms must look at the object type
    // before it uses them.
    ObjectType GetObjectType() const override { return DeviceItself; }
    ID GetObjectID() const override { return {}; }
    std::string GetObjectName() const override { return {}; }
};

// An alarm of one part of a device.
template <IAlarm::ObjectType Kind> class CObjectAlarm final : public CBaseAlarm {
public:
    CObjectAlarm(Alarm::AlarmType type, ID deviceID, std::string deviceName, Device::DeviceCategory category,
        std::string pluginID, std::int64_t time, ID objectID, std::string objectName)
        : CBaseAlarm(type, deviceID, std::move(deviceName), category, std::move(pluginID), time)
        , m_objectID(objectID)
        , m_objectName(std::move(objectName))
    {
    }

    // Comes from the template argument, not from a field: a CFanAlarm answers Fan for its whole
    // life.
    ObjectType GetObjectType() const override { return Kind; }
    ID GetObjectID() const override { return m_objectID; }
    std::string GetObjectName() const override { return m_objectName; }

private:
    ID m_objectID;
    std::string m_objectName;
};

using CChannelAlarm = CObjectAlarm<IAlarm::Channel>;
using CAlarmInputAlarm = CObjectAlarm<IAlarm::AlarmInput>;
using CSubBoardAlarm = CObjectAlarm<IAlarm::SubBoard>;
using CFanAlarm = CObjectAlarm<IAlarm::Fan>;
using CSubSystemAlarm = CObjectAlarm<IAlarm::SubSystem>;

} // namespace sentrel
