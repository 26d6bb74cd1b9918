#pragma once

#include "platform/modexa/models/GroupEvents.h"
#include "platform/modexa/models/ToldOrder.h"
#include "platform/toolkit/CombinationModel.h"

namespace Modexa {

class CAbstractGroupModel;

// All groups in display order, each a model of its own. The derived class registers this observer with the group
// manager, then adds the groups of that moment; its destructor removes the observer.
class CAbstractGroupManagerModel : public SentrelGUIToolkit::CCombinationModel, public sentrel::IGroupManagerObserver {
    Q_OBJECT

public:
    explicit CAbstractGroupManagerModel(QObject* parent);

    void AddGroupModel(sentrel::ID groupId); // behind the others

    // On the Notify loop; the rows follow on the GUI thread.
    void GroupManagerStateChanged(const sentrel::IGroupManagerObserver::Param& param) override;

signals:
    // After every notice of the group manager, when the rows have followed.
    void SignalGroupMgrEvent(Modexa::CGroupMgrEvent event);

protected:
    // A new child of this model; null when the group has been deleted meanwhile.
    virtual Modexa::CAbstractGroupModel* CreateGroupModel(sentrel::ID groupId) = 0;

private:
    void Follow(const sentrel::IGroupManagerObserver::Param& param);
    CAbstractGroupModel* FindGroupModel(sentrel::ID groupId) const;
    void Place(CAbstractGroupModel* model, sentrel::ID groupId);

    CToldOrder m_order;
};

} // namespace Modexa
