#pragma once

#include "platform/media/PlayerEngine.h"
#include "platform/media/SoundStream.h"
#include "platform/media/VideoView.h"
#include "platform/media/WorkThread.h"

#include <QTimer>

#include <map>

namespace media {

// Plays one source on a window, from its construction to its deletion, which a receiver of its signals may do.
// GUI thread; nothing here waits for the source.
class CPlayer : public QObject {
    Q_OBJECT

public:
    struct Start {
        Time time;
        Direction direction;
    };

    // Without a start it shows what the source has now. After a failure it asks again every second.
    CPlayer(const std::shared_ptr<IPictureSource>& source, QWidget* window, long port, std::optional<Start> start);
    ~CPlayer() override;

    void Jump(Time time, Direction direction);
    void Pause(bool pause);
    void Step(); // and pauses
    void SetSpeed(int step);
    CPlayClock GetClock() const { return m_engine->GetClock(); }

    Picture GetPicture() const { return m_engine->GetPicture(); } // none before the first and after a failure
    QSize GetPictureSize() const; // of the last one
    void AnnounceNextPicture() { m_announced = {}; }

    CVideoView& GetView() { return m_view; }
    void AddMirror(unsigned index, QWidget* window);
    bool RemoveMirror(unsigned index) { return m_mirrors.erase(index) > 0; }

    bool HasSound() const;
    bool OpenSound(); // false leaves the reason as the last error
    void CloseSound();
    bool IsSoundOpen() const { return m_sound.has_value(); }
    void SetVolume(std::uint16_t volume) { m_volume = volume; }

    bool StartRecording(const std::string& cameraName, const FollowClip& follow);
    void StopRecording();
    bool IsRecording() const { return m_engine->GetRecorder().IsRecording(); }

signals:
    // Announced are the first picture, the first after a failure, and one of another size.
    void SignalShown(media::Time time, bool announced);
    void SignalFailed(Rivet::Error::ErrorCode error); // once for each reason
    void SignalPassedOver(Rivet::Error::ErrorCode error); // some pictures can't be read, and it goes on without them
    void SignalEnded();
    void SignalSoundFailed(); // there is no speaker; the receiver closes the sound

private:
    void TakeNews();
    void WatchClipFolder();
    void Show(const CPlayerEngine::News& news);
    void TellCutouts();
    std::vector<CVideoView*> Views();

    const long m_port;
    const std::weak_ptr<IPictureSource> m_source; // the thread's: closing it may take long
    const std::shared_ptr<CPlayerEngine> m_engine;
    CVideoView m_view;
    std::map<unsigned, CVideoView> m_mirrors;
    FollowClip m_followClip; // hears of the last recording's events
    QTimer m_folderWatch; // from the start of a recording until it is stopped
    bool m_isHeldUp = false;
    std::optional<CSoundStream> m_sound;
    std::uint16_t m_volume = 0;
    QSize m_size;
    QSize m_announced;
    std::optional<CWorkThread> m_thread;
};

} // namespace media
