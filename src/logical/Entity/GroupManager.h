#pragma once

#include "logical/Entity/GroupElements.h"
#include "platform/rivet/Singleton.h"

namespace sentrel {

class IAbstractDevice;

// All groups and what they hold. Reads answer on any thread; changes run on the GUI thread.
class CGroupManager : public IGroupManager {
public:
    void Load();
    void Unload();

    std::vector<Rivet::CScopedRefptr<CGroup>> GetGroups() const; // display order
    Rivet::CScopedRefptr<CGroup> FindGroup(ID id) const;
    Rivet::CScopedRefptr<CGroup> FindGroupByName(const std::string& name) const;
    bool GetCameras(ID groupID, std::vector<Rivet::CScopedRefptr<CCamera>>& cameras) const; // false: no such group

    Rivet::CScopedRefptr<CCamera> FindCamera(ID id) const { return Elements<CCamera>().Find(id); }
    Rivet::CScopedRefptr<CAlarmInputNode> FindAlarmInput(ID id) const { return Elements<CAlarmInputNode>().Find(id); }
    Rivet::CScopedRefptr<CDecodeOutputNode> FindDecodeOutput(ID id) const
    {
        return Elements<CDecodeOutputNode>().Find(id);
    }
    bool FindCameraInGroup(
        ID groupID, ID cameraID, Rivet::CScopedRefptr<CGroup>& group, Rivet::CScopedRefptr<CCamera>& camera) const;

    // The first node in display order that wraps the device's element.
    bool FindCameraByChannel(Rivet::CScopedRefptr<CGroup>& group, Rivet::CScopedRefptr<CCamera>& camera, ID channelID,
        const std::string& pid) const;
    bool FindAlarmInputByDeviceInput(Rivet::CScopedRefptr<CGroup>& group,
        Rivet::CScopedRefptr<CAlarmInputNode>& alarmInput, ID alarmInputID, const std::string& pid) const;

    // Index -1, or one past the end, is the last place.
    Rivet::CScopedRefptr<CGroup> AddGroup(const std::string& name, int index = -1);
    bool DeleteGroup(ID id) { return DeleteGroups({id}); }
    bool DeleteGroups(const std::vector<ID>& ids); // as one change; those that are gone already are left out
    bool SetGroupIndex(ID id, int index); // counted without the moved group

    Rivet::CScopedRefptr<CCamera> AddCamera(IAbstractChannel* channel, ID groupID, int index = -1);
    bool RemoveCamera(ID id);
    bool RemoveAlarmInput(ID id);
    bool RemoveDecodeOutput(ID id);
    bool RemoveCameraFromGroup(ID groupID, ID cameraID);
    bool MoveCamera(ID id, ID sourceGroupID, ID targetGroupID, int index);
    bool MoveAlarmInput(ID id, ID sourceGroupID, ID targetGroupID, int index);
    bool MoveDecodeOutput(ID id, ID sourceGroupID, ID targetGroupID, int index);

    // After a stream-media server was deleted: no camera uses it any more.
    bool ClearSMSID(ID serverID);

    // Puts the elements of each device into the group named after it, which is made when it is missing: as one change,
    // of which the database takes all or nothing. The outcome of each is told to the observers, failures first. True
    // when nothing failed.
    bool ImportDevices(const std::vector<const IAbstractDevice*>& devices);
    bool ImportDevice(ID deviceID, const std::string& pid, Device::DeviceCategory category, bool unused);

    std::vector<IGroup*> GetIGroups() const override;
    IGroup* GetIGroup(ID groupID) const override { return FindGroup(groupID).get(); }
    ICamera* GetICamera(ID cameraID) const override { return FindCamera(cameraID).get(); }
    IAlarmInput* GetIAlarmInput(ID nodeID) const override { return FindAlarmInput(nodeID).get(); }
    IDecodeOutput* GetIDecodeOutput(ID nodeID) const override { return FindDecodeOutput(nodeID).get(); }
    ICamera* GetICameraByChannel(ID channelID, const std::string& pid) const override;
    IAlarmInput* GetIAlarmInputByDeviceInput(ID alarmInputID, const std::string& pid) const override;
    bool AddObserver(IGroupManagerObserver* observer) override { return m_observers.AddObserver(observer); }
    bool RemoveObserver(IGroupManagerObserver* observer) override { return m_observers.RemoveObserver(observer); }

    template <class Node> CGroupElements<Node>& Elements() { return std::get<CGroupElements<Node>>(m_elements); }
    template <class Node> const CGroupElements<Node>& Elements() const
    {
        return std::get<CGroupElements<Node>>(m_elements);
    }

private:
    template <class Node> bool RemoveElement(ID id, int notFound);
    template <class Node> bool MoveElement(ID id, ID sourceGroupID, ID targetGroupID, int index, int notFound);
    template <class Node>
    bool FindFirst(Rivet::CScopedRefptr<CGroup>& group, Rivet::CScopedRefptr<Node>& node, ID elementID,
        const std::string& pid) const;
    void ForgetGroup(const Rivet::CScopedRefptr<CGroup>& group);
    void RenumberLocked();
    void Tell(int type, ID groupID, int index);

    std::vector<Rivet::CScopedRefptr<CGroup>> m_groups; // display order
    std::vector<Rivet::CScopedRefptr<CGroup>> m_deletedGroups; // somebody may still hold a pointer
    std::tuple<CGroupElements<CCamera>, CGroupElements<CAlarmInputNode>, CGroupElements<CDecodeOutputNode>> m_elements;
    CObserverList<IGroupManagerObserver> m_observers;
};

} // namespace sentrel
