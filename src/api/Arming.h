#pragma once

#include "api/Device.h"

#include <vector>

namespace sentrel {

// Whether a device is to send its alarms.
struct GuardChange {
    IAbstractDevice* Device;
    bool Arm;
    bool IsDone = false;
};
using GuardChanges = std::vector<GuardChange*>;

// A device manager that arms many devices together.
class IGuardStore {
public:
    virtual ~IGuardStore() = default;

    // Asks the devices side by side and waits for them; what they have taken is stored in one commit. Marks what is
    // done.
    virtual void SetGuards(const GuardChanges& changes) = 0;
};

} // namespace sentrel
