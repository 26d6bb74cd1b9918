#pragma once

#include <future>
#include <thread>

namespace Rivet {

// Asks on a thread of its own, which may stay behind: a share or server that hangs for minutes holds up only that. The
// caller waits for the answer as long as it likes, and the question uses nothing that may be gone later.
template <class Question> auto AskAside(Question question)
{
    std::packaged_task<std::invoke_result_t<Question>()> task(std::move(question));
    auto answer = task.get_future();
    std::thread(std::move(task)).detach();
    return answer;
}

} // namespace Rivet
