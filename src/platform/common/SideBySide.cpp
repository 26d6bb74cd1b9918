#include "platform/common/SideBySide.h"

#include "platform/common/DeviceWork.h"
#include "platform/common/SessionThreads.h"

#include <algorithm>
#include <atomic>
#include <exception>
#include <system_error>
#include <thread>

namespace sentrel {

void RunSideBySide(const std::vector<std::function<void()>>& lines)
{
    std::vector<std::exception_ptr> errors(lines.size());
    std::atomic<std::size_t> next = 0;
    const auto takeLines = [&, work = CDeviceWork::GetCurrent()] {
        const CDeviceWork joined(work);
        for (std::size_t line = next++; line < lines.size(); line = next++) {
            try {
                lines[line]();
            } catch (...) {
                errors[line] = std::current_exception();
            }
        }
    };
    {
        std::vector<std::jthread> threads;
        try {
            while (threads.size() < std::min(lines.size(), CSessionThreads::Most))
                threads.emplace_back(takeLines);
        } catch (const std::system_error&) {
            takeLines(); // the system gives no more threads
        }
    }
    const auto error = std::ranges::find_if(errors, [](const std::exception_ptr& of) { return of != nullptr; });
    if (error != errors.end())
        std::rethrow_exception(*error);
}

} // namespace sentrel
