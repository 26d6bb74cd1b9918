#pragma once

#include <QString>

namespace media {

// Plays a .wav file once and returns at once. A missing file or sound device is no error. GUI thread.
// Sounds don't pile up: a file that is playing, or was asked for less than a second ago, is not started again.
void PlaySoundFile(const QString& path);

} // namespace media
