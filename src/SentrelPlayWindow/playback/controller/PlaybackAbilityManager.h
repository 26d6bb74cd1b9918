#pragma once

#include "platform/toolkit/Singleton.h"

#include <QSet>

namespace Replora {
class CBasePlayback;
}
namespace sentrel {
class ICamera;
}

namespace SentrelPlayWindow {

// Knows which playbacks run in reverse: the whole client allows one. GUI thread.
class CPlaybackAbilityManager : public SentrelGUIToolkit::CUiSingleton<CPlaybackAbilityManager> {
public:
    void AddReversePlayback(const Replora::CBasePlayback* playback) { m_reversePlaybacks.insert(playback); }
    void RemoveReversePlayback(const Replora::CBasePlayback* playback) { m_reversePlaybacks.remove(playback); }
    bool HasReversePlayback() const { return !m_reversePlaybacks.isEmpty(); }

    static bool IsListedErrorCode(int code);
    // The device finds recordings by the data of a cash machine. Waits for the device.
    static bool IsSupportFindWithATMCond(const sentrel::ICamera* camera);

private:
    QSet<const Replora::CBasePlayback*> m_reversePlaybacks;
};

} // namespace SentrelPlayWindow
