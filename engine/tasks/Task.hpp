#pragma once

#include "engine/base/Errors.hpp"
#include "engine/tasks/Flow.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "engine/tasks/Parameters.hpp"

#include <array>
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
/// A task starts at once and runs on the caller's stack to its first real wait; then only the frame loop wakes it.
/// `co_await` it as often as you like, also after it has ended. The awaiting flow goes on in the frame in which the
/// task ends, but never inside the call that ended it.
///
/// An error travels to all who await the task. One that nobody has seen is reported when the last copy has gone.
///
/// Parameters are values, or objects of a class that OwnsFlows. The flow keeps such objects in memory to its end. Clean
/// up with Finally only: when a waiting flow is thrown away, nothing but destructors runs.
template <class T = void>
class [[nodiscard]] Task {
public:
    /// A task that has ended.
    Task()
        requires std::is_void_v<T>
    = default;
    explicit Task(std::shared_ptr<Flows::RunOf<T>> run) : _run(std::move(run)) {}
    // These throw for a task that waits in a lambda with captures. Pass the lambda to Start, which keeps the captures.
    Task(const Task& other) : _run(other._run) { CheckThatItMayBeKept(); }
    Task(Task&& other) : _run(std::move(other._run)) { CheckThatItMayBeKept(); }
    Task& operator=(Task other)
    {
        other.CheckThatItMayBeKept();
        _run.swap(other._run);
        return *this;
    }
    ~Task()
    {
        if (_run.use_count() == 2) // held by this task and by the flow
            _run->LoseLastTask();
    }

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

    Flows::AwaitTask<T> operator co_await() const { return Flows::AwaitTask<T>(_run); }
    /// Waits for the end, without the value and the error. Keep the task meanwhile.
    Flows::AwaitEnd Ended() const { return Flows::AwaitEnd(_run.get()); }

private:
    template <class U>
    friend void Forget(const Task<U>& task, Log log);
    template <std::invocable F>
    friend auto Start(F flow) -> Task<typename Flows::ValueOf<std::invoke_result_t<F&>>::Type>;

    void CheckThatItMayBeKept() const
    {
        if (_run)
            _run->CheckThatItMayBeKept();
    }
    void NoteLambda() const
    {
        if (_run)
            Flows::Running()->NoteLambda(*_run);
    }

    std::shared_ptr<Flows::RunOf<T>> _run;
};

/// Lets a flow run on by itself. An error that nobody has seen goes to this log and to the crash log.
template <class T>
void Forget(const Task<T>& task, Log log = Log(""))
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
    explicit AwaitTask(std::shared_ptr<RunOf<T>> run) : AwaitEnd(run.get()), _task(std::move(run)) {}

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

/// Checks at the start of a flow that its object is held by std::shared_ptr. Else the flow fails, not its caller, which
/// may be a destructor.
struct Begin {
    bool isHeld;

    bool await_ready() const { return true; }
    void await_suspend(std::coroutine_handle<>) const {}
    void await_resume() const
    {
        if (!isHeld)
            throw Errors::InvalidOperation("An object with flows must be held by std::shared_ptr. In its constructor "
                                           "and its destructor it isn't.");
    }
};

/// `Kept` is the number of objects that the flow keeps.
template <class T, std::size_t Kept, class Lambda>
class Promise final : public Flow, public Returns<T> {
public:
    Promise() : Flow(std::coroutine_handle<Promise>::from_promise(*this))
    {
        this->_run->flow = this;
        if constexpr (!std::is_void_v<Lambda>) // asked here, since a lambda's type is complete only after its body
            _borrowsCaptures = !std::is_empty_v<Lambda>;
    }
    /// The compiler hands over the flow's parameters, the object of a member function first.
    template <class First, class... Rest>
    explicit Promise(const First& first, const Rest&... rest) : Promise()
    {
        if constexpr (Kept > 0) {
            std::size_t next = 0;
            Keep(first, next);
            (Keep(rest, next), ...);
        }
    }
    ~Promise() { this->_run->flow = nullptr; }

    Task<T> get_return_object() const { return Task<T>(this->_run); }
    Begin initial_suspend() const { return {_isHeld}; }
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
    template <class P>
    void Keep(const P& parameter, std::size_t& next)
    {
        if constexpr (std::is_pointer_v<P> && IsKept<P>()) {
            if (parameter)
                Keep(*parameter, next);
        } else if constexpr (IsKept<const P&>()) {
            _kept[next] = parameter.weak_from_this().lock();
            _isHeld &= _kept[next++] != nullptr;
        }
    }

    std::exception_ptr _error;
    std::array<std::shared_ptr<const void>, Kept> _kept;
    bool _isHeld = true;
};

/// The value that a function returns: T also for a Task<T>.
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
    static_assert(Quillmere::Flows::AreSafeParameters<P...>,
                  "What a reference, a pointer or a view shows may be gone after the first wait. A flow takes values, "
                  "and records as std::shared_ptr<const T>. An object, also that of a member flow, it keeps if its "
                  "class OwnsFlows.");
    static_assert(!Quillmere::Flows::IsView<T>, "What this view shows may be gone when the flow has ended.");

    using promise_type = Quillmere::Flows::Promise<T, (0 + ... + std::size_t(Quillmere::Flows::IsKept<P>())),
                                                   typename Quillmere::Flows::CalledLambda<P...>::Type>;
};

namespace Quillmere {

/// Runs a function that may wait. Pass a lambda without calling it, so that its captures stay in memory while it runs:
/// `Start([=]() -> Task<> { ... })`. For a lambda that captures `this`, use OwnsFlows::Start. A lambda with captures is
/// stopped when the last copy of its task goes: keep or await the task, or pass the lambda to Forget instead.
template <std::invocable F>
auto Start(F flow) -> Task<typename Flows::ValueOf<std::invoke_result_t<F&>>::Type>
{
    using Value = Flows::ValueOf<std::invoke_result_t<F&>>;
    if constexpr (Value::waits) {
        const Task<typename Value::Type> task = flow();
        task.NoteLambda();
        co_return co_await task;
    } else {
        co_return flow();
    }
}

template <std::invocable F>
void Forget(F flow, Log log = Log(""))
{
    Forget(Start(std::move(flow)), std::move(log));
}

template <std::invocable F>
auto OwnsFlows::Start(F flow) const -> Task<typename Flows::ValueOf<std::invoke_result_t<F&>>::Type>
{
    return Quillmere::Start([self = weak_from_this().lock(), flow = std::move(flow)]() mutable {
        Flows::Begin{self != nullptr}.await_resume();
        return flow();
    });
}

template <std::invocable F>
void OwnsFlows::Forget(F flow, Log log) const
{
    Quillmere::Forget(Start(std::move(flow)), std::move(log));
}
template <class T>
void OwnsFlows::Forget(const Task<T>& task, Log log)
{
    Quillmere::Forget(task, std::move(log));
}

} // namespace Quillmere
