#pragma once

#include "api/Groups.h"

#include <ctime>

// What the owner of a tile or a controller tells it. The owner makes and keeps both.

class CLiveViewControllerPlugin {
public:
    virtual ~CLiveViewControllerPlugin() = default;

    virtual sentrel::ICamera* GetCamera(int cameraId) = 0; // null for an id that it does not know
};

// The time that an instant playback is about; it begins earlier by the length that the operator chooses.
class CLiveViewPlaybackPlugin {
public:
    virtual ~CLiveViewPlaybackPlugin() = default;

    virtual std::time_t GetBeginTime() = 0;
    virtual std::time_t GetEndTime() = 0;
};
