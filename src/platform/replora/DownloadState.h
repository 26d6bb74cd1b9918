#pragma once

#include "api/DeviceStructs.h"

#include <cstdint>
#include <string>

// The notices of a download of recordings, by time or by event. This library downloads nothing, so it sends neither.
namespace Replora {

inline constexpr int LastDownloadType = 6; // from 0

struct DownloadState {
    int type = 0;
    int param1 = -1, param2 = -1;
    sentrel::CameraStruct camera;
    std::string text, text2, text3;
    std::int64_t beginTime = -1, endTime = -1;
    int errorModule = 0, errorCode = 0;
};

struct EventDownloadState {
    int type = 0;
    int param1 = -1, param2 = 0;
    sentrel::CameraStruct camera;
    int value1 = 0, value2 = 0;
    std::string text;
    std::int64_t beginTime = -1, endTime = -1;
    int errorModule = 0, errorCode = 0;
};

} // namespace Replora
