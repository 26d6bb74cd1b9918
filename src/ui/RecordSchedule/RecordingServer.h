#pragma once

#include "platform/replora/RecordingPlace.h"

#include <vector>

namespace Sentrel {

// The storage servers that may record the camera, as the playback library asks them. GUI thread.
std::vector<std::shared_ptr<const Replora::CameraServer>> ListRecordingServers(const sentrel::ICamera& camera);

} // namespace Sentrel
