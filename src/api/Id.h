#pragma once

namespace sentrel {

// Id of an entity, device, device element, user or alarm; -1 is none.
struct ID {
    int value = -1;

    constexpr ID() = default;
    constexpr ID(int number)
        : value(number)
    {
    }
    constexpr ID(unsigned number)
        : value(static_cast<int>(number))
    {
    }
    constexpr operator int() const { return value; }

    // The form that item data hold.
    constexpr unsigned AsUnsigned() const { return static_cast<unsigned>(value); }
};

} // namespace sentrel
