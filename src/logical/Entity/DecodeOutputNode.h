#pragma once

#include "logical/Entity/GroupNode.h"

namespace sentrel {

class CDecodeOutputNode
    : public CGroupNode<CDecodeOutputNode, IDecodeOutput, IAbstractDecodeOutput, IDecodeOutputObserver> {
public:
    explicit CDecodeOutputNode(const NodeRow& row)
        : CGroupNode(DecodeOutputTable, row)
    {
    }

    DecodeOutputStruct GetDecodeOutputStruct() const override;
    int GetDecodeOutputNo() const override;
    bool IsOnline() const override;

    void TellState(int type);

private:
    void TellNameChanged() override;
};

} // namespace sentrel
