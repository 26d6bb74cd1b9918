#pragma once

#include "api/Alarm.h"

#include <QObject>
#include <QString>

namespace Modexa {

struct ClientAlarmValues {
    bool AlarmStart = true;
    sentrel::ID AlarmID;
    sentrel::Alarm::AlarmType AlarmType = sentrel::Alarm::Sensor;
    std::int64_t AlarmTime = 0;
    sentrel::IAlarm::ObjectType ObjectType = sentrel::IAlarm::DeviceItself;
    sentrel::ID ObjectID;
    sentrel::ID AbstractDeviceID;
    sentrel::Device::DeviceCategory DeviceCategory = sentrel::Device::NoDevice;
    std::string PluginID;
    sentrel::ID ChannelID; // of the device, not of the group
    sentrel::ID CameraID; // the group members that wrap the channel or input
    sentrel::ID AlarmInputID;
    sentrel::ID LinkCameraID;
    std::vector<sentrel::ID> RelatedCameraIDs; // of an alarm input's own cameras those that are in a group
    QString AlarmDetail;
};

// The start or the end of one alarm, as the pages read it.
class CClientAlarmEventPool : public QObject {
    Q_OBJECT

public:
    explicit CClientAlarmEventPool(const ClientAlarmValues& values)
        : m_values(values)
    {
    }

    bool IsAlarmStart() const { return m_values.AlarmStart; }
    sentrel::ID GetAlarmID() const { return m_values.AlarmID; }
    sentrel::Alarm::AlarmType GetAlarmType() const { return m_values.AlarmType; }
    std::int64_t GetAlarmTime() const { return m_values.AlarmTime; }
    sentrel::IAlarm::ObjectType GetObjectType() const { return m_values.ObjectType; }
    sentrel::ID GetObjectID() const { return m_values.ObjectID; }
    sentrel::ID GetAbstractDeviceID() const { return m_values.AbstractDeviceID; }
    sentrel::Device::DeviceCategory GetDeviceCategory() const { return m_values.DeviceCategory; }
    std::string GetPluginID() const { return m_values.PluginID; }
    sentrel::ID GetChannelID() const { return m_values.ChannelID; }
    sentrel::ID GetCameraID() const { return m_values.CameraID; }
    sentrel::ID GetAlarmInputID() const { return m_values.AlarmInputID; }
    sentrel::ID GetLinkCameraID() const { return m_values.LinkCameraID; }
    const std::vector<sentrel::ID>& GetRelatedCameraIDs() const { return m_values.RelatedCameraIDs; }
    QString GetAlarmDetail() const { return m_values.AlarmDetail; }

private:
    const ClientAlarmValues m_values;
};

} // namespace Modexa
