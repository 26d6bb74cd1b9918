#pragma once

#include "api/AbstractEntity.h"
#include "platform/common/ObserverList.h"
#include "platform/media/BasePlayer.h"
#include "platform/media/PictureSource.h"

namespace media {
class IClipFile;
}

// Clips on the workstation's disk.
namespace Sonvix {

using media::DrawFun;

enum SnapshotType : int { Jpeg = 0, Bmp = 1 };

// For any thread: a clip of hours, or one on a slow drive, takes its time. Null leaves the reason as the last error.
std::shared_ptr<media::IClipFile> OpenClip(const std::string& path);

// Called on the Notify loop, in the order of events. It emits a queued signal and never blocks.
class CPlayLocalFileObserver : public sentrel::IBaseObserver {
public:
    enum PlayState : int {
        Started = 1,
        Stopped = 2,
        Paused = 3,
        Resumed = 4,
        SinglePicture = 5, // it is on the screen
        Faster = 6,
        Slower = 7,
        NormalSpeed = 8,
        VolumeChanged = 10,
        EndOfClip = 12, // no stop: the receiver then calls StopPlay
        SoundFailed = 13, // there is no speaker, and the sound is closed
        ReadFailed = 14, // the clip cannot be read further: its end follows
    };
    virtual void UpdatePlayState(int state) = 0;
};

// Plays one .mp4 file. Drawing, zoom and picture size are those of media::CBasePlayer. Paths are UTF-8.
class CPlayLocalFile : public media::CBasePlayer {
public:
    static constexpr int LastPlayPos = 99;

    CPlayLocalFile();
    ~CPlayLocalFile();

    void RegisterObserver(CPlayLocalFileObserver* observer) { m_observers.AddObserver(observer); }
    // When it returns, no notice runs and none follows.
    void AsyncUnregisterObserver(CPlayLocalFileObserver* observer) { m_observers.RemoveObserver(observer); }

    // A clip that plays is stopped first, also when the new one cannot be read. Without a window nothing runs and no
    // state is sent; times and first picture are there at once.
    bool StartPlay(const std::string& path, QWidget* window);
    bool StartPlay(const std::shared_ptr<media::IClipFile>& file, QWidget* window); // from OpenClip
    void StopPlay();
    bool IsPlay() const { return m_clip.has_value(); } // from start to stop, also while paused and after the end
    bool IsPause() const { return m_motion == Motion::Paused; }
    bool IsFrame() const { return m_motion == Motion::SinglePictures; }

    bool Pause(bool pause);
    bool Frame(); // shows the next picture and stays there, at normal speed
    // These three also end a pause and single pictures.
    bool Normal();
    bool Fast();
    bool Slow();
    int GetPlaySpeed() const; // -3 to 3: 2 to that power
    // Pictures that no other needs are left out: with 1 while decoding is behind, with more always.
    bool ThrowBFrame(unsigned count);

    int GetPlayPos() const; // 0 to LastPlayPos
    bool SetPlayPos(int position);
    // In seconds, rounded.
    unsigned GetPlayedTime() const;
    unsigned GetRecordTime() const;
    // Seconds since 1970 of the first, the last and the shown picture; -1 without a clip.
    std::int64_t GetBegTime() const;
    std::int64_t GetEndTime() const;
    std::int64_t GetOSDTime() const;

    // The shown picture, and the clip's first.
    bool Snapshot(const std::string& path, SnapshotType type, const media::KeepFile& keep = nullptr);
    bool SnapshotByCBFunc(const std::string& path, SnapshotType type);

    bool OpenSound() { return SwitchSoundOn(); } // false when the clip has none
    void CloseSound() { SwitchSoundOff(); }
    bool SetVolume(unsigned short volume);

private:
    using PlayState = CPlayLocalFileObserver::PlayState;
    enum class Motion { Running, Paused, SinglePictures };
    struct Clip {
        media::Picture first;
        media::Time last;
        media::Time end;
        std::weak_ptr<media::IClipFile> file; // the player's
    };

    bool Run(int speedStep, PlayState state);
    media::Time GetPlayed() const;
    media::Picture GetShownPicture() const;
    void Tell(PlayState state);

    sentrel::CObserverList<CPlayLocalFileObserver> m_observers;
    std::optional<Clip> m_clip;
    Motion m_motion = Motion::Running;
};

} // namespace Sonvix
