#pragma once

namespace sentrel {

// What the subsystems of a cascading server tell besides; other devices may have it, too.
class ISubsystem {
public:
    virtual ~ISubsystem() = default;

    // Its server has reported it for the first time. One that was away and comes back was known before.
    virtual bool IsNewSubsystem() const = 0;
};

} // namespace sentrel
