#include "ui/Groups/GroupMgrInterface.h"

#include "logical/Entity/GroupManager.h"
#include "platform/modexa/Client.h"

using namespace sentrel;
using Log = OperationLogStruct;

namespace {

bool ShowFailure(const std::string& objectName, const QString& headline)
{
    Modexa::ShowLastFailure(QString::fromStdString(objectName), headline, nullptr);
    return false;
}

// What the three kinds of elements differ in.
template <class Node> struct Kind;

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

template <class Node> void WriteLog(int type, const Node& node)
{
    std::invoke(Kind<Node>::WriteLog, Modexa::Controller(), type, std::invoke(Kind<Node>::Describe, node));
}

Rivet::CScopedRefptr<CGroup> FindGroup(ID groupId)
{
    const auto group = Rivet::The<CGroupManager>().FindGroup(groupId);
    if (!group)
        Refuse(ErrorNo::NoSuchGroup);
    return group;
}

template <class Node> Rivet::CScopedRefptr<Node> Find(ID nodeId)
{
    const auto node = Rivet::The<CGroupManager>().Elements<Node>().Find(nodeId);
    if (!node)
        Refuse(Kind<Node>::NotFound);
    return node;
}

template <class Node> bool Delete(const std::vector<ID>& nodeIds)
{
    std::vector<decltype(std::invoke(Kind<Node>::Describe, std::declval<Node>()))>
        records; // a deleted node forgets them
    std::string name;
    for (const ID id : nodeIds) {
        if (const auto node = Rivet::The<CGroupManager>().Elements<Node>().Find(id)) {
            records.push_back(std::invoke(Kind<Node>::Describe, *node));
            name = node->GetName();
        }
    }
    if (records.empty())
        return Refuse(Kind<Node>::NotFound);
    if (!Rivet::The<CGroupManager>().Elements<Node>().Remove(nodeIds))
        return ShowFailure(records.size() == 1 ? name : std::string(), Kind<Node>::DeleteFailed());
    for (const auto& record : records)
        std::invoke(Kind<Node>::WriteLog, Modexa::Controller(), Log::ExportStream, record);
    return true;
}

template <class Node> bool ModifyName(ID nodeId, const QString& name)
{
    const auto node = Find<Node>(nodeId);
    if (!node || !node->SetName(name.toStdString()))
        return ShowFailure(node ? node->GetName() : std::string(), Kind<Node>::ModifyFailed());
    WriteLog(Log::ModifyStream, *node);
    return true;
}

template <class Node> bool RestoreName(ID nodeId)
{
    const auto node = Find<Node>(nodeId);
    if (!node || !node->RestoreDefaultName())
        return false;
    WriteLog(Log::ModifyStream, *node);
    return true;
}

} // namespace

bool CGroupMgrInterface::ImportDevices(const std::vector<const IAbstractDevice*>& devices)
{
    return Rivet::The<CGroupManager>().ImportDevices(devices);
}

bool CGroupMgrInterface::GetGroupIDByName(const QString& name, ID* groupId)
{
    const auto group = Rivet::The<CGroupManager>().FindGroupByName(name.toStdString());
    if (!group)
        return Refuse(ErrorNo::NoSuchGroup);
    *groupId = group->GetID();
    return true;
}

Rivet::CScopedRefptr<CGroup> CGroupMgrInterface::AddGroup(const QString& name, int index)
{
    const auto group = Rivet::The<CGroupManager>().AddGroup(name.toStdString(), index);
    if (group)
        Modexa::Controller().WriteGroupManageLog(Log::AddGroup, name.toStdString());
    else
        ShowFailure({}, QObject::tr("create group failed!"));
    return group;
}

bool CGroupMgrInterface::DeleteGroups(const std::vector<ID>& groupIds)
{
    std::vector<std::string> names;
    for (const ID groupId : groupIds) {
        if (const auto group = Rivet::The<CGroupManager>().FindGroup(groupId))
            names.push_back(group->GetName());
    }
    if (names.empty())
        return Refuse(ErrorNo::NoSuchGroup);
    if (!Rivet::The<CGroupManager>().DeleteGroups(groupIds))
        return ShowFailure(names.size() == 1 ? names.front() : std::string(), QObject::tr("delete group failed!"));
    for (const std::string& name : names)
        Modexa::Controller().WriteGroupManageLog(Log::RemoveGroup, name);
    return true;
}

