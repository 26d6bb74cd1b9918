#pragma once

#include <functional>
#include <map>
#include <ranges>
#include <vector>

namespace sentrel {

// Runs each line on a thread of its own and returns when all have ended. The first exception, in the order of the
// lines, comes out here.
void RunSideBySide(const std::vector<std::function<void()>>& lines);

// The one way to ask many devices. "work" gets each entry of the list: those of one device one after the other, in the
// list's order, and the devices side by side. So a slow or lost device holds up only its own entries. The work leaves
// its result, and its thread's last error, in the entry; it touches nothing that another device's entries use.
template <std::ranges::forward_range List, class DeviceOf, class Work>
void ForEachDevice(List& list, const DeviceOf& deviceOf, const Work& work)
{
    using Entry = std::ranges::range_value_t<List>;
    std::map<std::decay_t<std::invoke_result_t<DeviceOf, const Entry&>>, std::vector<Entry*>> entriesOfDevice;
    for (Entry& entry : list)
        entriesOfDevice[std::invoke(deviceOf, std::as_const(entry))].push_back(&entry);
    std::vector<std::function<void()>> lines;
    for (const auto& [device, entries] : entriesOfDevice) {
        lines.push_back([&work, &entries = entries] {
            for (Entry* entry : entries)
                work(*entry);
        });
    }
    RunSideBySide(lines);
}

} // namespace sentrel
