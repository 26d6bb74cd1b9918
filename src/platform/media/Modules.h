#pragma once

#include "platform/media/ClipFormat.h"

#include <QDir>

// FFmpeg brings about a hundred libraries, which most runs of the client never need. All that calls it stands in a
// module beside this library, which is loaded at its first use, and stays.
namespace media {

QDir GetModuleFolder();

// For any thread. Null, with the reason as the last error, when the module cannot be loaded.
const ClipFormat* LoadClipFormat();

// The operator may be about to record: loads in the background, so that the first recording starts at once.
void PrepareRecording();

} // namespace media
