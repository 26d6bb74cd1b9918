#pragma once

#include "api/Alarm.h"
#include "api/ClientLinkageParam.h"

#include <QObject>

struct AlarmInfoStruct {
    int nObjectType = sentrel::IAlarm::DeviceItself;
    sentrel::ID nObjectID; // of a channel or input: that of the group member
    sentrel::ID nAlarmID; // the same for the start and the stop
    int nAlarmType = sentrel::Alarm::Sensor;
    sentrel::ID nDeviceID;
    int nDeviceCategory = sentrel::Device::NoDevice;
    std::string strPluginID;
    QString strAlarmDetail;
    std::int64_t llAlarmTime = 0;
    std::vector<sentrel::ID> OtherCameras; // for whoever may not watch the linked one
};

// The start or the stop of an alarm, with what the client is to do about it.
class CAlarmInfoEvent : public QObject {
    Q_OBJECT

public:
    CAlarmInfoEvent(AlarmInfoStruct alarm, const sentrel::ClientLinkageParam& linkage, QString sourceName, bool stopped)
        : m_alarmInfo(std::move(alarm))
        , m_linkageParam(linkage)
        , m_sourceName(std::move(sourceName))
        , m_isStopped(stopped)
    {
    }

    AlarmInfoStruct GetAlarmInfo() const { return m_alarmInfo; }
    sentrel::ClientLinkageParam GetLinkageParam() const { return m_linkageParam; }
    QString GetSourceName() const { return m_sourceName; } // the device's
    bool IsStopped() const { return m_isStopped; }

private:
    AlarmInfoStruct m_alarmInfo;
    sentrel::ClientLinkageParam m_linkageParam;
    QString m_sourceName;
    bool m_isStopped;
};
