#pragma once

#include "platform/replora/PlaybackObserver.h"

#include <QMetaType>

namespace SentrelPlayWindow {

// A notice of the playback library, copied for its way to the GUI thread.
class CPlaybackRemoteEvent {
public:
    // Up to 17 these are the library's numbers.
    enum Type : int {
        None = 0,
        Started = 1,
        ReverseStarted = 2,
        NextFile = 4,
        ParamsDropped = 5,
        StateChanged = 6,
        Stopped = 7,
        Completed = 8,
        DeviceAway = 9,
        Paused = 10,
        SyncPaused = 11,
        Resumed = 12,
        SpeedChanged = 13,
        SinglePictures = 14,
        PlayingAgain = 15,
        TrickPlayOff = 16,
        TrickPlayOn = 17,
        ClipStarted = 18,
        ClipStopped = 19,
        ClipClosed = 20,
        ClipFailed = 21,
        Failed = 22,
        SoundOpened = 24,
        SoundClosed = 25,
        VolumeChanged = 26,
        SoundEnabled = 27, // the controller's own; never from a notice
        FirstPicture = 28,
        Snapshot = 29,
        SoundFailed = 30,
        PartFailed = 31,
    };

    CPlaybackRemoteEvent() = default;
    explicit CPlaybackRemoteEvent(const Replora::PlaybackState& state);
    explicit CPlaybackRemoteEvent(int type);

    int GetType() const { return m_type; }
    bool GetFlag() const { return m_state.ended; }
    sentrel::CameraStruct GetCameraStruct() const { return m_state.camera; }
    int GetParam1() const { return m_state.request; } // the request that it belongs to, -1 for none
    std::string GetText() const { return m_state.path; }
    std::int64_t GetBeginTime() const { return m_state.beginTime; }
    std::int64_t GetEndTime() const { return m_state.endTime; }
    std::string GetText2() const { return m_state.picturePath; }
    int GetParam2() const { return m_state.value; }
    bool GetFlag2() const { return m_state.flag2; }
    bool IsHandled() const { return m_isHandled; }
    void SetHandled(bool isHandled) { m_isHandled = isHandled; }
    int GetErrorModule() const { return m_state.errorModule; }
    int GetErrorCode() const { return m_state.errorCode; }

private:
    int m_type = None;
    Replora::PlaybackState m_state{.request = -1};
    bool m_isHandled = false;
};

} // namespace SentrelPlayWindow

Q_DECLARE_METATYPE(SentrelPlayWindow::CPlaybackRemoteEvent)
