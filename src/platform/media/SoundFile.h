#pragma once

#include "platform/media/SpeakerExit.h"

#include <QString>

#include <functional>

class QObject;

namespace media {

// Plays a .wav file once and returns at once. GUI thread.
// Sounds don't pile up: a file that is playing, or was asked for less than a second ago, is not started again.
void PlaySoundFile(const QString& path);
// Calls one of them later, as long as the listener lives, if the file was started.
void PlaySoundFile(const QString& path, QObject* listener, const std::function<void(SpeakerExit reason)>& failed,
    const std::function<void()>& heard = {});

} // namespace media
