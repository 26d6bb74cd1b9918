/*
 * Holds the ordered element lists of one group, one list per kind of node, and the name and place
 * of the group itself. Readers take GroupMutex shared and leave with copies; the functions ending
 * in Locked take no lock, so that several steps can be done under one. The lists are changed from
 * outside, by the element collections, which reach them through ElementsLocked and announce the
 * result through Tell. The end of the file defines the node functions that look back at the group.
 */
#pragma once

#include "logical/Entity/AlarmInputNode.h"
#include "logical/Entity/Camera.h"
#include "logical/Entity/DecodeOutputNode.h"

#include <tuple>

namespace sentrel {

// The entries share ownership, so a copied list keeps its nodes alive after they have left the
// group.
template <class Node> using NodeList = std::vector<Rivet::CScopedRefptr<Node>>;

// Reads answer on any thread, in display order, as copies. Changes run on the GUI thread and are whole or not there.
class CGroup : public CEntity, public IGroup {
public:
    CGroup(ID id, const std::string& name);

    // Both bases have a GetID; this answers the one of IGroup with the id that CEntity stores.
    ID GetID() const override { return CEntity::GetID(); }
    std::string GetName() const override;
    int GetSequence() const override; // -1 when deleted
    bool SetName(const std::string& name);

    NodeList<CCamera> GetCameras() const { return GetElements<CCamera>(); }
    NodeList<CAlarmInputNode> GetAlarmInputs() const { return GetElements<CAlarmInputNode>(); }
    NodeList<CDecodeOutputNode> GetDecodeOutputs() const { return GetElements<CDecodeOutputNode>(); }
    int GetCameraCount() const { return CountElements<CCamera>(); }
    int GetAlarmInputCount() const { return CountElements<CAlarmInputNode>(); }
    int GetDecodeOutputCount() const { return CountElements<CDecodeOutputNode>(); }
    Rivet::CScopedRefptr<CCamera> FindCamera(ID id) const { return FindElement<CCamera>(id); }
    Rivet::CScopedRefptr<CAlarmInputNode> FindAlarmInput(ID id) const { return FindElement<CAlarmInputNode>(id); }
    Rivet::CScopedRefptr<CDecodeOutputNode> FindDecodeOutput(ID id) const { return FindElement<CDecodeOutputNode>(id); }

    // Plain pointers, which keep nothing alive. They outlast a removal because the element
    // collection sets removed nodes aside until it is cleared.
    std::vector<ICamera*> GetICameras() const override { return GetInterfaces<ICamera, CCamera>(); }
    std::vector<IAlarmInput*> GetIAlarmInputs() const override { return GetInterfaces<IAlarmInput, CAlarmInputNode>(); }
    std::vector<IDecodeOutput*> GetIDecodeOutputs() const override
    {
        return GetInterfaces<IDecodeOutput, CDecodeOutputNode>();
    }

    // Index -1, or one past the end, appends.
    Rivet::CScopedRefptr<CCamera> AddCamera(IAbstractChannel* channel, int index = -1);
    Rivet::CScopedRefptr<CAlarmInputNode> AddAlarmInput(IAbstractAlarmInput* alarmInput, int index = -1);
    Rivet::CScopedRefptr<CDecodeOutputNode> AddDecodeOutput(IAbstractDecodeOutput* decodeOutput, int index = -1);
    bool RemoveCamera(ID id);
    bool RemoveAlarmInput(ID id);
    bool RemoveDecodeOutput(ID id);
    bool RemoveAllCameras();
    bool SetCameraIndex(ID id, int index);

    bool AddObserver(IGroupObserver* observer) override { return m_observers.AddObserver(observer); }
    bool RemoveObserver(IGroupObserver* observer) override { return m_observers.RemoveObserver(observer); }

    // Index and node are read under one lock; between two locks the list could change and the
    // index would point at another node.
    template <class Node> Rivet::CScopedRefptr<Node> FindElement(ID id) const
    {
        const std::shared_lock lock(GroupMutex());
        const int index = IndexLocked<Node>(id);
        return index == -1 ? nullptr : ElementsLocked<Node>()[index];
    }

    // For the group manager and the elements; those ending in Locked run under GroupMutex.
    const std::string& GetNameLocked() const { return m_name; }
    void SetSequenceLocked(int sequence) { m_sequence = sequence; }
    // The list is picked by its type, so each kind of node may stand in the tuple only once.
    template <class Node> NodeList<Node>& ElementsLocked() { return std::get<NodeList<Node>>(m_elements); }
    template <class Node> const NodeList<Node>& ElementsLocked() const { return std::get<NodeList<Node>>(m_elements); }
    // Searches from the front, so the answer is also the place in display order.
    template <class Node> int IndexLocked(ID id) const // -1: not here
    {
        const NodeList<Node>& elements = ElementsLocked<Node>();
        const auto found =
            std::find_if(elements.begin(), elements.end(), [id](const auto& node) { return node->GetID() == id; });
        return found == elements.end() ? -1 : static_cast<int>(found - elements.begin());
    }
    // Call it without GroupMutex, after the change is in memory, so that an observer that reads
    // the group finds the new state.
    void Tell(const IGroupObserver::Param& param) { m_observers.Post(&IGroupObserver::UpdateGroupState, param); }

private:
    template <class Node> NodeList<Node> GetElements() const
    {
        const std::shared_lock lock(GroupMutex());
        return ElementsLocked<Node>();
    }

    template <class Node> int CountElements() const
    {
        const std::shared_lock lock(GroupMutex());
        return static_cast<int>(ElementsLocked<Node>().size());
    }

    // Each node is converted to its interface one by one, since a list of nodes cannot be handed
    // out as a list of interfaces.
    template <class Interface, class Node> std::vector<Interface*> GetInterfaces() const
    {
        const std::shared_lock lock(GroupMutex());
        std::vector<Interface*> interfaces;
        for (const auto& node : ElementsLocked<Node>())
            interfaces.push_back(node.get());
        return interfaces;
    }

    std::string m_name;
    // Stays -1 until SetSequenceLocked gives the group a place. Like the name and the lists it is
    // guarded by GroupMutex.
    int m_sequence = -1;
    std::tuple<NodeList<CCamera>, NodeList<CAlarmInputNode>, NodeList<CDecodeOutputNode>> m_elements;
    CObserverList<IGroupObserver> m_observers;
};

// Defined here and not with CGroupNode, because the bodies need the whole of CGroup. A node
// without a group answers an empty ID, an empty name or -1.
template <class Node, class Interface, class Element, class Observer>
ID CGroupNode<Node, Interface, Element, Observer>::GetGroupID() const
{
    const std::shared_lock lock(GroupMutex());
    return m_group ? m_group->GetID() : ID();
}

template <class Node, class Interface, class Element, class Observer>
std::string CGroupNode<Node, Interface, Element, Observer>::GetGroupName() const
{
    const std::shared_lock lock(GroupMutex());
    // GetNameLocked and not GetName, which would take the lock a second time on this thread; a
    // shared_mutex does not allow that.
    return m_group ? m_group->GetNameLocked() : std::string();
}

template <class Node, class Interface, class Element, class Observer>
int CGroupNode<Node, Interface, Element, Observer>::GetSequence() const
{
    const std::shared_lock lock(GroupMutex());
    // The place is not stored in the node but looked up in the group's list, so it need not be
    // updated when neighbours come, go or move.
    return m_group ? m_group->template IndexLocked<Node>(GetID()) : -1;
}

} // namespace sentrel
