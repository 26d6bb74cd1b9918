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
    std::vector<sentrel::ID> OtherCameras;
};

bool IsOnline(sentrel::ID cameraID)
{
    const sentrel::ICamera* camera = Controller().GetICameraByID(cameraID);
    return camera && camera->GetUserID() != -1 && camera->IsChannelOnline();
}

// Where an event asks for a picture and no linked camera was chosen, it is that of one of its own cameras: the first
// that is on line.
template <class Member>
Source AskGroupMember(
    const Member* member, int eventType, sentrel::ID linkedCamera, std::vector<sentrel::ID> ownCameras)
{
    Source source;
    if (member && member->GetID() != -1) {
        source.DeviceName = member->GetDeviceName();
        member->GetEventParam(&source.Linkage, eventType);
    }
    sentrel::ClientLinkageParam& linkage = source.Linkage;
    if (linkedCamera != -1)
        linkage.nLinkCameraID = linkedCamera;
    const bool isLinked = Controller().GetICameraByID(linkage.nLinkCameraID) != nullptr;
    if (!isLinked && !ownCameras.empty() && (linkage.bAlarmAutoPreview || linkage.bExtraAction)) {
        std::ranges::stable_partition(ownCameras, IsOnline);
        linkage.nLinkCameraID = ownCameras.front();
        source.OtherCameras.assign(ownCameras.begin() + 1, ownCameras.end());
    }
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
        return AskGroupMember(Controller().GetICameraByID(alarm.GetCameraID()), eventType, alarm.GetLinkCameraID(),
            {alarm.GetCameraID()});
    if (alarm.GetAlarmInputID() != -1)
        return AskGroupMember(Controller().GetIAlarmInputByID(alarm.GetAlarmInputID()), eventType,
            alarm.GetLinkCameraID(), alarm.GetRelatedCameraIDs());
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
        .llAlarmTime = alarm->GetAlarmTime(),
        .OtherCameras = std::move(source.OtherCameras)};
    CAlarmInfoEvent event(info, source.Linkage, QString::fromStdString(source.DeviceName), !alarm->IsAlarmStart());
    emit SignalAlarmInfoEvent(&event);
}
