#pragma once

#include <chrono>

// Whether the alarm's picture may give way to that of an alarm that waits.
//
// | The present picture | stays                                                              |
// |---------------------|--------------------------------------------------------------------|
// | is on its way       | 15 s at most                                                       |
// | has come            | 3 s                                                                |
// | is in use           | until 10 s after that. Five minutes without a click while another  |
// |                     | alarm waits: it was forgotten                                      |
// | can't be had        | not at all                                                         |
class CPictureStay {
public:
    using Time = std::chrono::milliseconds; // of a clock that never goes back

    void OnAsked(Time now);
    void OnCome(Time now);
    void OnMissing() { m_ownEnd = {}; }
    void OnClick(Time now);

    // To be asked several times a second, also while no alarm waits.
    bool MayChange(Time now, bool isInUse, bool isAlarmWaiting);

private:
    Time m_ownEnd{}; // of the time that a picture has for itself
    Time m_useEnd{};
    Time m_lastSign{}; // that somebody is there, or that no other alarm waits
};
