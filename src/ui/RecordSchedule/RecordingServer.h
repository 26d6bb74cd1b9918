#pragma once

#include "platform/replora/RecordingPlace.h"

namespace Sentrel {

// The storage server that records the camera, as the playback library asks it; null for none. GUI thread.
std::shared_ptr<const Replora::CameraServer> FindRecordingServer(const sentrel::ICamera& camera);

} // namespace Sentrel
