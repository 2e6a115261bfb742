#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/Task.hpp"

namespace Quillmere {

/// A task that is ended by hand: a choice, a message, a screen that closes. The first answer wins.
///
///     Completion<int> _choice;
///     const int picked = co_await _choice.Ask(); // in the flow that asks, anew for each choice
///     _choice.Set(actionId);                     // in the handler of a click
///
/// Call Cancel where your object's work ends, such as in OnDestroy. The destructor would come too late: a flow that
/// waits keeps its object in memory.
template <class T = void>
class Completion {
public:
    Completion() = default;
    Completion(Completion&&) = default;
    Completion& operator=(Completion&& other)
    {
        if (this != &other) {
            Cancel();
            _run = std::move(other._run);
            _whenCancelled = std::move(other._whenCancelled);
        }
        return *this;
    }
    ~Completion() { Cancel(); }

    /// Waits for a new answer. Earlier answers don't count, and flows that still wait are cancelled.
    Task<T> Ask(const CancelToken& token = {})
    {
        *this = Completion();
        if (!Flows::CleansUp() || token.IsOfCleanUp())
            _whenCancelled =
                token.OnCancelled([run = _run] { End(*run, std::make_exception_ptr(Errors::Cancelled())); });
        return AsTask();
    }
    /// The answer to the latest `Ask`, without asking anew.
    Task<T> AsTask() const { return _run ? Task<T>(_run) : Completion().AsTask(); }

    /// Set, Fail and Cancel return false when there was an answer before.
    template <class... V>
        requires std::constructible_from<T, V...> || (std::is_void_v<T> && sizeof...(V) == 0)
    bool Set(V&&... value)
    {
        if (IsSet())
            return false;
        if constexpr (!std::is_void_v<T>)
            _run->value.emplace(std::forward<V>(value)...);
        return End(*_run, {});
    }
    bool Fail(std::exception_ptr error) { return _run && End(*_run, std::move(error)); }
    bool Cancel() { return !IsSet() && Fail(std::make_exception_ptr(Errors::Cancelled())); }

    bool IsSet() const { return !_run || _run->IsDone(); }

private:
    static bool End(Flows::Run& run, std::exception_ptr error)
    {
        if (run.IsDone())
            return false;
        run.End(std::move(error));
        return true;
    }

    std::shared_ptr<Flows::RunOf<T>> _run = std::make_shared<Flows::RunOf<T>>(); // null after a move
    Connection _whenCancelled;
};

} // namespace Quillmere
