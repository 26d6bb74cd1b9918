/*
 * Gives cameras and alarm inputs one shared set of linkage parameters with all its flags on.
 */
#include "ui/GroupOperations/DefaultLinkage.h"

#include "api/Linkages.h"
#include "logical/Entity/Group.h"

using namespace sentrel;

static const ClientLinkageParam AllActions(true, true, true, true, true, -1);

bool SetDefaultLinkage(CCamera& camera)
{
    IAbstractChannel* channel = camera.GetElement();
    // A camera without its channel fails as deleted, before anything is set.
    return channel ? channel->SetEventParams(ClientEvent::OfCameras, AllActions) : Refuse(ErrorNo::Deleted);
}

bool SetDefaultLinkage(CAlarmInputNode& alarmInput)
{
    return alarmInput.SetEventParam(ClientEvent::AlarmInputEvent, &AllActions);
}
