/*
 * Carries out the user interface's requests on groups and on the cameras, alarm inputs and decode
 * outputs in them, through the one CGroupManager. The three kinds of elements share templates for
 * adding, deleting and renaming, and Kind supplies what differs between them. Deleting and
 * renaming look up the object first and hand an error number to Refuse if it is missing; if the
 * change then fails, ShowFailure tells the user. An operation log entry is written only after a
 * change has succeeded. Moves and device imports are passed on to the manager without a message or
 * log entry from here.
 */
#include "ui/GroupOperations/GroupMgrInterface.h"

#include "logical/Entity/GroupManager.h"
#include "platform/modexa/Client.h"

using namespace sentrel;
using Log = OperationLogStruct;

namespace {

CGroupManager& Groups()
{
    return *Rivet::CSingleton<CGroupManager>::Instance();
}

// The false lets a caller report and fail in one statement. The reason shown is that of the last
// failure, so this belongs right after the call that failed.
bool ShowFailure(const std::string& objectName, const QString& headline)
{
    Modexa::ShowLastFailure(QString::fromStdString(objectName), headline, nullptr);
    return false;
}

// What the three kinds of elements differ in.
template <class Node> struct Kind;

// A further kind of element needs a specialisation with these same five members. The messages are
// functions and not constants because tr translates at the moment of the call; a constant set up
// at program start would come before a translator is installed.
template <> struct Kind<CCamera> {
    static constexpr int NotFound = ErrorNo::NoSuchCamera;
    static constexpr auto Describe = &CCamera::GetCameraStruct;
    static constexpr auto WriteLog = &CPublicClientController::WriteEncodeCameraManageLog;
    static QString DeleteFailed() { return QObject::tr("delete camera failed!"); }
    static QString ModifyFailed() { return QObject::tr("modify camera failed!"); }
};

template <> struct Kind<CAlarmInputNode> {
    static constexpr int NotFound = ErrorNo::NoSuchAlarmInput;
    static constexpr auto Describe = &CAlarmInputNode::GetAlarmInputStruct;
    static constexpr auto WriteLog = &CPublicClientController::WriteAlarmInputManageLog;
    static QString DeleteFailed() { return QObject::tr("delete alarm input failed!"); }
    static QString ModifyFailed() { return QObject::tr("modify alarm input failed!"); }
};

template <> struct Kind<CDecodeOutputNode> {
    static constexpr int NotFound = ErrorNo::NoSuchDecodeOutput;
    static constexpr auto Describe = &CDecodeOutputNode::GetDecodeOutputStruct;
    static constexpr auto WriteLog = &CPublicClientController::WriteDecodeOutputManageLog;
    static QString DeleteFailed() { return QObject::tr("delete decode output failed!"); }
    static QString ModifyFailed() { return QObject::tr("modify decode output failed!"); }
};

// Describe and WriteLog are pointers to members, hence std::invoke: the inner call makes the
// node's struct, the outer one passes it to the controller's log method for that kind. The node
// must still know its group and device, so DeleteFromGroup does not use this.
template <class Node> void WriteLog(int type, const Node& node)
{
    std::invoke(Kind<Node>::WriteLog, Modexa::Controller(), type, std::invoke(Kind<Node>::Describe, node));
}

// A null result has already been refused here, so callers just return without reporting again.
Rivet::CScopedRefptr<CGroup> FindGroup(ID groupId)
{
    const auto group = Groups().FindGroup(groupId);
    if (!group)
        Refuse(ErrorNo::NoSuchGroup);
    return group;
}

template <class Node> Rivet::CScopedRefptr<Node> Find(ID nodeId)
{
    const auto node = Groups().Elements<Node>().Find(nodeId);
    if (!node)
        Refuse(Kind<Node>::NotFound);
    return node;
}

// Null has two causes: a missing group, which FindGroup has refused, or an Add that the manager
// did not carry out. The second gets neither a message nor a log entry here, so the caller has to
// handle it.
template <class Node> Rivet::CScopedRefptr<Node> Add(typename Node::ElementType* element, ID groupId, int index)
{
    const auto group = FindGroup(groupId);
    const auto node = group ? Groups().Elements<Node>().Add(*group, element, index) : nullptr;
    if (node)
        WriteLog(Log::ImportStream, *node);
    return node;
}

// The element is looked for in this one group, so an ID that exists only in another group is
// refused with the kind's NotFound.
template <class Node> bool DeleteFromGroup(ID groupId, ID nodeId)
{
    const auto group = FindGroup(groupId);
    if (!group)
        return false;
    const auto node = group->FindElement<Node>(nodeId);
    if (!node)
        return Refuse(Kind<Node>::NotFound);
    const auto record = std::invoke(Kind<Node>::Describe, *node); // a deleted node has forgotten its group and device
    if (!Groups().Elements<Node>().Remove(*group, nodeId))
        return ShowFailure(node->GetName(), Kind<Node>::DeleteFailed());
    std::invoke(Kind<Node>::WriteLog, Modexa::Controller(), Log::ExportStream, record);
    return true;
}

// Works out the group from the node, for callers that know the element alone. The checks, the
// message and the log entry are those of DeleteFromGroup.
template <class Node> bool Delete(ID nodeId)
{
    const auto node = Find<Node>(nodeId);
    return node && DeleteFromGroup<Node>(node->GetGroupID(), nodeId);
}

template <class Node> bool ModifyName(ID nodeId, const QString& name)
{
    const auto node = Find<Node>(nodeId);
    if (!node)
        return false;
    if (!node->SetName(name.toStdString()))
        return ShowFailure(node->GetName(), Kind<Node>::ModifyFailed());
    // Logged after the change, so the entry describes the node under its new name. ModifyGroupName
    // differs: it logs the former one.
    WriteLog(Log::ModifyStream, *node);
    return true;
}

// Unlike ModifyName, a restore that fails returns false without showing a message.
template <class Node> bool RestoreName(ID nodeId)
{
    const auto node = Find<Node>(nodeId);
    if (!node || !node->RestoreDefaultName())
        return false;
    WriteLog(Log::ModifyStream, *node);
    return true;
}

} // namespace

