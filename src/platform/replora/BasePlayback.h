#pragma once

#include "api/Groups.h"
#include "platform/common/ObserverList.h"
#include "platform/media/BasePlayer.h"
#include "platform/media/Recorder.h"
#include "platform/replora/PlaybackFile.h"
#include "platform/replora/PlaybackObserver.h"
#include "platform/replora/RecordingSource.h"
#include "platform/rivet/Error.h"

#include <QPointer>
#include <QWidget>

namespace Replora {

using media::DrawFun;

// Plays recorded files of one camera. Drawing, zoom and picture size are those of media::CBasePlayer. Times are
// seconds since 1970. The unnamed flags change nothing.
class CBasePlayback : public media::CBasePlayer {
public:
    virtual ~CBasePlayback();

    void RegisterObserver(CPlaybackObserver* observer) { m_observers->AddObserver(observer); }
    // When it returns, no notice runs and none follows.
    void SyncUnregisterObserver(CPlaybackObserver* observer) { m_observers->RemoveObserver(observer); }
    // The number of the last SetParams. A notice carries that of its playback, by which a late one is known.
    int GetRequest() const { return m_request; }

    // A start while it plays changes over without a stop, to normal speed. A time between two files means the next one
    // in the direction of play; false when there is none, or the device is not logged in. None waits for the device.
    bool StartSequencePlayback(std::int64_t time, bool = false); // 0: the first file
    bool StartReversePlayback(std::int64_t time); // the largest value: the end of the last file
    bool StartConvertPlayback(std::int64_t time);
    // Closes clip and sound first. No notice when nothing plays.
    void StopPlayback(bool = false);

    bool Pause(bool pause);
    bool Frame(); // shows the next picture and stays there
    bool Normal();
    bool Fast() { return SetSpeedTo(GetPlaybackSpeed() + 1); }
    bool Slow() { return SetSpeedTo(GetPlaybackSpeed() - 1); }
    bool SetSpeedTo(int step, bool = false); // -3 to 3: 2 to that power
    int GetPlaybackSpeed() const;
    // Paused stays paused.
    bool SetPlaybackTime(std::int64_t time, bool = false);
    bool SetPlaybackByFile(unsigned index, bool = false);

    bool IsEnable() const { return m_camera != nullptr; }
    bool IsPlayback() const { return m_player != nullptr; }
    // The modes stay while it is paused or on a single picture.
    bool IsSequencePlayback() const { return IsPlayback() && m_mode == Mode::Sequence; }
    bool IsReversePlayback() const { return IsPlayback() && m_mode == Mode::Reverse; }
    bool IsConvertPlayback() const { return IsPlayback() && m_mode == Mode::Convert; }
    bool IsPause() const { return IsPlayback() && m_motion == Motion::Paused; }
    bool IsFrame() const { return IsPlayback() && m_motion == Motion::SinglePictures; }
    bool IsSynchronize() const { return false; }
    bool IsGetStreamFromNAS() const; // of the file that is played, else of the first

    // Of the picture on screen, now and at the last change of speed; -1 without one.
    std::int64_t GetOSDTime() const;
    std::int64_t GetLastSpeedChangeTime() const { return m_lastSpeedChange; }
    const CPlaybackFile* GetCurPlayFile() const; // null when nothing plays
    int GetStreamHandle() const { return IsPlayback() ? GetPort() : -1; }

    bool Snapshot(const media::KeepFile& keep = nullptr);
    // Records what is played, with its recorded times; the first picture stands beside the clip as ".jpg". Not in
    // reverse. After a jump backward the file is closed and another begins. "Follow" gets each event before the
    // observers.
    bool StartClips(const media::FollowClip& follow = nullptr);
    void StopClips();
    bool IsClips() const;

    bool OpenSound();
    void CloseSound();
    bool SetVolume(unsigned short volume);

    // Shows the whole picture there too, until the stop.
    bool DisplayOnAnotherWindow(unsigned index, QWidget* window, bool on);

protected:
    CBasePlayback() = default;

    // Stops what plays. A null camera forgets the parameters.
    void Prepare(QWidget* window, const sentrel::ICamera* camera, std::vector<CPlaybackFile> files);

    CRecordingSource::Conversion m_conversion;

private:
    enum class Mode { Sequence, Reverse, Convert };
    enum class Motion { Running, Paused, SinglePictures };

    static media::Direction DirectionOf(Mode mode);
    std::optional<media::Time> FindTime(std::int64_t time, Mode mode) const;
    const CPlaybackFile* FileAt(media::Time time) const;
    bool Start(Mode mode, std::int64_t time);
    bool OpenPlayer(Mode mode, media::Time time);
    void SetUpSource(CRecordingSource& source, Mode mode) const;
    void SetMotion(Motion motion);
    void End(PlaybackState::Type type, Rivet::Error::ErrorCode error = {});
    void OnFailed(Rivet::Error::ErrorCode error);
    void OnShown(media::Time time, bool announced);
    void Tell(PlaybackState::Type type, PlaybackState state = {});

    using Observers = sentrel::CObserverList<CPlaybackObserver>;
    const std::shared_ptr<Observers> m_observers = std::make_shared<Observers>(); // clips may take longer
    QPointer<QWidget> m_window;
    const sentrel::ICamera* m_camera = nullptr;
    sentrel::CameraStruct m_cameraStruct;
    std::vector<CPlaybackFile> m_files;
    std::weak_ptr<CRecordingSource> m_source;
    const CPlaybackFile* m_shownFile = nullptr;
    Mode m_mode = Mode::Sequence;
    Motion m_motion = Motion::Running;
    std::int64_t m_lastSpeedChange = -1;
    int m_request = 0;
};

} // namespace Replora
