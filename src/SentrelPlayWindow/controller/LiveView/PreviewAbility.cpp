/*
 * Finds out what a camera can do, partly by asking its device and partly from what the client
 * holds about the device and channel. QueryAbility keeps its answer and error in the object, while
 * the other checks are static and store nothing.
 */
#include "SentrelPlayWindow/controller/LiveView/PreviewAbility.h"

#include "CapabilitySet/EventAbility.h"
#include "CapabilitySet/FishEyeAbility.h"
#include "platform/modexa/Client.h"
#include "platform/talviksdk/TalvikSDK.h"

using namespace CapabilitySet;

namespace SentrelPlayWindow {

void CPreviewAbility::QueryAbility(const sentrel::ICamera& camera)
{
    *this = {};
    // For an id of -1 the device is not asked, and the reset above leaves no fisheye and error 0.
    const int userId = camera.GetUserID();
    if (userId == -1)
        return;
    FishEyeAbility ability;
    unsigned error = 0;
    if (FishEyeAbility::GetFishEyeAbility(ability, error, userId, unsigned(camera.GetChannelNo()), {}))
        m_isFishEye = ability.valid;
    else if (error != TALV_ERROR_NOT_SUPPORTED)
        m_error = error;
}

bool CPreviewAbility::CanTrack(const sentrel::ICamera& camera)
{
    EventAbility ability;
    unsigned error = 0;
    // The device knows the channel by its number; the channel's id is the client's own.
    EventAbility::GetEventAbility(ability, error, camera.GetUserID(), unsigned(camera.GetChannelNo()));
    return ability.Track.valid;
}

bool CPreviewAbility::CanTalk(const sentrel::ICamera& camera)
{
    const auto* device = Modexa::Controller().GetIDeviceByID(camera.GetDeviceID(), camera.GetDeviceCategory());
    return device && device->GetID() != -1 && device->GetTalkAbilityValue() > 0;
}

bool CPreviewAbility::CanIPTalk(const sentrel::ICamera& camera)
{
    // Talking to the camera itself still needs a device that can talk, so CanTalk comes first.
    return CanTalk(camera) && camera.GetChannelType() != sentrel::ChannelKind::Analog
        && camera.GetExtraChannelValue2() != 0;
}

} // namespace SentrelPlayWindow
