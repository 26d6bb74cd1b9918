/*
 * Follows the group manager's notices with one child model for each group. A notice is posted to
 * the GUI thread, where Follow first brings m_order up to date and then adds, removes or moves the
 * child model; the position of a model is derived from m_order, so that order of steps matters.
 */
#include "platform/modexa/models/AbstractGroupManagerModel.h"

#include "platform/modexa/models/AbstractGroupModel.h"
#include "platform/modexa/models/ModelUpdates.h"

namespace Modexa {

using namespace sentrel;

CAbstractGroupManagerModel::CAbstractGroupManagerModel(QObject* parent)
    : CCombinationModel(parent)
{
}

void CAbstractGroupManagerModel::AddGroupModel(ID groupId)
{
    m_order.Append(groupId);
    AddModel(CreateGroupModel(groupId));
}

void CAbstractGroupManagerModel::GroupManagerStateChanged(const IGroupManagerObserver::Param& param)
{
    // The lambda holds a copy of param, as the caller's object may be gone when it runs.
    CModelUpdates::Post(*this, [this, param] { Follow(param); });
}

void CAbstractGroupManagerModel::Follow(const IGroupManagerObserver::Param& param)
{
    // Looked up before the change; it is null for a group that has no model yet.
    CAbstractGroupModel* present = FindGroupModel(param.GroupID);
    switch (param.Type) {
    case IGroupManagerObserver::GroupAdded:
        m_order.Insert(param.GroupID, param.Index);
        Place(CreateGroupModel(param.GroupID), param.GroupID);
        break;
    case IGroupManagerObserver::GroupDeleted:
        m_order.Remove(param.GroupID);
        RemoveModel(present);
        delete present;
        break;
    case IGroupManagerObserver::OrderChanged:
        m_order.Remove(param.GroupID);
        m_order.Insert(param.GroupID, param.Index);
        // The same model is put back in, so its items outlive the move.
        RemoveModel(present);
        Place(present, param.GroupID);
        break;
    default:
        break;
    }
    // Comes last, so after a deletion listeners no longer find the model.
    emit SignalGroupMgrEvent(CGroupMgrEvent(param));
}

CAbstractGroupModel* CAbstractGroupManagerModel::FindGroupModel(ID groupId) const
{
    QVector<QStandardItemModel*> models;
    GetAllModels(models);
    for (QStandardItemModel* model : models) {
        auto* group = qobject_cast<CAbstractGroupModel*>(model);
        if (group && group->GroupID() == groupId)
            return group;
    }
    return nullptr;
}

// A null model, of a group deleted meanwhile, gets no place, though its id stays in m_order.
void CAbstractGroupManagerModel::Place(CAbstractGroupModel* model, ID groupId)
{
    if (model)
        InsertModel(m_order.CountRowsBefore(groupId, [this](ID id) { return FindGroupModel(id); }), model);
}

} // namespace Modexa
