#pragma once

#include <QImage>

#include <cstdint>
#include <optional>
#include <span>

namespace media {

using Time = std::int64_t; // milliseconds since 1970

constexpr Time Second = 1000;
constexpr Time PictureInterval = 40; // 25 pictures a second
constexpr int SampleRate = 8000; // sound is 16-bit mono
constexpr int SamplesPerMillisecond = SampleRate / Second;

enum class Direction { Backward = -1, Forward = 1 };

struct Picture {
    QImage image; // null: none
    Time time = 0;
    bool wasAwaited = false; // its stream had to be opened first, and the playback goes on from it
};

// Answers one question: what was to be seen, and heard, at this time? Speed, direction, jumps and single pictures are
// arithmetic on the time. Once a player has the source, only the player's thread reads from it.
class IPictureSource {
public:
    virtual ~IPictureSource() = default;

    // The nearest time in that direction that has a picture, this one included. None: the end.
    virtual std::optional<Time> FindTime(Time time, Direction) { return time; }
    // A time at which the neighbour of this picture is shown.
    virtual Time StepFrom(Time picture, Direction direction) { return picture + PictureInterval * int(direction); }

    // False leaves the reason as the thread's last error.
    virtual bool ReadPicture(Time time, Picture* picture) = 0;
    virtual bool ReadSound(Time time, std::span<std::int16_t> samples) = 0;
    // After a failed read from this time on: whether FindTime has now another picture to go on with, and whether it is
    // the neighbour of the last one.
    enum class Passage { None, Leap, Seam };
    virtual Passage PassOver(Time, Direction) { return Passage::None; }

    // These two from any thread.
    virtual bool HasSound() const = 0;
    virtual void Abandon() { } // nobody waits for the running read any more
};

} // namespace media
