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

Task<int> FirstOf(std::vector<std::function<Task<>(CancelToken)>> flows, CancelToken token)
{
    if (flows.empty())
        throw Errors::Argument("flows", "Of no flows none is the first.");
    CancelSource end;
    const Connection endAll = token.OnCancelled([&] { end.Cancel(); });
    std::vector<Task<>> tasks;
    for (const auto& flow : flows)
        tasks.push_back(Start([&] { return flow(end.Token()); }));

    auto first = tasks.end();
    co_await Until([&] {
        first = std::ranges::find_if(tasks, &Task<>::IsDone);
        return first != tasks.end();
    });
    end.Cancel();
    for (const Task<>& task : tasks)
        co_await task.Ended();
    first->Result();
    co_return static_cast<int>(first - tasks.begin());
}

} // namespace Quillmere
