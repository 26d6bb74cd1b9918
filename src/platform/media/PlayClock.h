#pragma once

#include "platform/media/PictureSource.h"

namespace media {

// Where a player stands, and how it moves on.
class CPlayClock {
public:
    static constexpr int LastSpeedStep = 3; // speed is 2 to the power of the step

    // What the next picture is to be.
    struct Wish {
        Time time = 0;
        Direction direction = Direction::Forward;
        bool step = false; // the neighbour of the picture at that time
        bool audible = false;
        unsigned epoch = 0;
    };

    // It is live, and follows the time of day, until the first jump.
    void Jump(Time time, Direction direction);
    // "Shown" is the time of the picture on screen.
    void Pause(Time shown);
    void Resume();
    void Step(Time shown);
    void SetSpeed(int step) { m_speedStep = step; }

    // None while it stands still.
    std::optional<Wish> Advance(Time now);
    // False when a jump or a pause came after the wish: its picture is then not wanted.
    bool Arrive(const Wish& wish, Time time);
    bool ArriveAtEnd(const Wish& wish);
    void LeaveOutWait() { m_lastTick.reset(); } // for the last picture

    Time GetPosition() const { return m_position; }
    int GetSpeed() const { return m_speedStep; }
    bool HasEnded() const { return m_ended; }

private:
    Time m_position = 0;
    Direction m_direction = Direction::Forward;
    std::optional<Time> m_lastTick; // none: time has not run since the last picture
    int m_speedStep = 0;
    int m_steps = 0;
    unsigned m_epoch = 0;
    bool m_live = true;
    bool m_jumping = false; // time waits for the picture at the position
    bool m_paused = false;
    bool m_ended = false;
};

} // namespace media
