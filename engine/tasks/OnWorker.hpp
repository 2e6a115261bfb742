#pragma once

#include "engine/tasks/Task.hpp"

#include <functional>
#include <stop_token>

namespace Quillmere {

namespace Flows {
Task<> Work(std::function<void(std::stop_token)> job);
}

/// Runs a long job on a thread of its own and gives what it returns.
///
/// The job touches nothing shared: it gets copies, and tells its progress through FrameLoop::Post. When its flow is
/// thrown away, the job is asked to stop and waited for, so it has to look at its stop token often.
template <std::invocable<std::stop_token> J>
auto OnWorker(J job) -> Task<std::invoke_result_t<J&, std::stop_token>>
{
    using T = std::invoke_result_t<J&, std::stop_token>;
    if constexpr (std::is_void_v<T>) {
        co_await Flows::Work(std::ref(job));
    } else {
        std::optional<T> result;
        co_await Flows::Work([&](std::stop_token stop) { result.emplace(job(std::move(stop))); });
        co_return std::move(*result);
    }
}

} // namespace Quillmere
