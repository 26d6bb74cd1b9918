#pragma once

#include "platform/replora/PlaybackCamera.h"
#include "SentrelPlayWindow/common/PlaybackRemoteEvent.h"
#include "SentrelPlayWindow/playback/controller/BasePlaybackController.h"
#include "SentrelPlayWindow/playback/controller/PlaybackMenuState.h"
#include "SentrelPlayWindow/playback/controller/PlaybackPermission.h"

#include <QTimer>

#include <map>

namespace SentrelPlayWindow {

// Plays one camera's recordings in one window. It checks the rights, tells every failure, writes the log rows and
// keeps the playback menu in step. GUI thread; times are seconds since 1970.
class CBaseCameraPlaybackController : public CBasePlaybackController,
                                      public CPlaybackAbility,
                                      public CPlaybackPermission {
    Q_OBJECT

public:
    explicit CBaseCameraPlaybackController(QObject* parent);
    // Finishes a running clip, with its rows.
    ~CBaseCameraPlaybackController() override;

    void SetDisplayWnd(QWidget* window) { m_displayWnd = window; }
    QWidget* GetDisplayWnd() const { return m_displayWnd; }
    void SetPlaybackMenu(CPlaybackMenuManager* menu);
    CPlaybackMenuManager* GetPlaybackMenu() const { return m_menuState.GetMenu(); }

    // Ends what plays. Without files it keeps the camera, and is false.
    bool SetParams(const sentrel::ICamera* camera, const std::vector<Replora::CPlaybackFile*>& files);
    virtual void DisableParams();
    const sentrel::ICamera* GetCamera() const { return m_camera; }
    sentrel::CameraStruct GetCameraStruct() const { return m_cameraStruct; }

    // Each is false when it plays that way already.
    bool StartSequencePlayback(std::int64_t time); // 0: the first file
    bool StartReversePlayback(std::int64_t time); // one in the whole client
    bool StartConvertPlayback(int resolution, int bitRate, int frameRate, std::int64_t time);
    void StopPlayback() { m_playback.StopPlayback(); }

    bool SetPlaybackTime(std::int64_t time);
    bool SetPlaybackByFile(unsigned index);
    bool Pause(bool pause) { return Played(m_playback.Pause(pause)); }
    bool Fast() { return Played(m_playback.Fast()); }
    bool Slow() { return Played(m_playback.Slow()); }
    bool Normal() { return Played(m_playback.Normal()); }
    bool Frame() { return IsPlaying() && Played(m_playback.Frame()); }
    bool SetSpeedTo(int step, bool flag);

    bool Snapshot(); // this may end while the folder is waited for
    bool StartClips();
    void StopClips() { m_playback.StopClips(); }
    bool OpenSound();
    void CloseSound() { m_playback.CloseSound(); }
    bool SetVolume(unsigned short volume);

    int GetPort() const override { return m_playback.GetPort(); }
    void RegisterDrawFun(media::DrawFun fun, void* user, unsigned extra = 0) override;
    bool SetDisplayRegion(float x1, float y1, float x2, float y2) override;
    bool GetPictureSize(unsigned& width, unsigned& height);
    void RefreshPlay() { m_playback.RefreshPlay(); }
    // Shows the picture in this window too, under a number of the caller's, until the stop.
    bool DisplayOnAnotherWindow(std::pair<unsigned, QWidget*> display);

    bool IsEnable() const { return m_playback.IsEnable(); }
    bool IsPlaying() const { return m_playback.IsPlayback(); }
    bool IsSequencePlayback() const { return m_playback.IsSequencePlayback(); }
    bool IsReversePlayback() const { return m_playback.IsReversePlayback(); }
    bool IsConvertPlayback() const { return m_playback.IsConvertPlayback(); }
    bool IsPause() const { return m_playback.IsPause(); }
    bool IsFrame() const { return m_playback.IsFrame(); }
    bool IsSynchronize() const { return m_playback.IsSynchronize(); }
    bool IsClips() const { return m_playback.IsClips(); }
    bool IsOpenSound() const { return m_playback.IsOpenSound(); }
    bool IsSoundEnabled() const { return m_menuState.IsSoundEnabled(); }
    std::int64_t GetOSDTime() const { return m_playback.GetOSDTime(); } // of the picture on screen, -1 without one
    int GetPlaybackSpeed() const { return m_playback.GetPlaybackSpeed(); } // -3 to 3
    std::int64_t GetLastSpeedChangeTime() const { return m_playback.GetLastSpeedChangeTime(); }
    unsigned short GetVolume() const { return m_playback.GetVolume(); }
    int GetStreamHandle() const { return m_playback.GetStreamHandle(); }
    std::string GetLastSnapshotPath() const { return m_playback.GetLastSnapshotPath(); }

signals:
    void SignalInitPlayState();
    void SignalReadyPlayState();
    void SignalPlaybackStarted();
    void SignalSwitchFile();
    void SignalPlaybackStopped();
    void SignalUpdateOSDTime(time_t time);
    void SignalPlaySpeedChanged(int step);
    void SignalPlayNameChanged(const std::string& cameraName);
    void SignalSyncPause();
    void SignalCancelPause();
    void SignalSoundChanged(bool open);
    void SignalSoundValueChanged(uint volume);
    void SignalRecordChanged(bool recording);
    void SignalPictureSizeChanged();
    // Emitted on the Notify loop.
    void SignalPlaybackEvent(const SentrelPlayWindow::CPlaybackRemoteEvent& event);

protected:
    // What the playbacks so far still have to tell neither starts nor ends the next one. Their rows are written.
    void AbandonPlayback() { m_abandonedRequest = m_playback.GetRequest(); }

private:
    // A member, since a notice may come while a derived controller is being destroyed.
    class CObserver : public Replora::CPlaybackObserver {
    public:
        explicit CObserver(CBaseCameraPlaybackController& owner)
            : m_owner(owner)
        {
        }
        void UpdatePlaybackState(const Replora::PlaybackState& state) override;

    private:
        CBaseCameraPlaybackController& m_owner;
    };

    QWidget* Window() const;
    bool MayPlay() const { return CheckPlaybackRight(m_cameraStruct, Window(), true); }
    bool MayRecord() const { return CheckRight(sentrel::Permission::RemoteRecord, m_cameraStruct, Window(), true); }
    bool Done(bool success, const QString& headline = {}) const;
    bool Played(bool success) const;
    bool HasRoom(bool enough) const;
    void RestoreOtherWindows();
    void OnTimerout();
    void OnUserChanged();

    void OfferAbilities();
    void ApplyInitState();
    void ApplyReadyState();
    void ApplyPlayingState();
    void ApplyPausedState();
    void ApplyFrameState();
    void ApplyStoppedState();
    void ApplySyncPausedState();
    void RefreshPlayState();

    void OnPlaybackEvent(const CPlaybackRemoteEvent& event);
    void FollowPlayback(const CPlaybackRemoteEvent& event);
    void FollowClipAndSound(const CPlaybackRemoteEvent& event);
    void OnEnded(const CPlaybackRemoteEvent& event);
    void TakeLastNotices();

    Replora::CPlaybackCamera m_playback;
    CObserver m_observer{*this};
    CPlaybackMenuState m_menuState{m_playback, *this};
    QPointer<QWidget> m_displayWnd;
    std::map<unsigned, QPointer<QWidget>> m_otherWindows;
    const sentrel::ICamera* m_camera = nullptr;
    sentrel::CameraStruct m_cameraStruct;
    QTimer m_timer;
    int m_abandonedRequest = 0;
    bool m_isEnding = false;
};

} // namespace SentrelPlayWindow
