#pragma once

#include "api/AbstractEntity.h"
#include "api/DeviceStructs.h"

namespace Replora {

struct PlaybackState {
    enum Type : int {
        Started = 1, // forward, also converted
        ReverseStarted = 2,
        NextFile = 4,
        Stopped = 7,
        Completed = 8, // all files were played; no Stopped follows
        DeviceAway = 9, // with the error; no Stopped follows
        Paused = 10,
        Resumed = 12,
        SpeedChanged = 13,
        SinglePictures = 14,
        PlayingAgain = 15,
        ClipStarted = 19, // with both paths and the begin time
        ClipStopped = 20,
        ClipClosed = 21, // with both paths and both times
        ClipFailed = 23, // the disk is full; ClipStopped and ClipClosed follow
        Refused = 24, // the stream has not opened, or not with the camera's key; with the error. Stopped follows
        SoundOpened = 26,
        SoundClosed = 27,
        VolumeChanged = 28,
        FirstPicture = 29, // or one of another size
        SoundFailed = 30, // there is no speaker; after SoundClosed
        PartRefused = 31, // by one place, with the error; other recordings go on, or Stopped follows
    };

    int type = 0;
    int request = 0; // as CBasePlayback::GetRequest was then
    sentrel::CameraStruct camera;
    std::string path, picturePath;
    std::int64_t beginTime = -1, endTime = -1;
    bool ended = false; // in Stopped, Completed and DeviceAway
    bool flag2 = false;
    int value = 0;
    int errorModule = 0, errorCode = 0;
};

// Called on the Notify loop, in the order of events. It copies the state into a queued signal and never blocks.
class CPlaybackObserver : public sentrel::IBaseObserver {
public:
    virtual void UpdatePlaybackState(const PlaybackState& state) = 0;
};

} // namespace Replora
