#include "logical/Entity/GroupManager.h"

#include "api/Device.h"
#include "api/GuiThread.h"
#include "api/Linkages.h"
#include "logical/Entity/DatabaseSession/GroupingSession.h"
#include "logical/Entity/DeviceManagerRegistry.h"
#include "platform/common/Refuse.h"

namespace sentrel {

void CGroupManager::Load()
{
    std::unordered_map<int, CGroup*> groups;
    for (const GroupingSession::Row& row : GroupingSession::Query()) {
        m_groups.push_back(std::make_shared<CGroup>(row.ID, row.Name));
        groups.emplace(row.ID, m_groups.back().get());
    }
    RenumberLocked();
    std::apply([&](auto&... elements) { (elements.Load(groups), ...); }, m_elements);
}

void CGroupManager::Unload()
{
    std::apply([](auto&... elements) { (elements.Clear(), ...); }, m_elements);
    std::vector<Rivet::CScopedRefptr<CGroup>> groups; // they end without the lock: each waits for its observers
    std::vector<Rivet::CScopedRefptr<CGroup>> deletedGroups;
    const std::unique_lock lock(GroupMutex());
    groups.swap(m_groups);
    deletedGroups.swap(m_deletedGroups);
}

std::vector<Rivet::CScopedRefptr<CGroup>> CGroupManager::GetGroups() const
{
    const std::shared_lock lock(GroupMutex());
    return m_groups;
}

Rivet::CScopedRefptr<CGroup> CGroupManager::FindGroup(ID id) const
{
    const std::shared_lock lock(GroupMutex());
    const auto found =
        std::find_if(m_groups.begin(), m_groups.end(), [id](const auto& group) { return group->GetID() == id; });
    return found == m_groups.end() ? nullptr : *found;
}

Rivet::CScopedRefptr<CGroup> CGroupManager::FindGroupByName(const std::string& name) const
{
    const std::shared_lock lock(GroupMutex());
    const auto found = std::find_if(
        m_groups.begin(), m_groups.end(), [&](const auto& group) { return group->GetNameLocked() == name; });
    return found == m_groups.end() ? nullptr : *found;
}

bool CGroupManager::GetCameras(ID groupID, std::vector<Rivet::CScopedRefptr<CCamera>>& cameras) const
{
    const auto group = FindGroup(groupID);
    if (!group)
        return Refuse(ErrorNo::NoSuchGroup);
    cameras = group->GetCameras();
    return true;
}

bool CGroupManager::FindCameraInGroup(
    ID groupID, ID cameraID, Rivet::CScopedRefptr<CGroup>& group, Rivet::CScopedRefptr<CCamera>& camera) const
{
    const auto foundGroup = FindGroup(groupID);
    const auto foundCamera = foundGroup ? foundGroup->FindCamera(cameraID) : nullptr;
    if (!foundCamera)
        return false;
    group = foundGroup;
    camera = foundCamera;
    return true;
}

template <class Node>
bool CGroupManager::FindFirst(
    Rivet::CScopedRefptr<CGroup>& group, Rivet::CScopedRefptr<Node>& node, ID elementID, const std::string& pid) const
{
    Rivet::CScopedRefptr<CGroup> firstGroup;
    Rivet::CScopedRefptr<Node> first;
    for (const auto& candidate : Elements<Node>().FindByElement(elementID, pid)) {
        const auto holder = FindGroup(candidate->GetGroupID());
        if (holder && (!firstGroup || holder->GetSequence() < firstGroup->GetSequence())) {
            firstGroup = holder;
            first = candidate;
        }
    }
    if (!first)
        return false;
    group = firstGroup;
    node = first;
    return true;
}

bool CGroupManager::FindCameraByChannel(Rivet::CScopedRefptr<CGroup>& group, Rivet::CScopedRefptr<CCamera>& camera,
    ID channelID, const std::string& pid) const
{
    return FindFirst(group, camera, channelID, pid);
}

bool CGroupManager::FindAlarmInputByDeviceInput(Rivet::CScopedRefptr<CGroup>& group,
    Rivet::CScopedRefptr<CAlarmInputNode>& alarmInput, ID alarmInputID, const std::string& pid) const
{
    return FindFirst(group, alarmInput, alarmInputID, pid);
}

Rivet::CScopedRefptr<CGroup> CGroupManager::AddGroup(const std::string& name, int index)
{
    AssertGuiThread();
    if (FindGroupByName(name))
        return Refuse(ErrorNo::GroupNameTaken), nullptr;
    const int count = static_cast<int>(m_groups.size());
    if (count >= Limits::Groups)
        return Refuse(ErrorNo::GroupsFull), nullptr;
    const int place = index < 0 || index > count ? count : index;
    const ID id = GroupingSession::Insert(name, place);
    if (id == -1)
        return nullptr;

    const auto group = std::make_shared<CGroup>(id, name);
    {
        const std::unique_lock lock(GroupMutex());
        m_groups.insert(m_groups.begin() + place, group);
        RenumberLocked();
    }
    Tell(IGroupManagerObserver::GroupAdded, id, place);
    return group;
}

bool CGroupManager::DeleteGroups(const std::vector<ID>& ids)
{
    AssertGuiThread();
    std::vector<Rivet::CScopedRefptr<CGroup>> groups;
    for (const ID id : ids) {
        if (const auto group = FindGroup(id))
            groups.push_back(group);
    }
    if (groups.empty())
        return Refuse(ErrorNo::NoSuchGroup);
    std::ranges::sort(
        groups, std::greater(), &CGroup::GetSequence); // the last first: so the places before it stay right

    CEntityDBConn& database = Rivet::The<CEntityDBConn>();
    database.BeginTransaction();
    for (const auto& group : groups)
        GroupingSession::Delete(group->GetID(), group->GetSequence());
    if (!database.Commit())
        return false;
    std::ranges::for_each(groups, [this](const auto& group) { ForgetGroup(group); });
    return true;
}

// Its row is gone already. The group is told before its elements: so a tree drops it as a whole, not camera by camera.
void CGroupManager::ForgetGroup(const Rivet::CScopedRefptr<CGroup>& group)
{
    const int index = group->GetSequence();
    {
        const std::unique_lock lock(GroupMutex());
        m_groups.erase(m_groups.begin() + index);
        m_deletedGroups.push_back(group);
        group->SetDeleted();
        group->SetSequenceLocked(-1);
        RenumberLocked();
    }
    Tell(IGroupManagerObserver::GroupDeleted, group->GetID(), index);
    std::apply([&](auto&... elements) { (elements.ForgetAll(*group), ...); }, m_elements);
}

bool CGroupManager::SetGroupIndex(ID id, int index)
{
    AssertGuiThread();
    const auto group = FindGroup(id);
    if (!group)
        return Refuse(ErrorNo::NoSuchGroup);
    const int last = static_cast<int>(m_groups.size()) - 1;
    const int place = index < 0 || index > last ? last : index;
    const int present = group->GetSequence();
    if (place == present)
        return true;

    auto reordered = m_groups;
    reordered.erase(reordered.begin() + present);
    reordered.insert(reordered.begin() + place, group);
    std::vector<ID> ids;
    for (const auto& entry : reordered)
        ids.push_back(entry->GetID());
    if (!GroupingSession::Reorder(ids))
        return false;
    {
        const std::unique_lock lock(GroupMutex());
        m_groups = std::move(reordered);
        RenumberLocked();
    }
    Tell(IGroupManagerObserver::OrderChanged, id, place);
    return true;
}

void CGroupManager::Tell(int type, ID groupID, int index)
{
    IGroupManagerObserver::Param param;
    param.Type = type;
    param.GroupID = groupID;
    param.Index = index;
    m_observers.Post(&IGroupManagerObserver::GroupManagerStateChanged, param);
}

void CGroupManager::RenumberLocked()
{
    for (int index = 0; index < static_cast<int>(m_groups.size()); ++index)
        m_groups[index]->SetSequenceLocked(index);
}

Rivet::CScopedRefptr<CCamera> CGroupManager::AddCamera(IAbstractChannel* channel, ID groupID, int index)
{
    const auto group = FindGroup(groupID);
    if (!group)
        return Refuse(ErrorNo::NoSuchGroup), nullptr;
    return group->AddCamera(channel, index);
}

template <class Node> bool CGroupManager::RemoveElement(ID id, int notFound)
{
    const auto node = Elements<Node>().Find(id);
    const auto group = node ? FindGroup(node->GetGroupID()) : nullptr;
    return group ? Elements<Node>().Remove(*group, id) : Refuse(notFound);
}

bool CGroupManager::RemoveCamera(ID id)
{
    return RemoveElement<CCamera>(id, ErrorNo::NoSuchCamera);
}
bool CGroupManager::RemoveAlarmInput(ID id)
{
    return RemoveElement<CAlarmInputNode>(id, ErrorNo::NoSuchAlarmInput);
}

bool CGroupManager::RemoveDecodeOutput(ID id)
{
    return RemoveElement<CDecodeOutputNode>(id, ErrorNo::NoSuchDecodeOutput);
}

bool CGroupManager::RemoveCameraFromGroup(ID groupID, ID cameraID)
{
    const auto group = FindGroup(groupID);
    return group ? group->RemoveCamera(cameraID) : Refuse(ErrorNo::NoSuchGroup);
}

template <class Node>
bool CGroupManager::MoveElement(ID id, ID sourceGroupID, ID targetGroupID, int index, int notFound)
{
    const auto source = FindGroup(sourceGroupID);
    if (!source || !source->FindElement<Node>(id))
        return Refuse(notFound);
    const auto target = FindGroup(targetGroupID);
    return target ? Elements<Node>().Move(id, *source, *target, index) : Refuse(ErrorNo::NoSuchGroup);
}

bool CGroupManager::MoveCamera(ID id, ID sourceGroupID, ID targetGroupID, int index)
{
    return MoveElement<CCamera>(id, sourceGroupID, targetGroupID, index, ErrorNo::NoSuchCamera);
}

bool CGroupManager::MoveAlarmInput(ID id, ID sourceGroupID, ID targetGroupID, int index)
{
    return MoveElement<CAlarmInputNode>(id, sourceGroupID, targetGroupID, index, ErrorNo::NoSuchAlarmInput);
}

bool CGroupManager::MoveDecodeOutput(ID id, ID sourceGroupID, ID targetGroupID, int index)
{
    return MoveElement<CDecodeOutputNode>(id, sourceGroupID, targetGroupID, index, ErrorNo::NoSuchDecodeOutput);
}

bool CGroupManager::ClearSMSID(ID serverID)
{
    AssertGuiThread();
    if (serverID == -1)
        return true;
    if (!CameraSession::ClearSMSID(serverID))
        return false;
    for (const auto& camera : Elements<CCamera>().GetAll())
        camera->ForgetSMSID(serverID);
    return true;
}

void PassLinksOn(const CCamera& deleted)
{
    const auto& groups = Rivet::The<CGroupManager>();
    const ICamera* other = groups.GetICameraByChannel(deleted.GetElementID(), deleted.GetPID());
    if (!other)
        return;
    std::vector<LinkageChange> changes;
    const auto passOn = [&](const auto& node, int event) {
        ClientLinkageParam linkage;
        if (!node.GetEventParam(&linkage, event) || linkage.nLinkCameraID != deleted.GetID())
            return;
        linkage.nLinkCameraID = other->GetID();
        changes.push_back({node.GetPID(), node.GetDeviceID(), node.GetElementID(), event, linkage});
    };
    for (const auto& input : groups.Elements<CAlarmInputNode>().GetAll())
        passOn(*input, ClientEvent::AlarmInputEvent);
    for (const auto& camera : groups.Elements<CCamera>().GetAll()) {
        for (const int event : ClientEvent::OfCameras)
            passOn(*camera, event);
    }
    LinkageChanges list; // saved in one commit, since each waits for the disk
    for (LinkageChange& change : changes)
        list.push_back(&change);
    Rivet::The<CDeviceManagerRegistry>().SaveLinkages(list);
}

std::vector<IGroup*> CGroupManager::GetIGroups() const
{
    const std::shared_lock lock(GroupMutex());
    std::vector<IGroup*> groups;
    for (const auto& group : m_groups)
        groups.push_back(group.get());
    return groups;
}

ICamera* CGroupManager::GetICameraByChannel(ID channelID, const std::string& pid) const
{
    Rivet::CScopedRefptr<CGroup> group;
    Rivet::CScopedRefptr<CCamera> camera;
    FindCameraByChannel(group, camera, channelID, pid);
    return camera.get();
}

IAlarmInput* CGroupManager::GetIAlarmInputByDeviceInput(ID alarmInputID, const std::string& pid) const
{
    Rivet::CScopedRefptr<CGroup> group;
    Rivet::CScopedRefptr<CAlarmInputNode> alarmInput;
    FindAlarmInputByDeviceInput(group, alarmInput, alarmInputID, pid);
    return alarmInput.get();
}

} // namespace sentrel
