#include "engine/tasks/Combine.hpp"

#include "engine/tasks/Wait.hpp"

namespace Quillmere {

Task<> All(std::vector<Task<>> tasks)
{
    for (const auto& task : tasks)
        co_await task.Ended();
    for (const auto& task : tasks)
        task.Result();
}

Task<int> FirstOf(std::vector<Task<>> tasks)
{
    auto first = tasks.end();
    co_await Until([&] {
        first = std::ranges::find_if(tasks, &Task<>::IsDone);
        return first != tasks.end();
    });
    first->Result();
    co_return static_cast<int>(first - tasks.begin());
}

} // namespace Quillmere
