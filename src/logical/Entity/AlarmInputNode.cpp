/*
 * Answers for an alarm input in a group by asking the device's own input behind it. The node keeps
 * its id and name, while type, number, index and online state come from that element. When the
 * element is gone, queries fall back to fixed values and event settings are refused with
 * ErrorNo::Deleted.
 */
#include "logical/Entity/AlarmInputNode.h"

#include "logical/Entity/Group.h"

namespace sentrel {

AlarmInputStruct CAlarmInputNode::GetAlarmInputStruct() const
{
    auto record = DescribeNode<AlarmInputStruct>();
    record.AlarmInputID = GetID();
    record.AlarmInputName = GetName();
    record.AlarmInputType = GetAlarmInputType();
    record.AlarmInputNo = GetAlarmInputNo();
    record.Online = IsOnline();
    return record;
}

int CAlarmInputNode::GetAlarmInputType() const
{
    return Ask(&IAbstractAlarmInput::GetAlarmInputType, int(AlarmInputKind::Local));
}

int CAlarmInputNode::GetAlarmInputNo() const
{
    // -1 stands for no number, since the element that knew it is gone.
    return Ask(&IAbstractAlarmInput::GetAlarmInputNo, -1);
}
int CAlarmInputNode::GetAlarmInputIndex() const
{
    return Ask(&IAbstractAlarmInput::GetAlarmInputIndex, -1);
}
bool CAlarmInputNode::IsOnline() const
{
    return Ask(&IAbstractAlarmInput::IsOnline, false);
}

bool CAlarmInputNode::GetEventParam(ClientLinkageParam* param, int eventType) const
{
    // Fetched once and kept, so that the test and the call concern the same pointer.
    const IAbstractAlarmInput* input = GetElement();
    return input ? input->GetEventParam(param, eventType) : Refuse(ErrorNo::Deleted);
}

bool CAlarmInputNode::SetEventParam(int eventType, const ClientLinkageParam* param)
{
    IAbstractAlarmInput* input = GetElement();
    return input ? input->SetEventParam(eventType, param) : Refuse(ErrorNo::Deleted);
}

void CAlarmInputNode::TellState(int type)
{
    Tell(&IAlarmInputObserver::UpdateAlarmInputState, {type, GetID()});
}

void CAlarmInputNode::TellNameChanged()
{
    TellState(IAlarmInputObserver::NameChanged);
}

} // namespace sentrel
