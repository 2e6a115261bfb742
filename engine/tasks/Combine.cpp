/*
 * Reads results only after every task's end, so failures leave none running.
 */
#include "engine/tasks/Combine.hpp"

namespace Quillmere {

Task<> All(std::vector<Task<>> tasks)
{
    for (const auto& task : tasks)
        co_await task.Ended();
    for (const auto& task : tasks)
        task.Result();
}

} // namespace Quillmere
