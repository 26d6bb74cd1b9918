#include "ui/AlarmPanel/AlarmEventAlarmListener.h"

#include "platform/modexa/Client.h"
#include "platform/modexa/ClientAlarmEventPool.h"
#include "ui/AlarmPanel/AlarmInfoEvent.h"
#include "ui/AlarmPanel/AlarmTypes.h"

using Modexa::CClientAlarmEventPool;
using Modexa::Controller;

namespace {

// Empty for what nobody knows any more; its alarm is listed all the same.
struct Source {
    std::string DeviceName;
    sentrel::ClientLinkageParam Linkage;
};

template <class Member> Source AskGroupMember(const Member* member, int eventType, sentrel::ID linkedCamera)
{
    Source source;
    if (member && member->GetID() != -1) {
        source.DeviceName = member->GetDeviceName();
        member->GetEventParam(&source.Linkage, eventType);
    }
    if (linkedCamera != -1)
        source.Linkage.nLinkCameraID = linkedCamera;
    return source;
}

// Of a camera's events only tampering and video loss let the operator choose a linked camera. Where another event
// asks for a picture, it is the camera's own.
Source AskCamera(const CClientAlarmEventPool& alarm, int eventType)
{
    using namespace sentrel::ClientEvent;
    Source source =
        AskGroupMember(Controller().GetICameraByID(alarm.GetCameraID()), eventType, alarm.GetLinkCameraID());
    sentrel::ClientLinkageParam& linkage = source.Linkage;
    const bool hasChoice = eventType == Tamper || eventType == VideoException;
    if (!hasChoice && linkage.nLinkCameraID == -1 && (linkage.bAlarmAutoPreview || linkage.bExtraAction))
        linkage.nLinkCameraID = alarm.GetCameraID();
    return source;
}

// The client actions of these events are set for the device, even if the alarm names one of its cameras.
bool IsSetAtDevice(int eventType)
{
    return eventType >= sentrel::ClientEvent::FirstDeviceEvent && eventType <= sentrel::ClientEvent::LastDeviceEvent;
}

Source FindSource(const CClientAlarmEventPool& alarm)
{
    const int eventType = GetAlarmTypeInfo(alarm.GetAlarmType()).LinkageEvent;
    if (alarm.GetCameraID() != -1 && !IsSetAtDevice(eventType))
        return AskCamera(alarm, eventType);
    if (alarm.GetAlarmInputID() != -1)
        return AskGroupMember(
            Controller().GetIAlarmInputByID(alarm.GetAlarmInputID()), eventType, alarm.GetLinkCameraID());
    Source source;
    const auto* device = Controller().GetIDeviceByID(alarm.GetAbstractDeviceID(), alarm.GetDeviceCategory());
    if (device && device->GetID() != -1) {
        source.DeviceName = device->GetName();
        device->GetEventLinkage(&source.Linkage, eventType);
    }
    return source;
}

// A camera stays in its group when its device is deleted.
bool HasPicture(sentrel::ID cameraID)
{
    const sentrel::ICamera* camera = Controller().GetICameraByID(cameraID);
    return camera && camera->GetID() != -1 && camera->GetDeviceID() != -1;
}

sentrel::ID GetObjectID(const CClientAlarmEventPool& alarm)
{
    switch (alarm.GetObjectType()) {
    case sentrel::IAlarm::Channel:
        return alarm.GetCameraID();
    case sentrel::IAlarm::AlarmInput:
        return alarm.GetAlarmInputID();
    default:
        return alarm.GetObjectID();
    }
}

} // namespace

CAlarmEventAlarmListener::CAlarmEventAlarmListener()
{
    connect(&Controller(), &CPublicClientController::SignalClientAlarmEvent, this,
        &CAlarmEventAlarmListener::OnClientAlarmEvent);
}

void CAlarmEventAlarmListener::OnClientAlarmEvent(QObject* object)
{
    const auto* alarm = qobject_cast<const CClientAlarmEventPool*>(object);
    if (!alarm)
        return;
    Source source = FindSource(*alarm);
    if (!HasPicture(source.Linkage.nLinkCameraID))
        source.Linkage.nLinkCameraID = -1; // else a window would open with nothing in it
    const AlarmInfoStruct info{.nObjectType = alarm->GetObjectType(),
        .nObjectID = GetObjectID(*alarm),
        .nAlarmID = alarm->GetAlarmID(),
        .nAlarmType = alarm->GetAlarmType(),
        .nDeviceID = alarm->GetAbstractDeviceID(),
        .nDeviceCategory = alarm->GetDeviceCategory(),
        .strPluginID = alarm->GetPluginID(),
        .strAlarmDetail = alarm->GetAlarmDetail(),
        .llAlarmTime = alarm->GetAlarmTime()};
    CAlarmInfoEvent event(info, source.Linkage, QString::fromStdString(source.DeviceName), !alarm->IsAlarmStart());
    emit SignalAlarmInfoEvent(&event);
}
