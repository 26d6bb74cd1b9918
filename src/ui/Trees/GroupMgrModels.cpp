/*
 * Builds the models that show the groups of CGroupManager, with a model of its own for each group.
 * A derived class hands its kind of group model to CBaseGroupMgrModel as a maker function, which
 * CreateGroupModel calls. Notices from the manager enter through CNotices and go on to the
 * abstract base; OnDeviceImportGroupEvent, connected to SignalGroupMgrEvent, turns the import
 * events into two signals with a result. The lookups read an ID from a row and find the entity in
 * the manager or in the group's model.
 */
#include "ui/Trees/GroupMgrModels.h"

#include "logical/Entity/GroupManager.h"
#include "ui/Trees/GroupModels.h"
#include "ui/Trees/Observation.h"
#include "ui/Trees/RowId.h"

using namespace sentrel;
using Modexa::CGroupMgrEvent;
using Rivet::CScopedRefptr;

// Passed to the base constructor, which adds the first groups before the derived class exists and
// so couldn't use an override there.
template <class Model>
static Modexa::CAbstractGroupModel* MakeGroupModel(const CScopedRefptr<CGroup>& group, QObject* parent)
{
    return new Model(group, parent);
}

// Observes in the model's place: pages derive from the models, and a notice may come while such a class is being built.
class CBaseGroupMgrModel::CNotices final : public IGroupManagerObserver {
public:
    explicit CNotices(CBaseGroupMgrModel& model)
        : m_model(model)
    {
    }

private:
    void GroupManagerStateChanged(const Param& param) override
    {
        // The qualified name makes this a non-virtual call: the abstract base's version runs, even
        // if a derived class overrides it.
        m_model.CAbstractGroupManagerModel::GroupManagerStateChanged(param);
    }

    // Must stand before m_observation, as a notice needs this reference from the moment the
    // observation begins.
    CBaseGroupMgrModel& m_model;
    const CObservation<CGroupManager, IGroupManagerObserver> m_observation{Rivet::The<CGroupManager>(), *this};
};

CBaseGroupMgrModel::CBaseGroupMgrModel(GroupModelMaker makeGroupModel, QObject* parent)
    : CAbstractGroupManagerModel(parent)
    , m_makeGroupModel(makeGroupModel)
    , m_notices(std::make_unique<CNotices>(*this))
{
    setColumnCount(1);
    connect(this, &CBaseGroupMgrModel::SignalGroupMgrEvent, this, &CBaseGroupMgrModel::OnDeviceImportGroupEvent);
    // The maker is set by now, which CreateGroupModel relies on for these groups.
    for (const auto& group : Rivet::The<CGroupManager>().GetGroups())
        AddGroupModel(group->GetID());
}

// Defined here because unique_ptr needs the complete CNotices to delete it.
CBaseGroupMgrModel::~CBaseGroupMgrModel() = default;

QModelIndex CBaseGroupMgrModel::GetGroupIndexByGroupID(ID groupId) const
{
    // Looks at the top rows only, as MatchRecursive isn't given, and stops at the first hit. In an
    // empty model the start index is invalid, nothing is found, and value(0) gives an invalid
    // index.
    return match(index(0, 0), ItemRole::GroupId, groupId.AsUnsigned(), 1, Qt::MatchExactly).value(0);
}

Modexa::CAbstractGroupModel* CBaseGroupMgrModel::CreateGroupModel(ID groupId)
{
    const auto group = Rivet::The<CGroupManager>().FindGroup(groupId);
    // Null when the manager has no such group.
    return group ? m_makeGroupModel(group, this) : nullptr;
}

