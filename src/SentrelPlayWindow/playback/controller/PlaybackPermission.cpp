/*
 * Both public checks go through CheckRight and differ in the right they name. It passes the
 * camera's id and name to the controller of the signed-in client and returns its answer; "show"
 * selects between a notice and silence.
 */
#include "SentrelPlayWindow/playback/controller/PlaybackPermission.h"

#include "platform/modexa/Client.h"

namespace SentrelPlayWindow {

bool CPlaybackPermission::CheckRight(
    sentrel::Permission::Type right, const sentrel::CameraStruct& camera, QWidget* parent, bool show)
{
    return Modexa::Controller().CheckCameraOperRight(
        right, camera.CameraID, camera.CameraName, parent, show ? Modexa::ShowNotice : Modexa::Silent);
}

bool CPlaybackPermission::CheckPlaybackRight(const sentrel::CameraStruct& camera, QWidget* parent, bool show)
{
    return CheckRight(sentrel::Permission::PlaybackRemoteFile, camera, parent, show);
}

bool CPlaybackPermission::CheckDownloadRight(const sentrel::CameraStruct& camera, QWidget* parent, bool show)
{
    return CheckRight(sentrel::Permission::DownloadRemoteFile, camera, parent, show);
}

} // namespace SentrelPlayWindow
