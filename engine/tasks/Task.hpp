#pragma once

#include "engine/base/Errors.hpp"
#include "engine/tasks/Flow.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "engine/tasks/Parameters.hpp"

#include <concepts>
#include <optional>

namespace Quillmere {

namespace Flows {
template <class T>
class RunOf;

/// Waits for the end of a run that the caller keeps.
class AwaitEnd {
public:
    explicit AwaitEnd(Run* run) : _run(run) {}

    bool await_ready() const { return !_run || _run->IsDone(); }
    template <class P>
    void await_suspend(std::coroutine_handle<P> flow)
    {
        flow.promise().StandIn(*_run);
    }
    void await_resume() const {}

private:
    Run* _run;
};

template <class T>
class AwaitTask;
} // namespace Flows

/// A flow: a function that waits in the middle and goes on in a later frame. Copies share one run.
///
///     Task<int> Ask(std::shared_ptr<Stage> stage)
///     {
///         co_await Delay(0.5);
///         co_return co_await stage->ShowQuestion();
///     }
///
/// It starts at once and runs on the caller's stack to its first real wait; then only the frame loop wakes it.
/// `co_await` it as often and as late as you like: what has ended goes straight on. Whoever awaits goes on in the same
/// frame, never inside the call that ended the task.
///
/// An error travels to everyone who awaits. One that nobody has seen is reported when the last copy has gone.
///
/// Parameters are values, and member flows need a class that OwnsFlows. Clean up with Finally only: when a waiting flow
/// is thrown away at the end of the program, nothing but destructors runs.
template <class T = void>
class [[nodiscard]] Task {
public:
    /// One that has ended.
    Task()
        requires std::is_void_v<T>
    = default;
    explicit Task(std::shared_ptr<Flows::RunOf<T>> run) : _run(std::move(run)) {}

    bool IsDone() const { return !_run || _run->IsDone(); }
    TaskStatus Status() const { return _run ? _run->Status() : TaskStatus::Succeeded; }
    /// Throws the flow's error, and InvalidOperation when it hasn't ended.
    T Result() const
    {
        if (!IsDone())
            throw Errors::InvalidOperation("The task hasn't ended.");
        if (_run)
            _run->Check();
        if constexpr (!std::is_void_v<T>)
            return *_run->value;
    }

    Flows::AwaitTask<T> operator co_await() const { return Flows::AwaitTask<T>(*this); }
    /// To await the end alone, with no value and no error. Keep the task meanwhile.
    Flows::AwaitEnd Ended() const { return Flows::AwaitEnd(_run.get()); }

private:
    template <class U>
    friend void Forget(Task<U> task, Log log);

    std::shared_ptr<Flows::RunOf<T>> _run;
};

/// Lets a flow run on by itself. An error that nobody has seen then goes to this log and to the crash log.
template <class T>
void Forget(Task<T> task, Log log = {})
{
    if (task._run)
        task._run->Forget(std::move(log));
}

namespace Flows {

template <class T>
class RunOf final : public Run {
public:
    std::optional<T> value;
};
template <>
class RunOf<void> final : public Run {};

template <class T>
class AwaitTask final : public AwaitEnd {
public:
    explicit AwaitTask(Task<T> task) : AwaitEnd(task.Ended()), _task(std::move(task)) {}

    T await_resume() const { return _task.Result(); }

private:
    Task<T> _task;
};

template <class T>
class Returns {
public:
    void return_value(T value) { _run->value.emplace(std::move(value)); }

protected:
    const std::shared_ptr<RunOf<T>> _run = std::make_shared<RunOf<T>>();
};
template <>
class Returns<void> {
public:
    void return_void() const {}

protected:
    const std::shared_ptr<RunOf<void>> _run = std::make_shared<RunOf<void>>();
};

template <class T>
class Promise : public Flow, public Returns<T> {
public:
    Promise() : Flow(std::coroutine_handle<Promise>::from_promise(*this)) { this->_run->flow = this; }
    /// The compiler hands over the flow's parameters, the object of a member function first.
    template <class First, class... Rest>
    explicit Promise(const First& first, const Rest&...) : Promise()
    {
        if constexpr (Keepable<First>)
            Keep(first.weak_from_this().lock());
    }
    ~Promise() { this->_run->flow = nullptr; }

    Task<T> get_return_object() const { return Task<T>(this->_run); }
    std::suspend_never initial_suspend() const { return {}; }
    std::suspend_never final_suspend() noexcept
    {
        this->_run->End(std::move(_error));
        return {};
    }
    void unhandled_exception() { _error = std::current_exception(); }

    template <class A>
    A&& await_transform(A&& awaited, std::source_location where = std::source_location::current())
    {
        _where = where;
        return std::forward<A>(awaited);
    }

private:
    std::exception_ptr _error;
};

/// For the call of a lambda. Whether that has captures is known only behind its end, when this is compiled.
template <class T, class Lambda>
class LambdaPromise final : public Promise<T> {
public:
    LambdaPromise() { this->_borrowsCaptures = !std::is_empty_v<Lambda>; }
};

template <class T, class... P>
struct PromiseFor {
    using Type = Promise<T>;
};
template <class T, class Object, class... P>
    requires(IsLambda<std::remove_const_t<Object>>())
struct PromiseFor<T, Object&, P...> {
    using Type = LambdaPromise<T, std::remove_const_t<Object>>;
};

/// What a function gives in the end, whether it waits or not.
template <class R>
struct ValueOf {
    static constexpr bool waits = std::is_convertible_v<R, Task<>>;
    using Type = std::conditional_t<waits, void, R>;
};
template <class T>
struct ValueOf<Task<T>> {
    static constexpr bool waits = true;
    using Type = T;
};

} // namespace Flows
} // namespace Quillmere

template <class T, class... P>
struct std::coroutine_traits<Quillmere::Task<T>, P...> {
    static_assert(Quillmere::Flows::HasSafeObject<P...>,
                  "The flow's object or first parameter may be gone after its first wait: derive that class from "
                  "OwnsFlows and hold it by std::shared_ptr, or take the parameter by value.");
    static_assert(Quillmere::Flows::HasSafeParameters<P...>,
                  "A flow takes its parameters by value: what a view, a const reference or an rvalue reference shows "
                  "may be gone after its first wait. Records come as std::shared_ptr<const T>.");

    using promise_type = typename Quillmere::Flows::PromiseFor<T, P...>::Type;
};

namespace Quillmere {

/// Runs a function that may wait, and keeps it until it has ended. A lambda's captures die with the lambda, so give it
/// away whole: `Start([=]() -> Task<> { ... })`, without calling it.
template <std::invocable F>
auto Start(F flow) -> Task<typename Flows::ValueOf<std::invoke_result_t<F&>>::Type>
{
    if constexpr (Flows::ValueOf<std::invoke_result_t<F&>>::waits)
        co_return co_await flow();
    else
        co_return flow();
}

template <std::invocable F>
void Forget(F flow, Log log = {})
{
    Forget(Start(std::move(flow)), std::move(log));
}

} // namespace Quillmere
