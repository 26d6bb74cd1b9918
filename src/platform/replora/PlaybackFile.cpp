/*
 * Decides whether a file belongs to a camera, first by id, then by device and channel; an id that
 * the groups no longer know matches nothing further.
 */
#include "platform/replora/PlaybackFile.h"

#include "platform/media/Library.h"

namespace Replora {

bool CPlaybackFile::IsOf(const sentrel::ICamera& camera) const
{
    if (m_cameraID == -1 || m_cameraID == camera.GetID())
        return true;
    const sentrel::IGroupManager* groups = media::GetGroups();
    const sentrel::ICamera* own = groups ? groups->GetICamera(m_cameraID) : nullptr;
    return own && own->GetChannelID() == camera.GetChannelID() && own->GetPID() == camera.GetPID();
}

} // namespace Replora
