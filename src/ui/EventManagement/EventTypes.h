#pragma once

#include <span>

class CBaseEventConfig;
struct EventFrame;

namespace Sentrel {

// In the order of the tabs.
enum class EventTab { Cameras, AlarmInputs, Devices };

struct EventType {
    EventTab tab;
    const char* form; // its object name
    const char* name; // of a camera event, untranslated
    CBaseEventConfig* (*make)(const EventFrame& frame);
};

// Those of cameras stand first, in the order in which they are offered.
std::span<const EventType> GetEventTypes();

} // namespace Sentrel