bool CGroupMgrInterface::ModifyGroupName(ID groupId, const QString& name)
{
    const auto group = FindGroup(groupId);
    const std::string formerName = group ? group->GetName() : std::string();
    if (!group || !group->SetName(name.toStdString()))
        return ShowFailure(formerName, QObject::tr("modify group failed!"));
    Modexa::Controller().WriteGroupManageLog(Log::ModifyGroup, formerName);
    return true;
}

bool CGroupMgrInterface::SetGroupIndex(ID groupId, int index)
{
    return Rivet::The<CGroupManager>().SetGroupIndex(groupId, index);
}

void CGroupMgrInterface::MoveGroupsBefore(const std::vector<ID>& groupIds, ID anchorId)
{
    // Before one of the moved groups means before the next that stays.
    const auto groups = Rivet::The<CGroupManager>().GetGroups();
    auto anchor = std::ranges::find(groups, anchorId, &CGroup::GetID);
    while (anchor != groups.end() && std::ranges::count(groupIds, (*anchor)->GetID()) > 0)
        ++anchor;

    for (const ID groupId : groupIds) {
        const auto group = Rivet::The<CGroupManager>().FindGroup(groupId);
        if (!group)
            return;
        const int place = anchor == groups.end() ? int(groups.size()) : (*anchor)->GetSequence();
        SetGroupIndex(groupId, group->GetSequence() < place ? place - 1 : place);
    }
}

template <class Node>
CGroupMgrInterface::Additions<Node> CGroupMgrInterface::Add(
    const std::vector<typename Node::ElementType*>& elements, ID groupId, int index)
{
    const auto group = FindGroup(groupId);
    if (!group)
        return Additions<Node>(elements.size(), {nullptr, Rivet::Error::GetLastError()});
    const Additions<Node> additions = Rivet::The<CGroupManager>().Elements<Node>().Add(*group, elements, index);
    for (const auto& addition : additions) {
        if (addition.Added)
            WriteLog(Log::ImportStream, *addition.Added);
    }
    return additions;
}

template CGroupMgrInterface::Additions<CCamera> CGroupMgrInterface::Add<CCamera>(
    const std::vector<IAbstractChannel*>&, ID, int);
template CGroupMgrInterface::Additions<CAlarmInputNode> CGroupMgrInterface::Add<CAlarmInputNode>(
    const std::vector<IAbstractAlarmInput*>&, ID, int);
template CGroupMgrInterface::Additions<CDecodeOutputNode> CGroupMgrInterface::Add<CDecodeOutputNode>(
    const std::vector<IAbstractDecodeOutput*>&, ID, int);

bool CGroupMgrInterface::DeleteCameras(const std::vector<ID>& cameraIds)
{
    return Delete<CCamera>(cameraIds);
}

bool CGroupMgrInterface::ModifyCameraName(ID cameraId, const QString& name)
{
    return ModifyName<CCamera>(cameraId, name);
}

bool CGroupMgrInterface::MoveCamera(ID cameraId, ID sourceGroupId, ID targetGroupId, int index)
{
    return Rivet::The<CGroupManager>().MoveCamera(cameraId, sourceGroupId, targetGroupId, index);
}

bool CGroupMgrInterface::RestoreCameraName(ID cameraId)
{
    return RestoreName<CCamera>(cameraId);
}

bool CGroupMgrInterface::DeleteAlarmInputs(const std::vector<ID>& nodeIds)
{
    return Delete<CAlarmInputNode>(nodeIds);
}

bool CGroupMgrInterface::ModifyAlarmInputName(ID nodeId, const QString& name)
{
    return ModifyName<CAlarmInputNode>(nodeId, name);
}

bool CGroupMgrInterface::MoveAlarmInput(ID nodeId, ID sourceGroupId, ID targetGroupId, int index)
{
    return Rivet::The<CGroupManager>().MoveAlarmInput(nodeId, sourceGroupId, targetGroupId, index);
}

bool CGroupMgrInterface::RestoreAlarmInputName(ID nodeId)
{
    return RestoreName<CAlarmInputNode>(nodeId);
}

bool CGroupMgrInterface::DeleteDecodeOutputs(const std::vector<ID>& nodeIds)
{
    return Delete<CDecodeOutputNode>(nodeIds);
}

bool CGroupMgrInterface::ModifyDecodeOutputName(ID nodeId, const QString& name)
{
    return ModifyName<CDecodeOutputNode>(nodeId, name);
}

bool CGroupMgrInterface::MoveDecodeOutput(ID nodeId, ID sourceGroupId, ID targetGroupId, int index)
{
    return Rivet::The<CGroupManager>().MoveDecodeOutput(nodeId, sourceGroupId, targetGroupId, index);
}
