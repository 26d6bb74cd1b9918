/*
 * Turns the time of day into the time of the next picture, but moves on only when that picture has
 * been read. Advance() gives out a wish that carries the epoch, and Arrive() accepts its answer
 * only while the epoch is still the same. It locks nothing, so its caller must.
 */
#include "platform/media/PlayClock.h"

#include <algorithm>

namespace media {

void CPlayClock::Jump(Time time, Direction direction)
{
    m_position = time;
    m_direction = direction;
    m_lastTick.reset();
    m_steps = 0;
    m_live = m_ended = false;
    m_jumping = true;
    ++m_epoch;
}

void CPlayClock::Pause(Time shown)
{
    if (std::exchange(m_paused, true))
        return;
    // After a jump the picture on screen is still the old one, so the target is kept.
    if (!m_jumping && !m_ended)
        m_position = shown;
    ++m_epoch;
}

void CPlayClock::Resume()
{
    m_paused = false;
    m_lastTick.reset();
    m_steps = 0;
}

void CPlayClock::Step(Time shown)
{
    Pause(shown);
    ++m_steps;
}

std::optional<CPlayClock::Wish> CPlayClock::Advance(Time now)
{
    Wish wish{
        m_position, m_direction, false, !m_paused && m_speedStep == 0 && m_direction == Direction::Forward, m_epoch};
    if (m_live) {
        wish.time = now;
        return wish;
    }
    if (m_jumping)
        return wish;
    if (m_ended || (m_paused && m_steps == 0))
        return std::nullopt;
    wish.step = m_paused;
    if (!m_paused) {
        // Neither a clock that is set nor a computer that slept makes the playback leap.
        const Time elapsed = std::clamp<Time>(now - m_lastTick.value_or(now), 0, Second);
        // At step 2, 40 ms become 40 << 2 = 160 ms; at step -1 they become 40 >> 1 = 20 ms.
        wish.time += (m_speedStep >= 0 ? elapsed << m_speedStep : elapsed >> -m_speedStep) * int(m_direction);
        m_lastTick = now;
    }
    return wish;
}

bool CPlayClock::Arrive(const Wish& wish, Time time)
{
    if (wish.epoch != m_epoch)
        return false;
    m_position = time;
    m_jumping = false;
    if (wish.step && m_steps > 0)
        --m_steps;
    return true;
}

bool CPlayClock::ArriveAtEnd(const Wish& wish)
{
    if (!Arrive(wish, wish.time))
        return false;
    m_ended = true;
    return true;
}

} // namespace media
