#include "logical/Entity/DeviceManagerLink.h"

#include "logical/Entity/GroupManager.h"

namespace sentrel {

static IAbstractChannel* FindElement(const IAbstractDeviceManager& manager, const CCamera& node)
{
    return manager.FindChannel(node.GetElementID());
}

static IAbstractAlarmInput* FindElement(const IAbstractDeviceManager& manager, const CAlarmInputNode& node)
{
    return manager.FindAlarmInput(node.GetElementID());
}

static IAbstractDecodeOutput* FindElement(const IAbstractDeviceManager& manager, const CDecodeOutputNode& node)
{
    return manager.FindDecodeOutput(node.GetElementID());
}

static void TellOnline(CCamera& node, bool online)
{
    node.TellState(online ? ICameraObserver::ChannelOnline : ICameraObserver::ChannelOffline);
}

static void TellOnline(CAlarmInputNode& node, bool online)
{
    node.TellState(online ? IAlarmInputObserver::Online : IAlarmInputObserver::Offline);
}

static void TellOnline(CDecodeOutputNode& node, bool online)
{
    node.TellState(online ? IDecodeOutputObserver::Online : IDecodeOutputObserver::Offline);
}

static void TellChanged(CCamera& node)
{
    node.TellState(ICameraObserver::ConnectionChanged);
}
static void TellChanged(CAlarmInputNode& node)
{
    node.TellState(IAlarmInputObserver::DeviceParametersChanged);
}
static void TellChanged(CDecodeOutputNode&) { }

static bool IsElementOnline(const CCamera& node)
{
    return node.IsChannelOnline();
}

template <class Node> static bool IsElementOnline(const Node& node)
{
    return node.IsOnline();
}

template <class Node> static void Detach(Node& node)
{
    if constexpr (std::is_same_v<Node, CCamera>)
        node.StoreChannelType();
    node.SetElement(nullptr);
    TellOnline(node, false);
}

CDeviceManagerLink::CDeviceManagerLink(IAbstractDeviceManager& manager)
    : m_manager(manager)
    , m_pid(manager.GetPID())
{
    m_manager.AddObserver(this);
    ForAllNodes([this](auto& node) { Attach(node); });
}

CDeviceManagerLink::~CDeviceManagerLink()
{
    m_manager.RemoveObserver(this);
    ForAllNodes([](auto& node) { node.SetElement(nullptr); });
}

void CDeviceManagerLink::UpdateDeviceManagerState(const Param& param)
{
    switch (param.Type) {
    case DeviceDeleted:
        ForAllNodes([this](auto& node) { DetachWhenGone(node); });
        break;
    case DeviceChanged:
        ForAllNodes([&](auto& node) {
            if (node.GetDeviceID() == param.DeviceID)
                TellChanged(node);
        });
        break;
    case LoggedIn:
        TellCamerasOfDevice(param.DeviceID, ICameraObserver::DeviceOnline);
        break;
    case LoginFailed: // it was off line before, and is tried again and again
        break;
    case LoggedOut:
        TellCamerasOfDevice(param.DeviceID, ICameraObserver::DeviceOffline);
        break;
    default:
        UpdateElement(param);
    }
}

void CDeviceManagerLink::UpdateElement(const Param& param)
{
    switch (param.ElementKind) {
    case IGroupObserver::Camera:
        return UpdateNodes<CCamera>(param);
    case IGroupObserver::AlarmInput:
        return UpdateNodes<CAlarmInputNode>(param);
    case IGroupObserver::DecodeOutput:
        return UpdateNodes<CDecodeOutputNode>(param);
    }
}

template <class Node> void CDeviceManagerLink::UpdateNodes(const Param& param)
{
    for (const auto& node : Rivet::The<CGroupManager>().Elements<Node>().FindByElement(param.ElementID, m_pid)) {
        switch (param.Type) {
        case ElementAdded:
            Attach(*node);
            TellOnline(*node, IsElementOnline(*node));
            break;
        case ElementGone:
            Detach(*node);
            break;
        case ElementOnline:
        case ElementOffline:
            TellOnline(*node, param.Type == ElementOnline);
            break;
        case ElementChanged:
            TellChanged(*node);
            break;
        }
    }
}

template <class Node> void CDeviceManagerLink::Attach(Node& node)
{
    if (auto* element = FindElement(m_manager, node))
        node.SetElement(element);
}

template <class Node> void CDeviceManagerLink::DetachWhenGone(Node& node)
{
    if (node.GetElement() && !FindElement(m_manager, node))
        Detach(node);
}

template <class Function> void CDeviceManagerLink::ForAllNodes(const Function& function)
{
    ForNodes<CCamera>(function);
    ForNodes<CAlarmInputNode>(function);
    ForNodes<CDecodeOutputNode>(function);
}

template <class Node, class Function> void CDeviceManagerLink::ForNodes(const Function& function)
{
    for (const auto& node : Rivet::The<CGroupManager>().Elements<Node>().GetAll()) {
        if (node->GetPID() == m_pid)
            function(*node);
    }
}

void CDeviceManagerLink::TellCamerasOfDevice(ID deviceID, int state)
{
    ForNodes<CCamera>([&](CCamera& camera) {
        if (camera.GetDeviceID() == deviceID)
            camera.TellState(state);
    });
}

} // namespace sentrel
