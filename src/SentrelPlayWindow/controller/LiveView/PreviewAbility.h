#pragma once

#include "api/Groups.h"

namespace SentrelPlayWindow {

// What a previewed camera can do.
class CPreviewAbility {
public:
    // These two wait for the device, and may run on any thread.
    void QueryAbility(const sentrel::ICamera& camera);
    static bool CanTrack(const sentrel::ICamera& camera);

    bool IsFishEyeSupported() const { return m_isFishEye; }
    // Of the device SDK; 0 also when the device just does not know the question.
    unsigned GetError() const { return m_error; }

    static bool CanTalk(const sentrel::ICamera& camera); // through its device
    static bool CanIPTalk(const sentrel::ICamera& camera);

private:
    bool m_isFishEye = false;
    unsigned m_error = 0;
};

} // namespace SentrelPlayWindow
