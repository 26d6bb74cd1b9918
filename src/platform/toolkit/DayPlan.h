#pragma once

#include "platform/toolkit/ScheduleData.h"

namespace SentrelGUIToolkit {

// A day in the schedule editor: segments of whole minutes, in time order, never empty and never overlapping.
class CDayPlan {
public:
    static constexpr int Minutes = 24 * 60;

    struct Segment {
        int start = 0;
        int end = 0;
        int type = 0;

        bool operator==(const Segment&) const = default;
    };

    CDayPlan() = default;
    // Of two segments that overlap, the later one gives way.
    explicit CDayPlan(const ScheduleDay& day);
    ScheduleDay ToScheduleDay() const;

    int GetCount() const { return int(m_segments.size()); }
    const Segment& operator[](int index) const { return m_segments[index]; }
    int FindAt(int minute) const; // -1: in a gap
    Segment GetRoom(int index) const; // what its neighbours leave it
    Segment GetGapAt(int minute) const; // empty within a segment
    Segment GetLongestGap() const;

    // Both cut the segment to the room that it has. Insert answers its index, or -1 when nothing is left of it.
    int Insert(Segment segment);
    void Change(int index, Segment segment);
    void Remove(int index);

    bool operator==(const CDayPlan&) const = default;

private:
    std::vector<Segment> m_segments;
};

} // namespace SentrelGUIToolkit
