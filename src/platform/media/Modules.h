#pragma once

#include "platform/media/ClipFormat.h"
#include "platform/media/Speaker.h"

// FFmpeg and Qt Multimedia bring more than a hundred libraries, which most runs of the client never need. All that
// calls them stands in two modules beside this library; each is loaded at its first use, and stays.
namespace media {

// For any thread. Null, with the reason as the last error, when the module cannot be loaded.
const ClipFormat* LoadClipFormat();
const Speaker* LoadSpeaker();

// The operator may be about to record: loads in the background, so that the first recording starts at once.
void PrepareRecording();

} // namespace media
