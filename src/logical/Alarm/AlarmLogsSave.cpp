#include "logical/Alarm/AlarmLogsSave.h"

#include "logical/Entity/GroupManager.h"
#include "logical/Local/LocalDataManager.h"
#include "logical/System/SystemManager.h"

namespace sentrel {

int CAlarmLogsSave::GetElementType(int objectType)
{
    switch (objectType) {
    case IAlarm::Channel:
        return LogElement::Camera;
    case IAlarm::AlarmInput:
        return LogElement::AlarmInput;
    case IAlarm::SubBoard:
        return LogElement::SubBoard;
    case IAlarm::Fan:
        return LogElement::Fan;
    case IAlarm::SubSystem:
        return LogElement::SubSystem;
    case IAlarm::Optical:
        return LogElement::Optical;
    default:
        return LogElement::None;
    }
}

template <class Member> static bool NameGroupMember(AlarmLogStruct& row, const Member* member)
{
    if (!member)
        return false;
    row.ElementID = member->GetID();
    row.ElementName = member->GetName();
    row.GroupName = member->GetGroupName();
    return true;
}

// False for a channel or input that no group holds.
static bool NameElement(AlarmLogStruct& row, const IAlarm& alarm)
{
    const CGroupManager& groups = Rivet::The<CGroupManager>();
    row.ElementType = CAlarmLogsSave::GetElementType(alarm.GetObjectType());
    if (row.ElementType == LogElement::Camera)
        return NameGroupMember(row, groups.GetICameraByChannel(alarm.GetObjectID(), alarm.GetPluginID()));
    if (row.ElementType == LogElement::AlarmInput)
        return NameGroupMember(row, groups.GetIAlarmInputByDeviceInput(alarm.GetObjectID(), alarm.GetPluginID()));
    if (row.ElementType != LogElement::None) {
        row.ElementID = alarm.GetObjectID();
        row.ElementName = alarm.GetObjectName();
    }
    return true;
}

void CAlarmLogsSave::OnAlarmStart(IAlarm* alarm)
{
    AlarmLogStruct row;
    if (!NameElement(row, *alarm))
        return;
    row.LogType = alarm->GetAlarmType();
    row.OccurTime = alarm->GetAlarmTime();
    row.DeviceName = alarm->GetDeviceName();
    row.DeviceID = alarm->GetAbstractDeviceID();
    row.DeviceCategory = alarm->GetDeviceCategory();
    row.RelatedChannelNames = alarm->GetRelatedChannelNames();
    row.RelatedHDDNames = alarm->GetRelatedHDDNames();
    int role = 0;
    Rivet::The<CSystemManager>().GetUserConfig()->GetCurrentUserInfo(row.UserID, row.UserName, role);
    Rivet::The<CLocalDataManager>().GetLocalLog()->AddAlarmLog(row);
}

} // namespace sentrel
