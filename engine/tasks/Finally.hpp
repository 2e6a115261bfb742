#pragma once

#include "engine/tasks/Task.hpp"

namespace Quillmere {

namespace Flows {

/// A task that has to be awaited where it was made, for its functions may refer to local variables.
template <class T>
class [[nodiscard]] OnTheSpot {
public:
    explicit OnTheSpot(Task<T> task) : _task(std::move(task)) {}
    OnTheSpot(const OnTheSpot&) = delete;

    AwaitTask<T> operator co_await() && { return _task.operator co_await(); }

private:
    Task<T> _task;
};

template <class T, class B, class C>
Task<T> RunFinally(B body, C cleanUp)
{
    const Task<T> run = Start(std::ref(body));
    co_await run.Ended();
    Running()->cleansUp = true;
    co_await Start(std::ref(cleanUp));
    co_return run.Result();
}

} // namespace Flows

/// Runs `body`, then `cleanUp`: after a return, an error and a cancellation. Both are functions and may wait.
///
///     co_await Finally([&]() -> Task<> { co_await PlayAsync(); }, [&] { _layers->Remove(layer); });
///
/// Await it in the same expression, for its functions mostly refer to local variables. `cleanUp` may wait even when
/// the body was cancelled. When both fail, the error of `cleanUp` is thrown.
///
/// At the end of the program, a `cleanUp` that has begun gets one second. A body that still waits is thrown away, and
/// its `cleanUp` doesn't run.
template <std::invocable B, std::invocable C>
auto Finally(B body, C cleanUp) -> Flows::OnTheSpot<typename Flows::ValueOf<std::invoke_result_t<B&>>::Type>
{
    using T = typename Flows::ValueOf<std::invoke_result_t<B&>>::Type;
    return Flows::OnTheSpot<T>(Flows::RunFinally<T>(std::move(body), std::move(cleanUp)));
}

/// Sets the flag while `body` runs, however that ends. Throws when the flag is set already: check it first.
template <std::invocable B>
auto Meanwhile(bool& flag, B body)
{
    if (std::exchange(flag, true))
        throw Errors::InvalidOperation("This can't happen twice at a time.");
    return Finally(std::move(body), [&flag] { flag = false; });
}

} // namespace Quillmere
