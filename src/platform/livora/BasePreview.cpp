#include "platform/livora/BasePreview.h"

#include "platform/common/Refuse.h"
#include "platform/media/CameraStream.h"
#include "platform/media/DeviceAnswer.h"
#include "platform/media/Library.h"
#include "platform/media/Player.h"
#include "platform/rivet/Log.h"

namespace Livora {

using media::CPlayer;
using media::IsAway;

// A line may be cut without a word.
static constexpr std::chrono::seconds LongestOpening(15);
static constexpr std::chrono::seconds LongestSilence(10); // after a picture

CBasePreview::CBasePreview()
{
    m_silence.setSingleShot(true);
    m_silence.callOnTimeout([this] {
        m_player->AnnounceNextPicture();
        OnFailed(media::DeviceError(TALV_ERROR_UNREACHABLE));
    });
}

CBasePreview::~CBasePreview()
{
    m_player.reset();
}

static bool FitsSubStream(const QWidget* window)
{
    constexpr QSize SubStreamSize(352, 288);
    return window && window->width() <= SubStreamSize.width() && window->height() <= SubStreamSize.height();
}

int CBasePreview::DeviceStreamType(StreamType type) const
{
    if (m_camera->GetChannelType() == sentrel::ChannelKind::Zero) // it has no other
        return MainStream;
    if (type != CameraStream)
        return type;
    const sentrel::ISystemConfig* options = media::GetOptions();
    return FitsSubStream(m_window) && options && options->GetEnableAutoChangeStreamType() ? SubStream
                                                                                          : m_camera->GetStreamType();
}

bool CBasePreview::StartPreview(QWidget* window, StreamType type)
{
    if (IsPreview())
        StopPreview();
    if (!m_nextCamera)
        return sentrel::Refuse(sentrel::ErrorNo::NoSuchCamera);
    m_camera = m_nextCamera;
    m_window = window;
    auto stream = std::make_shared<media::CCameraStream>(*m_camera, DeviceStreamType(type));
    m_stream = stream;
    m_trouble = Trouble::None;
    m_player = std::make_unique<CPlayer>(stream, window, GetPort(), std::nullopt);
    QObject::connect(
        m_player.get(), &CPlayer::SignalShown, [this](media::Time, bool announced) { OnShown(announced); });
    QObject::connect(m_player.get(), &CPlayer::SignalFailed, [this](auto error) { OnFailed(error); });
    QObject::connect(m_player.get(), &CPlayer::SignalSoundFailed, [this] {
        if (CloseSound())
            Tell(PreviewState::SoundFailed);
    });
    m_silence.start(LongestOpening);
    Tell(PreviewState::Started);
    return true;
}

bool CBasePreview::StopPreview()
{
    if (!NeedsPlayer())
        return false;
    m_player->StopRecording();
    CloseSound();
    m_silence.stop();
    m_player.reset();
    Tell(PreviewState::Stopped);
    return true;
}

bool CBasePreview::SetStreamType(StreamType type)
{
    const std::shared_ptr<media::CCameraStream> stream = m_player ? m_stream.lock() : nullptr;
    if (!stream)
        return sentrel::Refuse(sentrel::ErrorNo::NoPicture);
    stream->SetType(DeviceStreamType(type));
    m_player->AnnounceNextPicture();
    return true;
}

void CBasePreview::Display(bool show)
{
    if (m_player)
        m_player->GetView().SetHidden(!show);
}

bool CBasePreview::Snapshot(const media::KeepFile& keep)
{
    return NeedsPlayer() && TakeSnapshot(m_camera->GetName(), keep);
}

bool CBasePreview::StartRecord(const media::FollowClip& follow)
{
    const auto tell = [follow, observers = std::weak_ptr(m_observers), id = m_camera ? int(m_camera->GetID()) : -1](
                          media::ClipEvent& event) {
        static const std::map<media::ClipEvent::Kind, PreviewState::Type> types{
            {media::ClipEvent::Started, PreviewState::RecordStarted},
            {media::ClipEvent::FileBegun, PreviewState::FileBegun},
            {media::ClipEvent::DiskFull, PreviewState::DiskFull},
            {media::ClipEvent::Stopped, PreviewState::RecordStopped},
            {media::ClipEvent::FileClosed, PreviewState::FileClosed}};
        if (follow)
            follow(event);
        if (const auto list = observers.lock(); list && types.contains(event.kind))
            list->Post(&CPreviewObserver::UpdatePreviewState, {types.at(event.kind), id, event.path.toStdString()});
    };
    return NeedsPlayer() && m_player->StartRecording(m_camera->GetName(), tell);
}

bool CBasePreview::StopRecord()
{
    if (!IsRecord())
        return sentrel::Refuse(sentrel::ErrorNo::NotAllowed);
    m_player->StopRecording();
    return true;
}

bool CBasePreview::IsRecord() const
{
    return m_player && m_player->IsRecording();
}

bool CBasePreview::OpenSound()
{
    if (IsOpenSound())
        return true;
    if (!SwitchSoundOn())
        return false;
    Tell(PreviewState::SoundOpened);
    return true;
}

bool CBasePreview::CloseSound()
{
    if (!SwitchSoundOff())
        return sentrel::Refuse(sentrel::ErrorNo::NotAllowed);
    Tell(PreviewState::SoundClosed);
    return true;
}

void CBasePreview::OnShown(bool announced)
{
    m_silence.start(LongestSilence);
    if (IsLost())
        Tell(PreviewState::StreamBack);
    m_trouble = Trouble::None;
    if (announced)
        Tell(PreviewState::FirstPicture);
}

void CBasePreview::OnFailed(Rivet::Error::ErrorCode error)
{
    m_silence.stop();
    const bool isAwaited = m_isPatient || IsLost() || IsAway(error);
    if (const auto stream = m_stream.lock(); stream && !stream->WasOpened() && !isAwaited) {
        Tell(PreviewState::Refused, {}, error);
        StopPreview();
        return;
    }
    Trouble trouble = IsAway(error) ? Trouble::Away : Trouble::Refused;
    if (error == media::DeviceError(TALV_ERROR_STREAM_KEY))
        trouble = Trouble::NoKey;
    if (std::exchange(m_trouble, trouble) == trouble)
        return;
    if (trouble == Trouble::NoKey)
        return Tell(PreviewState::Encrypted, {}, error);
    RIVET_LOG(Error, "[Livora]", "The live picture of %s is lost, error: %d, %d", m_camera->GetName().c_str(),
        error.Module, error.Code);
    const bool sessionEnded = error == media::DeviceError(TALV_ERROR_NOT_LOGGED_IN);
    Tell(sessionEnded ? PreviewState::SessionEnded : PreviewState::StreamLost, {}, error);
}

void CBasePreview::Tell(PreviewState::Type type, const std::string& text, Rivet::Error::ErrorCode error)
{
    m_observers->Post(&CPreviewObserver::UpdatePreviewState, {type, m_camera->GetID(), text, error.Module, error.Code});
}

} // namespace Livora