bool CGroupMgrInterface::ImportDevice(ID deviceId, const std::string& pluginId, Device::DeviceCategory category)
{
    return Groups().ImportDevice(deviceId, pluginId, category, false);
}

// When no group has the name, *groupId is left as it was, so read it only after true.
bool CGroupMgrInterface::GetGroupIDByName(const QString& name, ID* groupId)
{
    const auto group = Groups().FindGroupByName(name.toStdString());
    if (!group)
        return Refuse(ErrorNo::NoSuchGroup);
    *groupId = group->GetID();
    return true;
}

// On failure the user is told here and the result is null. The message carries no object name,
// since there is no group to name.
Rivet::CScopedRefptr<CGroup> CGroupMgrInterface::AddGroup(const QString& name, int index)
{
    const auto group = Groups().AddGroup(name.toStdString(), index);
    if (group)
        Modexa::Controller().WriteGroupManageLog(Log::AddGroup, name.toStdString());
    else
        ShowFailure({}, QObject::tr("create group failed!"));
    return group;
}

bool CGroupMgrInterface::DeleteGroup(ID groupId)
{
    const auto group = FindGroup(groupId);
    if (!group)
        return false;
    if (!Groups().DeleteGroup(groupId))
        return ShowFailure(group->GetName(), QObject::tr("delete group failed!"));
    // The reference taken above keeps the group object alive after the manager has dropped it, so
    // its name can still be read.
    Modexa::Controller().WriteGroupManageLog(Log::RemoveGroup, group->GetName());
    return true;
}

bool CGroupMgrInterface::ModifyGroupName(ID groupId, const QString& name)
{
    const auto group = FindGroup(groupId);
    if (!group)
        return false;
    // Copied before SetName, because both the failure message and the log entry need the name the
    // user knew.
    const std::string formerName = group->GetName();
    if (!group->SetName(name.toStdString()))
        return ShowFailure(formerName, QObject::tr("modify group failed!"));
    Modexa::Controller().WriteGroupManageLog(Log::ModifyGroup, formerName);
    return true;
}

bool CGroupMgrInterface::SetGroupIndex(ID groupId, int index)
{
    return Groups().SetGroupIndex(groupId, index);
}

