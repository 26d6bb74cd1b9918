#pragma once

#include <cstdint>
#include <memory>
#include <span>

class QObject;
class QString;

namespace media {

// Plays the sound of one player.
class ISoundOutput {
public:
    virtual ~ISoundOutput() = default;

    // What the speaker cannot take now is dropped: sound never falls behind its picture.
    virtual void Play(std::span<const std::int16_t> samples, std::uint16_t volume) = 0;
};

// What the module "speaker" offers, all for `CSoundThread`. On a computer without a speaker nothing is heard, and
// nothing fails.
struct Speaker {
    std::unique_ptr<ISoundOutput> (*OpenOutput)();
    // Starts a .wav file, unless it is playing. The owner, an object of the calling thread, keeps what plays.
    void (*PlayFile)(QObject& owner, const QString& path);
};

} // namespace media
