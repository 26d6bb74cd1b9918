/*
 * Keeps the nodes of one kind for all groups and makes every change to them: it checks, writes the
 * database, changes memory under GroupMutex and then tells the observers of the group. A node in
 * use stands in the list of its group and in two indexes, by its own id and by the id of its
 * element, and InsertLocked and ForgetAt change these together. Since changes run on the GUI
 * thread alone, a place or count read under one lock still holds when the next one is taken.
 * Removed nodes are kept until Clear.
 */
#pragma once

#include "api/GuiThread.h"
#include "logical/Entity/Group.h"
#include "platform/common/EntityDBConn.h"
#include "platform/common/Refuse.h"

#include <set>
#include <unordered_map>

namespace sentrel {

// Alarms that were linked to the deleted member show the same camera in another group, if it is in one.
void PassLinksOn(const CCamera& deleted);

// All group members of one kind. Changes run on the GUI thread: the database first, then memory, then the notices.
template <class Node> class CGroupElements {
public:
    using Element = typename Node::ElementType;

    // Fills memory from the stored rows without telling anybody. Each row is appended, so the
    // order of the query becomes the display order. A row whose group is not in the map is left
    // out.
    void Load(const std::unordered_map<int, CGroup*>& groups)
    {
        // Read before the lock is taken, as GroupMutex is not held during database calls.
        const std::vector<NodeRow> rows = GroupNodeSession::Query(Table);
        const std::unique_lock lock(GroupMutex());
        for (const NodeRow& row : rows) {
            const auto group = groups.find(row.GroupID);
            if (group != groups.end())
                InsertLocked(std::make_shared<Node>(row), *group->second, AtEnd);
        }
    }

    // Null means that nothing was added, in the database or in memory.
    Rivet::CScopedRefptr<Node> Add(CGroup& group, Element* element, int index)
    {
        AssertGuiThread();
        if (!element || element->GetDeviceID() == -1 || !group.IsValid())
            return Refuse(ErrorNo::Deleted), nullptr;
        if (const int error = FindObstacle(group, ElementID(*element), element->GetPID()))
            return Refuse(error), nullptr;

        NodeRow row;
        row.Name = Node::DefaultName(*element);
        row.GroupID = group.GetID();
        row.PID = element->GetPID();
        row.ElementID = ElementID(*element);
        // The one place that database, memory and notice all use. In a group of four, index 2
        // gives 2 and moves two nodes back, while -1, 4 and 9 all give 4, the end.
        const int place = Clamp(index, Count(group));
        row.ID = GroupNodeSession::Insert(Table, row, place);
        if (row.ID == -1)
            return nullptr;

        const auto node = std::make_shared<Node>(row);
        // Before the node is put in the list: from then on other threads can find it, and they
        // find it with its element.
        node->SetElement(element);
        {
            const std::unique_lock lock(GroupMutex());
            InsertLocked(node, group, place);
        }
        group.Tell({IGroupObserver::ElementAdded, group.GetID(), Kind, node->GetID(), place, ID()});
        return node;
    }

    struct Addition {
        Rivet::CScopedRefptr<Node> Added; // null: the error says why
        Rivet::Error::ErrorCode Error;
    };

    // As one change, of which the database takes all or nothing. An answer for each element, in their order.
    std::vector<Addition> Add(CGroup& group, const std::vector<Element*>& elements, int index)
    {
        // Each element goes through the single Add, so it is in memory and announced before the
        // commit. If the commit fails, this is taken back below.
        std::vector<Addition> additions;
        Database().BeginTransaction();
        for (Element* element : elements) {
            const auto node = Add(group, element, index);
            additions.push_back({node, node ? Rivet::Error::ErrorCode() : Rivet::Error::GetLastError()});
            // Moves on only past an element that was added, so a refused one leaves no gap: from
            // index 2, with the second of three refused, the others get places 2 and 3. AtEnd
            // stays as it is, and each one is appended.
            if (node && index != AtEnd)
                ++index;
        }
        if (Database().Commit())
            return additions;
        // Read before the nodes are taken back, since the calls that this makes could set another
        // error.
        const Rivet::Error::ErrorCode reason = Rivet::Error::GetLastError();
        // Takes the added nodes out of memory again, with a notice for each, and empties their
        // answers. Every answer then carries the reason of the failed commit, also one that had
        // been refused for its own reason.
        for (Addition& addition : additions) {
            if (addition.Added)
                Forget(group, std::exchange(addition.Added, nullptr)->GetID());
            addition.Error = reason;
        }
        return additions;
    }

    // Of any groups, as one change. What is gone already is left out.
    bool Remove(const std::vector<ID>& ids)
    {
        AssertGuiThread();
        // The last place first: each deletion moves those behind it. An id that is named twice is deleted once.
        std::set<std::tuple<int, CGroup*, int>, std::greater<>> places;
        for (const ID id : ids) {
            const std::shared_lock lock(GroupMutex());
            const auto found = m_nodes.find(id);
            // Left out when the id is unknown or its node has no group. The place comes first in
            // the tuple, so the set is sorted by it: with places 1 and 3 of one group, 3 goes
            // first and 1 is still right, whereas the other way round the node at 3 would have
            // slipped to 2.
            if (CGroup* group = found == m_nodes.end() ? nullptr : found->second->GetGroupLocked())
                places.emplace(group->IndexLocked<Node>(id), group, id);
        }
        Database().BeginTransaction();
        for (const auto& [index, group, id] : places)
            GroupNodeSession::Delete(Table, id, group->GetID(), index);
        // Memory has not been touched so far, so a failed commit needs no way back.
        if (!Database().Commit())
            return false;
        // In the same order as in the database, for the places hold only that way.
        for (const auto& [index, group, id] : places)
            ForgetAt(*group, index);
        return true;
    }

    bool Remove(CGroup& group, ID id)
    {
        AssertGuiThread();
        if (!group.IsValid())
            return Refuse(ErrorNo::Deleted);
        const int index = IndexOf(group, id);
        if (index == -1)
            return Refuse(ErrorNo::NoSuchCamera + Kind);
        if (!GroupNodeSession::Delete(Table, id, group.GetID(), index))
            return false;
        ForgetAt(group, index);
        return true;
    }

    // One call removes the rows, but the nodes leave memory one by one, so observers hear of each.
    bool RemoveAll(CGroup& group)
    {
        AssertGuiThread();
        if (!group.IsValid())
            return Refuse(ErrorNo::Deleted);
        if (!GroupNodeSession::DeleteAll(Table, group.GetID()))
            return false;
        ForgetAll(group);
        return true;
    }

    // In this and the next the rows are gone already.
    void Forget(CGroup& group, ID id)
    {
        // Does nothing when the node is not in the group.
        if (const int index = IndexOf(group, id); index != -1)
            ForgetAt(group, index);
    }

    void ForgetAll(CGroup& group)
    {
        // From the back, so that no node behind the removed one has to move: a group of three is
        // emptied at 2, 1 and 0.
        for (int index = Count(group) - 1; index >= 0; --index)
            ForgetAt(group, index);
    }

    // Within a group the index counts without the moved element.
    bool Move(ID id, CGroup& source, CGroup& target, int index)
    {
        AssertGuiThread();
        const int sourceIndex = IndexOf(source, id);
        if (sourceIndex == -1)
            return Refuse(ErrorNo::NoSuchCamera + Kind);
        const bool within = &source == &target;
        // Holds and the group limit matter only for another group: within one group the element is
        // there already and the count stays the same.
        if (!within) {
            if (!target.IsValid())
                return Refuse(ErrorNo::NoSuchGroup);
            // Cannot be null: the id was just found in the source group, and nodes leave only on
            // this thread.
            const auto node = Find(id);
            if (Holds(target, node->GetElementID(), node->GetPID()))
                return Refuse(ErrorNo::CameraInGroup + Kind);
            if (Count(target) >= Limits::ElementsInGroup)
                return Refuse(ErrorNo::GroupHasAllCameras + Kind);
        }
        // Within a group the moved node is taken out first, so the last place is one less. In a
        // group of four, -1 gives 3, which is the end of the three that remain; 4 would lie beyond
        // it.
        const int place = Clamp(index, Count(target) - (within ? 1 : 0));
        if (within && place == sourceIndex)
            return true;
        if (!GroupNodeSession::Move(Table, id, source.GetID(), sourceIndex, target.GetID(), place))
            return false;
        {
            // One lock for both lists and the node's group, so that no reader finds the node in
            // neither group or in both.
            const std::unique_lock lock(GroupMutex());
            auto& from = source.ElementsLocked<Node>();
            // A copy of the pointer, not a reference into the list, because the entry is erased on
            // the next line.
            const auto node = from[sourceIndex];
            from.erase(from.begin() + sourceIndex);
            auto& to = target.ElementsLocked<Node>();
            to.insert(to.begin() + place, node);
            node->SetGroupLocked(&target);
        }
        TellMoved(id, source, sourceIndex, target, place);
        return true;
    }

    Rivet::CScopedRefptr<Node> Find(ID id) const
    {
        const std::shared_lock lock(GroupMutex());
        const auto found = m_nodes.find(id);
        return found == m_nodes.end() ? nullptr : found->second;
    }

    // In no particular order; display order exists only within a group.
    NodeList<Node> GetAll() const
    {
        const std::shared_lock lock(GroupMutex());
        NodeList<Node> nodes;
        nodes.reserve(m_nodes.size());
        for (const auto& [id, node] : m_nodes)
            nodes.push_back(node);
        return nodes;
    }

    // The nodes that wrap this element of a device; it may lie in several groups.
    NodeList<Node> FindByElement(ID elementID, const std::string& pid) const
    {
        const std::shared_lock lock(GroupMutex());
        NodeList<Node> nodes;
        // The index knows only the element id, which different plug-ins may both use, so the
        // plug-in id is compared for each hit.
        const auto [begin, end] = m_nodesOfElements.equal_range(elementID);
        for (auto entry = begin; entry != end; ++entry) {
            if (entry->second->GetPID() == pid)
                nodes.push_back(entry->second);
        }
        return nodes;
    }

    void Clear()
    {
        NodeList<Node> nodes = GetAll(); // they end without the lock: each waits for its observers
        const std::unique_lock lock(GroupMutex());
        for (const auto& node : nodes)
            node->SetDeletedLocked();
        // The nodes set aside earlier join the local list, so that they too are let go after the
        // lock and not by m_deleted.clear() under it.
        std::move(m_deleted.begin(), m_deleted.end(), std::back_inserter(nodes));
        m_nodes.clear();
        m_nodesOfElements.clear();
        m_deleted.clear();
    }

private:
    static constexpr int AtEnd = -1;
    static const NodeTable& Table;
    static const int Kind; // an IGroupObserver::Element; the error codes of the kinds follow one another

    static CEntityDBConn& Database() { return Rivet::The<CEntityDBConn>(); }

    // An index equal to the count is valid and means the end.
    static int Clamp(int index, int count) { return index < 0 || index > count ? count : index; }

    static int Count(const CGroup& group)
    {
        const std::shared_lock lock(GroupMutex());
        return static_cast<int>(group.ElementsLocked<Node>().size());
    }

    static int IndexOf(const CGroup& group, ID id)
    {
        const std::shared_lock lock(GroupMutex());
        return group.IndexLocked<Node>(id);
    }

    static bool Holds(const CGroup& group, ID elementID, const std::string& pid)
    {
        const std::shared_lock lock(GroupMutex());
        const auto& nodes = group.ElementsLocked<Node>();
        return std::any_of(nodes.begin(), nodes.end(),
            [&](const auto& node) { return node->GetElementID() == elementID && node->GetPID() == pid; });
    }

    // Answers an error code, or 0 when the element may be added. Reads m_nodes without the lock,
    // which is allowed because only the GUI thread, on which this runs, changes it.
    int FindObstacle(const CGroup& group, ID elementID, const std::string& pid) const
    {
        if (Holds(group, elementID, pid)) // a full group lacks nothing that it holds
            return ErrorNo::CameraInGroup + Kind;
        if (Count(group) >= Limits::ElementsInGroup)
            return ErrorNo::GroupHasAllCameras + Kind;
        return static_cast<int>(m_nodes.size()) >= Limits::ElementsInSystem ? ErrorNo::CamerasFull + Kind : 0;
    }

    // The caller holds GroupMutex for writing. List, group pointer and both indexes belong
    // together: a node missing from one of them would be found by some look-ups and not by others.
    void InsertLocked(const Rivet::CScopedRefptr<Node>& node, CGroup& group, int index)
    {
        auto& nodes = group.ElementsLocked<Node>();
        nodes.insert(index == AtEnd ? nodes.end() : nodes.begin() + index, node);
        node->SetGroupLocked(&group);
        m_nodes.emplace(node->GetID(), node);
        m_nodesOfElements.emplace(node->GetElementID(), node);
    }

    // The index must be valid, as it is not checked. The row is no concern of this function.
    void ForgetAt(CGroup& group, int index)
    {
        // Outside the block, because the node is still needed for the notice after the lock is
        // gone.
        Rivet::CScopedRefptr<Node> node;
        {
            const std::unique_lock lock(GroupMutex());
            auto& nodes = group.ElementsLocked<Node>();
            node = nodes[index];
            nodes.erase(nodes.begin() + index);
            m_nodes.erase(node->GetID());
            // Compares the node and not the key, since other groups may have nodes for the same
            // element and these must stay.
            std::erase_if(m_nodesOfElements, [&](const auto& entry) { return entry.second == node; });
            node->SetDeletedLocked();
            m_deleted.push_back(node);
        }
        // Runs without the lock and after the node has left the indexes, so a search for the same
        // camera in another group does not come upon the deleted one.
        if constexpr (std::is_same_v<Node, CCamera>)
            PassLinksOn(*node);
        group.Tell({IGroupObserver::ElementRemoved, group.GetID(), Kind, node->GetID(), index, ID()});
    }

    // Within a group one notice is enough. Between groups each side gets its own, and the last
    // field names the other group; after a real addition or removal it is empty, so observers can
    // tell the two apart.
    static void TellMoved(ID id, CGroup& source, int sourceIndex, CGroup& target, int place)
    {
        if (&source == &target) {
            target.Tell({IGroupObserver::ElementMoved, target.GetID(), Kind, id, place, ID()});
            return;
        }
        source.Tell({IGroupObserver::ElementRemoved, source.GetID(), Kind, id, sourceIndex, target.GetID()});
        target.Tell({IGroupObserver::ElementAdded, target.GetID(), Kind, id, place, source.GetID()});
    }

    // By the id of the node; holds the nodes in use, so its size is what counts against the limit
    // of the system.
    std::unordered_map<int, Rivet::CScopedRefptr<Node>> m_nodes;
    // By the id of the device's element, with several entries when the element lies in several
    // groups. Moving a node changes neither id, so Move leaves both maps alone.
    std::unordered_multimap<int, Rivet::CScopedRefptr<Node>> m_nodesOfElements;
    NodeList<Node> m_deleted; // somebody may still hold a pointer
};

// Each kind of node needs its table and its number here. They are inline so that several source
// files can include this header.
template <> inline const NodeTable& CGroupElements<CCamera>::Table = CameraTable;
template <> inline const NodeTable& CGroupElements<CAlarmInputNode>::Table = AlarmInputTable;
template <> inline const NodeTable& CGroupElements<CDecodeOutputNode>::Table = DecodeOutputTable;
template <> inline const int CGroupElements<CCamera>::Kind = IGroupObserver::Camera;
template <> inline const int CGroupElements<CAlarmInputNode>::Kind = IGroupObserver::AlarmInput;
template <> inline const int CGroupElements<CDecodeOutputNode>::Kind = IGroupObserver::DecodeOutput;

} // namespace sentrel
