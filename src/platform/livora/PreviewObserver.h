#pragma once

#include "api/AbstractEntity.h"

#include <string>

namespace Livora {

struct PreviewState {
    enum Type : int {
        Started = 0,
        Stopped = 1,
        RecordStarted = 2,
        RecordStopped = 3,
        FileClosed = 4, // the text is its path
        DiskFull = 5, // the recording has ended; RecordStopped and FileClosed follow
        StreamBack = 6,
        StreamLost = 7, // with the error; once for each loss, and again when the device is back and refuses the stream.
                        // Also when it is away from the start, or is silent
        SessionEnded = 8, // the same, because the device's session has ended
        SoundOpened = 9,
        SoundClosed = 10,
        FirstPicture = 12, // after a start, a loss or a change of the stream type, or one of another size
        Encrypted = 13, // the camera's key does not open the stream; once for each start and each return
        Refused = 14, // the device has not opened the stream; with the error. Stopped follows
        FileBegun = 15, // a recorded file has its first picture; the text is its path
        SoundFailed = 16, // there is no speaker; after SoundClosed
    };

    int type = Stopped;
    int cameraId = -1;
    std::string text;
    int errorModule = 0;
    int errorCode = 0;
};

// Called on the Notify loop, in the order of events. It copies the state into a queued signal and never blocks.
class CPreviewObserver : public sentrel::IBaseObserver {
public:
    virtual void UpdatePreviewState(const PreviewState& state) = 0;
};

} // namespace Livora
