#include "logical/Entity/DecodeOutputNode.h"

#include "logical/Entity/Group.h"

namespace sentrel {

DecodeOutputStruct CDecodeOutputNode::GetDecodeOutputStruct() const
{
    auto record = DescribeNode<DecodeOutputStruct>();
    record.DecodeOutputID = GetID();
    record.DecodeOutputName = GetName();
    record.DecodeOutputNo = GetDecodeOutputNo();
    record.Online = IsOnline();
    return record;
}

int CDecodeOutputNode::GetDecodeOutputNo() const
{
    return Ask(&IAbstractDecodeOutput::GetDecodeOutputNo, -1);
}
bool CDecodeOutputNode::IsOnline() const
{
    return Ask(&IAbstractDecodeOutput::IsOnline, false);
}

void CDecodeOutputNode::TellState(int type)
{
    Tell(&IDecodeOutputObserver::UpdateDecodeOutputState, {type, GetID()});
}

void CDecodeOutputNode::TellNameChanged()
{
    TellState(IDecodeOutputObserver::NameChanged);
}

} // namespace sentrel
