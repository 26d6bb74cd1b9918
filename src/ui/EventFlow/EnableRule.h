#pragma once

#include "api/records/Arming.h"

// An event's box "Enable" is ticked when the device both watches for it and tells the client.

inline bool IsEventEnabled(std::uint32_t enabled, std::uint32_t handling)
{
    return enabled != 0 && (handling & Handling::Center) != 0;
}

// Unticking leaves the handling alone, and so does a box that shows what the record holds.
template <class Flag> void CollectEnable(bool isTicked, Flag& enabled, std::uint32_t& handling)
{
    if (isTicked == IsEventEnabled(enabled, handling))
        return;
    enabled = isTicked;
    if (isTicked)
        handling |= Handling::Center;
}

// The target's box will show what the source's shows. One that is unticked already stays as it is: the device may watch
// for its own recordings.
template <class Flag>
void CopyEnable(Flag sourceEnabled, std::uint32_t sourceHandling, Flag& enabled, std::uint32_t& handling)
{
    if (IsEventEnabled(sourceEnabled, sourceHandling)) {
        enabled = sourceEnabled;
        handling |= Handling::Center;
    } else if (IsEventEnabled(enabled, handling)) {
        enabled = Flag();
    }
}

// For any other box.
template <class Flag> void CollectFlag(bool isTicked, Flag& flag)
{
    if (isTicked != (flag != 0))
        flag = isTicked;
}
