#include "platform/livora/FishEyePTZCtrlStream.h"

namespace Livora {

bool CFishEyePTZCtrlStream::GetAllCruisePaths(std::vector<FishEyeCruisePathInfo>& out)
{
    out.clear();
    std::vector<FishEyeCruisePathInfo> paths;
    for (int path = 0; path < TALV_MAX_ROUTES; ++path) {
        TALV_CRUISE_RET route{};
        if (!m_head.GetCruise(path + 1, &route))
            return false;
        FishEyeCruisePathInfo info{path};
        for (const TALV_CRUISE_POINT& point : route.points) {
            if (point.Preset() > 0)
                info.points.push_back({point.Preset() - 1, point.dwell, point.speed});
        }
        if (!info.points.empty())
            paths.push_back(std::move(info));
    }
    out = std::move(paths);
    return true;
}

} // namespace Livora
