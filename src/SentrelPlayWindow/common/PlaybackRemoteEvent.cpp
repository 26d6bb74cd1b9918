#include "SentrelPlayWindow/common/PlaybackRemoteEvent.h"

#include <array>

namespace SentrelPlayWindow {

static int ToEventType(int notice)
{
    constexpr int FirstRenumbered = 18;
    constexpr std::array Renumbered{29, 18, 19, 20, 20, 21, 22, 23, 24, 25, 26, 28, 30, 31};
    if (notice < 0 || notice >= FirstRenumbered + std::ssize(Renumbered))
        return CPlaybackRemoteEvent::None;
    return notice < FirstRenumbered ? notice : Renumbered[std::size_t(notice - FirstRenumbered)];
}

CPlaybackRemoteEvent::CPlaybackRemoteEvent(const Replora::PlaybackState& state)
    : m_type(ToEventType(state.type))
    , m_state(state)
{
}

CPlaybackRemoteEvent::CPlaybackRemoteEvent(int type)
    : m_type(type)
{
}

} // namespace SentrelPlayWindow
