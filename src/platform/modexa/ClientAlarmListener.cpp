#include "platform/modexa/ClientAlarmListener.h"

#include "platform/modexa/ClientAlarmEventPool.h"
#include "platform/modexa/PublicClientController.h"

namespace Modexa {

using namespace sentrel;

CClientAlarmListener::CClientAlarmListener(CPublicClientController& controller)
    : m_controller(controller)
{
    m_controller.GetServices().AlarmCenter->RegisterListener(this);
}

CClientAlarmListener::~CClientAlarmListener()
{
    m_controller.GetServices().AlarmCenter->UnregisterListener(this);
}

static QString DescribeAlarm(const IAlarm& alarm)
{
    QStringList parts;
    for (const std::string& part :
        {alarm.GetObjectName(), alarm.GetRelatedChannelNames(), alarm.GetRelatedHDDNames()}) {
        if (!part.empty())
            parts.append(QString::fromStdString(part));
    }
    return parts.join(u' ');
}

// The group member that wraps the channel or input: the one that the alarm log names too.
static void FindGroupMember(ClientAlarmValues& values, const IGroupManager& groups)
{
    if (values.ObjectType == IAlarm::Channel) {
        values.ChannelID = values.ObjectID;
        if (const ICamera* camera = groups.GetICameraByChannel(values.ObjectID, values.PluginID))
            values.CameraID = camera->GetID();
    } else if (values.ObjectType == IAlarm::AlarmInput) {
        const IAlarmInput* alarmInput = groups.GetIAlarmInputByDeviceInput(values.ObjectID, values.PluginID);
        if (!alarmInput)
            return;
        values.AlarmInputID = alarmInput->GetID();
        ClientLinkageParam linkage;
        if (alarmInput->GetEventParam(&linkage, ClientEvent::AlarmInputEvent))
            values.LinkCameraID = linkage.nLinkCameraID;
    }
}

void CClientAlarmListener::HandOver(const IAlarm& alarm, bool start)
{
    ClientAlarmValues values;
    values.AlarmStart = start;
    values.AlarmID = alarm.GetAlarmID();
    values.AlarmType = alarm.GetAlarmType();
    values.AlarmTime = alarm.GetAlarmTime();
    values.ObjectType = alarm.GetObjectType();
    values.ObjectID = alarm.GetObjectID();
    values.AbstractDeviceID = alarm.GetAbstractDeviceID();
    values.DeviceCategory = alarm.GetDeviceCategory();
    values.PluginID = alarm.GetPluginID();
    values.AlarmDetail = DescribeAlarm(alarm);

    CPublicClientController* controller = &m_controller;
    QMetaObject::invokeMethod(
        controller,
        [controller, values]() mutable {
            FindGroupMember(values, *controller->GetServices().GroupManager);
            CClientAlarmEventPool event(values);
            emit controller->SignalClientAlarmEvent(&event);
        },
        Qt::QueuedConnection);
}

} // namespace Modexa
