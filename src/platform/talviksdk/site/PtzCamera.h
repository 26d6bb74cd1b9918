#pragma once

#include "platform/talviksdk/site/Device.h"
#include "platform/talviksdk/TalvikSDK.h"

#include <memory>
#include <span>

namespace site {

// A camera that can turn, for the time of one call under the site's lock: its head, and the presets, routes and
// patterns that its device keeps. The functions answer 0 or an error code.
class PtzCamera {
public:
    PtzCamera(Device& device, const Camera& camera);
    ~PtzCamera();

    int Command(unsigned command, int a, int b, int c);
    int ZoomTo(const TALV_POINT_FRAME& box);
    int FollowPoint(double x, double y);
    TALV_PTZ_STATE State() const;

    int ReadRoute(int route, TALV_CRUISE_RET& points) const;
    int ReadNames(std::span<TALV_PRESET_NAME> names) const;
    int WriteNames(std::span<const TALV_PRESET_NAME> names);

private:
    struct Memory;

    int Drive(unsigned command, bool stop, int speed);
    int Preset(unsigned command, int number);
    int Pattern(unsigned command, int number);
    int Route(unsigned command, int route, int point, int value);
    int RunRoute(const TALV_CRUISE_RET& route);
    PtzPosition Position() const { return m_head.ViewAt(m_now).position; }
    PtzPosition LookingAt(double x, double y) const;
    bool KeepsNames() const;
    int Keep();

    Device& m_device;
    const Camera& m_camera;
    PtzHead& m_head;
    const PtzHead::Time m_now;
    const std::unique_ptr<Memory> m_memory;
};

} // namespace site
