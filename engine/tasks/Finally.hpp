#pragma once

#include "engine/tasks/Task.hpp"

namespace Quillmere {

/// Runs `body`, then `cleanUp`: after a return, an error and a cancellation. Both are functions and may wait.
///
///     co_await Finally([&]() -> Task<> { co_await PlayAsync(); }, [&] { _layers->Remove(layer); });
///
/// The clean-up doesn't run when a waiting flow is thrown away at the end of the program. Should it fail, its error
/// goes on in place of the body's, which is reported.
template <std::invocable B, std::invocable C>
auto Finally(B body, C cleanUp) -> Task<typename Flows::ValueOf<std::invoke_result_t<B&>>::Type>
{
    const auto run = Start(std::ref(body));
    co_await run.Ended();
    co_await Start(std::ref(cleanUp));
    co_return run.Result();
}

} // namespace Quillmere