void CBaseGroupMgrModel::OnDeviceImportGroupEvent(const CGroupMgrEvent& event)
{
    const int state = event.GetStateType();
    if (state != CGroupMgrEvent::DeviceImported && state != CGroupMgrEvent::DeviceImportedFailed)
        return;
    // Filled by position, so the order must be that of the struct's fields. The compiler wouldn't
    // notice two fields of the same type being swapped, such as a list of imported elements and
    // its list of failures.
    const DeviceImportGroupResult result{event.DeviceId(), event.DevicePID(), event.GetCreateGroupName(),
        event.GetImportedCameras(), event.GetFailedImportCameras(), event.GetImportedAlarmInputs(),
        event.GetFailedImportedAlarmInputs(), event.GetImportedDecodeOutputs(), event.GetFailedImportedDecodeOutputs(),
        event.GetErrorCode().first, event.GetErrorCode().second};
    // Both signals carry the full result, so the lists of failed elements are there after a
    // success too.
    if (state == CGroupMgrEvent::DeviceImported)
        emit SignalDeviceImportGroupSucceed(result);
    else
        emit SignalDeviceImportGroupFailed(result);
}

CGroupMgrModel::CGroupMgrModel(QObject* parent)
    : CBaseGroupMgrModel(MakeGroupModel<CGroupWholeModel>, parent)
{
}

QStandardItemModel* CGroupMgrModel::GetGroupModel(const QModelIndex& node) const
{
    // The node is an index of this model, but the group's model knows only its own, hence
    // MapToSource below. A node that belongs to no CGroupWholeModel gives null.
    const auto* group = qobject_cast<CGroupWholeModel*>(GetSourceModel(node));
    return group ? group->GetElementListModel(MapToSource(node)) : nullptr;
}

CScopedRefptr<CCamera> CGroupMgrModel::GetCamera(const QModelIndex& index)
{
    return CEncodeGroupMgrModel::GetCamera(index);
}

CScopedRefptr<CAlarmInputNode> CGroupMgrModel::GetAlarmInput(const QModelIndex& index)
{
    // Asks the manager and not the group's model, so the ID in the row is all that is needed.
    return Rivet::The<CGroupManager>().FindAlarmInput(RowId(index, ItemRole::AlarmInputId));
}

CScopedRefptr<CDecodeOutputNode> CGroupMgrModel::GetDecodeOutput(const QModelIndex& index)
{
    return Rivet::The<CGroupManager>().FindDecodeOutput(RowId(index, ItemRole::DecodeOutputId));
}

CEncodeGroupMgrModel::CEncodeGroupMgrModel(QObject* parent)
    : CBaseGroupMgrModel(MakeGroupModel<CEncodeGroupModel>, parent)
{
}

CScopedRefptr<CCamera> CEncodeGroupMgrModel::GetCamera(const QModelIndex& index)
{
    return FindCamera(RowId(index, ItemRole::CameraId));
}

CScopedRefptr<CCamera> CEncodeGroupMgrModel::FindCamera(ID cameraId)
{
    return Rivet::The<CGroupManager>().FindCamera(cameraId);
}

CAlarmInputGroupMgrModel::CAlarmInputGroupMgrModel(QObject* parent)
    : CBaseGroupMgrModel(MakeGroupModel<CAlarmInputGroupModel>, parent)
{
}

CScopedRefptr<CAlarmInputNode> CAlarmInputGroupMgrModel::GetAlarmInput(const QModelIndex& index) const
{
    // Goes through the group's own model, so the input is found only while it has a row there; an
    // index outside such a group gives null.
    const auto* group = qobject_cast<CAlarmInputGroupModel*>(GetSourceModel(index));
    return group ? group->FindAlarmInput(RowId(index, ItemRole::AlarmInputId)) : nullptr;
}

CScopedRefptr<CAlarmInputNode> CAlarmInputGroupMgrModel::FindAlarmInput(ID nodeId)
{
    // Finds an input of any group by its ID, whether or not this model shows it.
    return Rivet::The<CGroupManager>().FindAlarmInput(nodeId);
}

CDecodeGroupMgrModel::CDecodeGroupMgrModel(QObject* parent)
    : CBaseGroupMgrModel(MakeGroupModel<CDecodeOutputGroupModel>, parent)
{
}

CScopedRefptr<CDecodeOutputNode> CDecodeGroupMgrModel::GetDecodeOutput(const QModelIndex& index) const
{
    // As with alarm inputs, the index must be one of this model, and the output must have a row in
    // its group.
    const auto* group = qobject_cast<CDecodeOutputGroupModel*>(GetSourceModel(index));
    return group ? group->FindDecodeOutput(RowId(index, ItemRole::DecodeOutputId)) : nullptr;
}
