#include "ui/Groups/DefaultLinkage.h"

#include "api/Linkages.h"
#include "logical/Entity/DeviceManagerRegistry.h"
#include "logical/Entity/GroupManager.h"

#include <cstring>
#include <span>

using namespace sentrel;

using Changes = std::vector<LinkageChange>;

// Whether somebody has set a linkage for this event. Where none was ever set, another company's plug-in may answer with
// an empty one. An empty one from there only counts if the element is in another group as well, where somebody may have
// emptied it.
template <class Node> static bool HasLinkage(const Node& node, int event)
{
    const ClientLinkageParam empty;
    ClientLinkageParam present;
    return node.GetEventParam(&present, event)
        && (std::memcmp(&present, &empty, sizeof(empty)) != 0
            || Rivet::The<CDeviceManagerRegistry>().HasLinkageStore(node.GetPID())
            || Rivet::The<CGroupManager>().Elements<Node>().FindByElement(node.GetElementID(), node.GetPID()).size()
                > 1);
}

// Adds all events of one element after the other. A linkage that the element has already counts as saved.
template <class Node> static void Add(Changes& changes, const NodeList<Node>& nodes, std::span<const int> events)
{
    static const ClientLinkageParam AllActions(true, true, true, true, true, -1);
    for (const auto& node : nodes) {
        for (const int event : events)
            changes.push_back({node->GetPID(), node->GetDeviceID(), node->GetElementID(), event, AllActions,
                HasLinkage(*node, event)});
    }
}

std::vector<bool> SetDefaultLinkage(const NodeList<CCamera>& cameras, const NodeList<CAlarmInputNode>& alarmInputs)
{
    static constexpr int OfAlarmInputs[] = {ClientEvent::AlarmInputEvent};
    Changes changes;
    Add(changes, cameras, ClientEvent::OfCameras);
    Add(changes, alarmInputs, OfAlarmInputs);
    LinkageChanges list;
    for (LinkageChange& change : changes) {
        if (!change.IsSaved)
            list.push_back(&change);
    }
    Rivet::The<CDeviceManagerRegistry>().SaveLinkages(list);

    std::vector<bool> areSaved;
    auto change = changes.begin();
    const auto take = [&](std::size_t nodes, std::ptrdiff_t events) {
        for (; nodes > 0; --nodes, change += events)
            areSaved.push_back(std::all_of(change, change + events, std::mem_fn(&LinkageChange::IsSaved)));
    };
    take(cameras.size(), std::ssize(ClientEvent::OfCameras));
    take(alarmInputs.size(), std::ssize(OfAlarmInputs));
    return areSaved;
}

std::vector<bool> SetDefaultLinkage(const NodeList<CCamera>& cameras)
{
    return SetDefaultLinkage(cameras, {});
}

std::vector<bool> SetDefaultLinkage(const NodeList<CAlarmInputNode>& alarmInputs)
{
    return SetDefaultLinkage({}, alarmInputs);
}
