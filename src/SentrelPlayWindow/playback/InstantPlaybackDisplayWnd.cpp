#include "SentrelPlayWindow/playback/InstantPlaybackDisplayWnd.h"

#include "SentrelPlayWindow/playback/controller/InstantPlaybackController.h"

namespace SentrelPlayWindow {

CInstantPlaybackDisplayWnd::CInstantPlaybackDisplayWnd(CPlaybackMenuManager* menu, QWidget* tile)
    : CBasePlaybackDisplayWnd(menu, tile)
{
    using From = CInstantPlaybackController;
    using To = CInstantPlaybackDisplayWnd;
    auto* controller = new CInstantPlaybackController(menu, this);
    SetController(controller);
    connect(controller, &From::SignalPlaySpeedChanged, this, &To::SignalPlaySpeedChanged);
    connect(controller, &From::SignalSignalStartPlaybackFailed, this, &To::SignalStartPlaybackFailed);
    connect(controller, &From::SignalSearchCameraFileFailed, this, &To::SignalStartPlaybackFailed);
    connect(controller, &From::SignalPlaybackStopped, this, &To::SignalPlaybackStopped);
    connect(controller, &From::SignalSoundChanged, this, &To::SignalSoundChanged);
    connect(controller, &From::SignalSoundValueChanged, this, &To::SignalSoundValueChanged);
    connect(controller, &From::SignalRecordChanged, this, &To::SignalRecordChanged);
    connect(controller, &From::SignalPictureSizeChanged, this, &To::SignalScaleTypeChanged);
}

// The player lets go of the window while that is whole.
CInstantPlaybackDisplayWnd::~CInstantPlaybackDisplayWnd()
{
    StopPlayback();
}

CInstantPlaybackController* CInstantPlaybackDisplayWnd::GetInstantController() const
{
    return qobject_cast<CInstantPlaybackController*>(GetController());
}

bool CInstantPlaybackDisplayWnd::StartPlayback(const sentrel::ICamera* camera, std::int64_t begin, std::int64_t end)
{
    CloseDrawing(); // no stop will be told of what plays now
    CInstantPlaybackController* controller = GetInstantController();
    if (controller && controller->StartPlayback(this, camera, begin, end))
        return true;
    emit SignalStartPlaybackFailed();
    return false;
}

void CInstantPlaybackDisplayWnd::StopPlayback()
{
    if (CInstantPlaybackController* controller = GetInstantController())
        controller->Stop();
}

bool CInstantPlaybackDisplayWnd::IsSequencePlayback() const
{
    return GetInstantController() && GetInstantController()->IsSequencePlayback();
}

bool CInstantPlaybackDisplayWnd::SetPlaybackTime(std::int64_t time)
{
    return GetInstantController() && GetInstantController()->SetPlaybackTime(time);
}

bool CInstantPlaybackDisplayWnd::Snapshot()
{
    return GetCameraController() && GetCameraController()->Snapshot();
}

bool CInstantPlaybackDisplayWnd::GetPictureSize(unsigned* width, unsigned* height)
{
    return width && height && GetCameraController() && GetCameraController()->GetPictureSize(*width, *height);
}

int CInstantPlaybackDisplayWnd::GetPlaybackSpeed() const
{
    return GetCameraController() ? GetCameraController()->GetPlaybackSpeed() : 0;
}

bool CInstantPlaybackDisplayWnd::IsClips() const
{
    return GetCameraController() && GetCameraController()->IsClips();
}

bool CInstantPlaybackDisplayWnd::OpenSound()
{
    return GetCameraController() && GetCameraController()->OpenSound();
}

void CInstantPlaybackDisplayWnd::CloseSound()
{
    if (CBaseCameraPlaybackController* controller = GetCameraController())
        controller->CloseSound();
}

bool CInstantPlaybackDisplayWnd::IsOpenSound() const
{
    return GetCameraController() && GetCameraController()->IsOpenSound();
}

bool CInstantPlaybackDisplayWnd::SetVolume(unsigned short volume)
{
    return GetCameraController() && GetCameraController()->SetVolume(volume);
}

unsigned short CInstantPlaybackDisplayWnd::GetVolume() const
{
    return GetCameraController() ? GetCameraController()->GetVolume() : 0;
}

} // namespace SentrelPlayWindow
