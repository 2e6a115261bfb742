#pragma once

#include "engine/tasks/Task.hpp"

namespace Quillmere {

/// A task that is ended by hand: a choice, a message, a screen that closes. The first answer wins.
///
///     Completion<int> _choice;
///     co_await _choice;      // in the flow that asks
///     _choice.Set(actionId); // in the handler of a click
///
/// One that goes away unanswered cancels its waiters, so assigning a new one starts the next round. A member flow that
/// awaits a Completion of its own object keeps both alive: cancel it where the object ends, as in OnDestroy.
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
        }
        return *this;
    }
    ~Completion() { Cancel(); }

    /// These return false when there was an answer before.
    template <class... V>
        requires std::constructible_from<T, V...> || (std::is_void_v<T> && sizeof...(V) == 0)
    bool Set(V&&... value)
    {
        if (IsSet())
            return false;
        if constexpr (!std::is_void_v<T>)
            _run->value.emplace(std::forward<V>(value)...);
        _run->End({});
        return true;
    }
    bool Fail(std::exception_ptr error)
    {
        if (IsSet())
            return false;
        _run->End(std::move(error));
        return true;
    }
    bool Cancel() { return !IsSet() && Fail(std::make_exception_ptr(Errors::Cancelled())); }

    bool IsSet() const { return !_run || _run->IsDone(); }
    Task<T> AsTask() const { return Task<T>(_run); }
    auto operator co_await() const { return AsTask().operator co_await(); }

private:
    std::shared_ptr<Flows::RunOf<T>> _run = std::make_shared<Flows::RunOf<T>>(); // null after a move
};

} // namespace Quillmere
