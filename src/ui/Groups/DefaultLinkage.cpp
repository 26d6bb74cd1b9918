#include "ui/Groups/DefaultLinkage.h"

#include "api/Linkages.h"
#include "logical/Entity/DeviceManagerRegistry.h"

#include <span>

using namespace sentrel;

template <class Node> static std::vector<bool> Save(const NodeList<Node>& nodes, std::span<const int> events)
{
    static const ClientLinkageParam AllActions(true, true, true, true, true, -1);
    std::vector<LinkageChange> changes;
    for (const auto& node : nodes) {
        for (const int event : events)
            changes.push_back({node->GetPID(), node->GetDeviceID(), node->GetElementID(), event, AllActions});
    }
    LinkageChanges list;
    for (LinkageChange& change : changes)
        list.push_back(&change);
    Rivet::The<CDeviceManagerRegistry>().SaveLinkages(list);

    std::vector<bool> areSaved;
    for (auto change = changes.begin(); change != changes.end(); change += std::ssize(events))
        areSaved.push_back(std::all_of(change, change + std::ssize(events), std::mem_fn(&LinkageChange::IsSaved)));
    return areSaved;
}

std::vector<bool> SetDefaultLinkage(const NodeList<CCamera>& cameras)
{
    return Save(cameras, ClientEvent::OfCameras);
}

std::vector<bool> SetDefaultLinkage(const NodeList<CAlarmInputNode>& alarmInputs)
{
    static constexpr int Event[] = {ClientEvent::AlarmInputEvent};
    return Save(alarmInputs, Event);
}