void CGroupMgrInterface::MoveGroupsBefore(const std::vector<ID>& groupIds, ID anchorId)
{
    // Before one of the moved groups means before the next that stays.
    const auto groups = Groups().GetGroups();
    // An anchorId that no group has gives the end of the list, so the groups then move behind all
    // others. The loop below skips anchors that are themselves being moved, and may reach the end
    // too.
    auto anchor = std::ranges::find(groups, anchorId, &CGroup::GetID);
    while (anchor != groups.end() && std::ranges::count(groupIds, (*anchor)->GetID()) > 0)
        ++anchor;

    for (const ID groupId : groupIds) {
        const auto group = Groups().FindGroup(groupId);
        if (!group)
            return;
        // Read anew for each group, because every move may shift the anchor.
        const int place = anchor == groups.end() ? int(groups.size()) : (*anchor)->GetSequence();
        // Taking a group out from before the anchor shifts the anchor down by one, hence place -
        // 1. With A B C D at 0 to 3, moving A and C before D sets A to 2, giving B C A D, then C
        // to 2, giving B A C D: they stay in the order of groupIds.
        SetGroupIndex(groupId, group->GetSequence() < place ? place - 1 : place);
    }
}

Rivet::CScopedRefptr<CCamera> CGroupMgrInterface::AddCamera(IAbstractChannel* channel, ID groupId, int index)
{
    return Add<CCamera>(channel, groupId, index);
}

bool CGroupMgrInterface::DeleteCamera(ID cameraId)
{
    return Delete<CCamera>(cameraId);
}

bool CGroupMgrInterface::DeleteCameraFromGroup(ID groupId, ID cameraId)
{
    return DeleteFromGroup<CCamera>(groupId, cameraId);
}

bool CGroupMgrInterface::ModifyCameraName(ID cameraId, const QString& name)
{
    return ModifyName<CCamera>(cameraId, name);
}

// The manager's answer is returned as it is; a caller that wants a message on failure must show
// it.
bool CGroupMgrInterface::MoveCamera(ID cameraId, ID sourceGroupId, ID targetGroupId, int index)
{
    return Groups().MoveCamera(cameraId, sourceGroupId, targetGroupId, index);
}

bool CGroupMgrInterface::RestoreCameraName(ID cameraId)
{
    return RestoreName<CCamera>(cameraId);
}

Rivet::CScopedRefptr<CAlarmInputNode> CGroupMgrInterface::AddAlarmInput(
    IAbstractAlarmInput* alarmInput, ID groupId, int index)
{
    return Add<CAlarmInputNode>(alarmInput, groupId, index);
}

bool CGroupMgrInterface::DeleteAlarmInput(ID nodeId)
{
    return Delete<CAlarmInputNode>(nodeId);
}

// For callers that know the group. DeleteAlarmInput asks the node for it instead.
bool CGroupMgrInterface::DeleteAlarmInputFromGroup(ID groupId, ID nodeId)
{
    return DeleteFromGroup<CAlarmInputNode>(groupId, nodeId);
}

bool CGroupMgrInterface::ModifyAlarmInputName(ID nodeId, const QString& name)
{
    return ModifyName<CAlarmInputNode>(nodeId, name);
}

bool CGroupMgrInterface::MoveAlarmInput(ID nodeId, ID sourceGroupId, ID targetGroupId, int index)
{
    return Groups().MoveAlarmInput(nodeId, sourceGroupId, targetGroupId, index);
}

bool CGroupMgrInterface::RestoreAlarmInputName(ID nodeId)
{
    return RestoreName<CAlarmInputNode>(nodeId);
}

Rivet::CScopedRefptr<CDecodeOutputNode> CGroupMgrInterface::AddDecodeOutput(
    IAbstractDecodeOutput* decodeOutput, ID groupId, int index)
{
    return Add<CDecodeOutputNode>(decodeOutput, groupId, index);
}

bool CGroupMgrInterface::DeleteDecodeOutput(ID nodeId)
{
    return Delete<CDecodeOutputNode>(nodeId);
}

// Fails if the node is not in the given group, even if it exists elsewhere.
bool CGroupMgrInterface::DeleteDecodeOutputFromGroup(ID groupId, ID nodeId)
{
    return DeleteFromGroup<CDecodeOutputNode>(groupId, nodeId);
}

bool CGroupMgrInterface::ModifyDecodeOutputName(ID nodeId, const QString& name)
{
    return ModifyName<CDecodeOutputNode>(nodeId, name);
}

bool CGroupMgrInterface::MoveDecodeOutput(ID nodeId, ID sourceGroupId, ID targetGroupId, int index)
{
    return Groups().MoveDecodeOutput(nodeId, sourceGroupId, targetGroupId, index);
}
