#pragma once

#include "api/Groups.h"

class QWidget;

namespace SentrelPlayWindow {

// What a previewed camera can do. The questions wait for the device.
class CPreviewAbility {
public:
    // A failure is shown, unless the device just does not know the question.
    void QueryAbility(const sentrel::ICamera* camera, QWidget* owner);
    bool IsFishEyeSupported() const { return m_isFishEye; }

    static bool CanTrack(const sentrel::ICamera& camera);
    static bool CanTalk(const sentrel::ICamera& camera); // through its device
    static bool CanIPTalk(const sentrel::ICamera& camera);

private:
    bool m_isFishEye = false;
};

} // namespace SentrelPlayWindow
