#include "ui/GroupOperations/DefaultLinkage.h"

#include "logical/Entity/Group.h"

using namespace sentrel;

static const ClientLinkageParam AllActions(true, true, true, true, true, -1);

bool SetDefaultLinkage(CCamera& camera)
{
    using namespace ClientEvent;
    static constexpr int Events[] = {
        Tamper, Motion, Pir, VideoException, LineCrossing, Intrusion, Audio, Defocus, Face, SceneChange};
    IAbstractChannel* channel = camera.GetElement();
    return channel ? channel->SetEventParams(Events, AllActions) : Refuse(ErrorNo::Deleted);
}

bool SetDefaultLinkage(CAlarmInputNode& alarmInput)
{
    return alarmInput.SetEventParam(ClientEvent::AlarmInputEvent, &AllActions);
}
