/*
 * Makes one random edit per call to the shared camera groups: adding, deleting, moving or renaming
 * a group or a camera. The choices come from the generator passed in, so the same seed and
 * starting state give the same sequence.
 */
#pragma once

#include "logical/Entity/GroupManager.h"
#include "TestDevices.h"

#include <QRandomGenerator>

inline sentrel::CGroupManager& Groups()
{
    return *Rivet::CSingleton<sentrel::CGroupManager>::Instance();
}

// One change of any kind; many of them are refused.
inline void ChangeSomething(QRandomGenerator& random, sentrel::CDeviceManager& devices)
{
    using namespace sentrel;

    const auto groups = Groups().GetGroups();
    const auto anyGroup = [&] { return groups[random.bounded(int(groups.size()))]; };
    // From -1 to 6, so positions outside a short list are tried as well.
    const int index = random.bounded(8) - 1;
    // Without groups only adding one is possible, as anyGroup needs a group to choose from. Kinds
    // 8 to 11 share the default case, so a camera is added in 4 of 12 draws.
    const int kind = groups.empty() ? 0 : random.bounded(12);
    const auto cameras = kind > 0 ? anyGroup()->GetCameras() : NodeList<CCamera>();
    const ID cameraID = cameras.empty() ? ID() : cameras[random.bounded(int(cameras.size()))]->GetID();
    // Taken in every call, whatever the kind, so the caller must have added an encoding device
    // beforehand.
    const auto channels = devices.GetDevices(Device::EncodingDevice).at(0)->GetChannels();
    switch (kind) {
    case 0:
        Groups().AddGroup("Group " + std::to_string(random.bounded(20)), index);
        break;
    case 1:
        Groups().DeleteGroup(anyGroup()->GetID());
        break;
    case 2:
        Groups().SetGroupIndex(anyGroup()->GetID(), index);
        break;
    case 3:
        anyGroup()->SetName("Group " + std::to_string(random.bounded(20)));
        break;
    case 4:
        Groups().RemoveCamera(cameraID);
        break;
    case 5:
    case 6:
        if (const auto camera = Groups().FindCamera(cameraID))
            Groups().MoveCamera(cameraID, camera->GetGroupID(), anyGroup()->GetID(), index);
        break;
    case 7:
        if (const auto camera = Groups().FindCamera(cameraID))
            camera->SetName("Camera " + std::to_string(random.bounded(99)));
        break;
    default:
        anyGroup()->AddCamera(channels[random.bounded(int(channels.size()))], index);
    }
}
