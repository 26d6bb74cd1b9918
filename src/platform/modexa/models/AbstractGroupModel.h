#pragma once

#include "api/Id.h"
#include "platform/toolkit/CombinationModel.h"

namespace Modexa {

// The rows of one group. Its items and element lists follow the group, it observes nothing itself.
class CAbstractGroupModel : public SentrelGUIToolkit::CCombinationModel {
    Q_OBJECT

public:
    CAbstractGroupModel(sentrel::ID groupId, QObject* parent)
        : CCombinationModel(parent)
        , m_groupId(groupId)
    {
    }

    sentrel::ID GroupID() const { return m_groupId; }

private:
    const sentrel::ID m_groupId;
};

} // namespace Modexa
