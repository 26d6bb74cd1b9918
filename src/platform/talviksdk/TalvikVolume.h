#pragma once

#include "platform/talviksdk/TalvikSDK.h"

// The device SDK's stream of the volume that a camera's microphone hears.

constexpr unsigned TALV_GET_INPUT_VOLUME = 3370;

struct InputVolumeCondition {
    uint32_t size;
    uint8_t channel;
    uint8_t zero[63];
};
static_assert(sizeof(InputVolumeCondition) == 68);

// On a thread of the SDK, twice a second. The buffer begins with the volume as int32, 0 to 100.
using TALV_REMOTE_CALLBACK = void (*)(uint32_t type, void* buffer, uint32_t length, void* user);

// A handle, or -1. The samples end with the session; the handle must be stopped all the same.
int TALV_StartRemoteConfig(
    int userId, unsigned command, const void* condition, unsigned size, TALV_REMOTE_CALLBACK function, void* user);
// Returns when no callback runs any more, whatever it answers.
bool TALV_StopRemoteConfig(int handle);
