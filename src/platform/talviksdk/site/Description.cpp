/*
 * Finds cameras and ports of a Description by number with a linear search, and counts cameras of
 * one kind and ports that belong to no IP device.
 */
#include "platform/talviksdk/site/Description.h"

#include <algorithm>

namespace site {

template <class List> static auto FindNumber(const List& list, int number)
{
    const auto found = std::find_if(list.begin(), list.end(), [&](const auto& item) { return item.number == number; });
    // The pointer leads into the list itself, so it holds only as long as the vector is neither
    // changed nor destroyed.
    return found == list.end() ? nullptr : &*found;
}

const Camera* Description::FindCamera(int number) const
{
    return FindNumber(cameras, number);
}

const Port* Description::FindInput(int number) const
{
    return FindNumber(inputs, number);
}

const Port* Description::FindOutput(int number) const
{
    return FindNumber(outputs, number);
}

int Description::CountCameras(Camera::Kind cameraKind) const
{
    return int(
        std::count_if(cameras.begin(), cameras.end(), [&](const Camera& camera) { return camera.kind == cameraKind; }));
}

int Description::CountLocal(const std::vector<Port>& ports) const
{
    return int(std::count_if(ports.begin(), ports.end(), [](const Port& port) { return port.ipDevice == 0; }));
}

} // namespace site
