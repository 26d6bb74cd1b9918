#pragma once

#include "api/Device.h"

namespace sentrel {

// Between one device manager and the group nodes that wrap its elements: attaches them, and passes its notices on.
class CDeviceManagerLink : public IDeviceManagerObserver {
public:
    explicit CDeviceManagerLink(IAbstractDeviceManager& manager);
    ~CDeviceManagerLink() override;

    IAbstractDeviceManager& GetManager() const { return m_manager; }
    void UpdateDeviceManagerState(const Param& param) override;

private:
    void UpdateElement(const Param& param);
    template <class Node> void UpdateNodes(const Param& param);
    template <class Node> void Attach(Node& node);
    template <class Node> void DetachWhenGone(Node& node);
    template <class Node, class Function> void ForNodes(const Function& function);
    template <class Function> void ForAllNodes(const Function& function);
    void TellCamerasOfDevice(ID deviceID, int state);

    IAbstractDeviceManager& m_manager;
    const std::string m_pid;
};

} // namespace sentrel
