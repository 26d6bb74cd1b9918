#pragma once

#include "platform/replora/BasePlayback.h"

namespace Replora {

class CPlaybackCamera : public CBasePlayback {
public:
    // Stops what plays. It copies the camera's files: their searcher may be cleared while they are played.
    bool SetParams(QWidget* window, const sentrel::ICamera* camera, const std::vector<CPlaybackFile*>& files);
    // Stops, and forgets camera and files.
    void DisableParams();
    // For the next converted playback: the device sends smaller and fewer pictures. Takes the devices' codes; an
    // unknown one leaves the pictures as recorded.
    bool SetConvertParams(int resolution, int bitRate, int frameRate);
};

} // namespace Replora
