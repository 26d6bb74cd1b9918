/*
 * Places a device's alarm input in a group as a node with its own id and name. CGroupNode supplies
 * the link to the element and to the observers; this class adds the alarm input's queries and its
 * notifications.
 */
#pragma once

#include "logical/Entity/GroupNode.h"

namespace sentrel {

class CAlarmInputNode : public CGroupNode<CAlarmInputNode, IAlarmInput, IAbstractAlarmInput, IAlarmInputObserver> {
public:
    explicit CAlarmInputNode(const NodeRow& row)
        : CGroupNode(AlarmInputTable, row)
    {
    }

    AlarmInputStruct GetAlarmInputStruct() const override;
    int GetAlarmInputType() const override;
    int GetAlarmInputNo() const override;
    int GetAlarmInputIndex() const override;
    bool IsOnline() const override;
    bool GetEventParam(ClientLinkageParam* param, int eventType) const override;
    bool SetEventParam(int eventType, const ClientLinkageParam* param) override;

    void TellState(int type);

private:
    void TellNameChanged() override;
};

} // namespace sentrel
