#pragma once

#include "engine/base/Log.hpp"

#include <coroutine>
#include <exception>
#include <memory>
#include <optional>
#include <source_location>

/// What tasks are made of. To write flows, read Task.hpp, Wait.hpp and Completion.hpp instead.
namespace Quillmere {

class Wait;

enum class TaskStatus { Pending, Succeeded, Faulted, Cancelled };

namespace Flows {

/// A link of a ring; it leaves the ring when it is destroyed.
template <class Ring>
class Link {
public:
    constexpr Link() = default;
    Link(const Link&) = delete;
    Link& operator=(const Link&) = delete;
    ~Link() { Leave(); }

    Link* Next() const { return _next; }
    Link* Previous() const { return _previous; }

    /// Moves to the place before another link, also in another ring.
    void MoveBefore(Link& other)
    {
        Leave();
        _previous = other._previous;
        _next = &other;
        _previous->_next = other._previous = this;
    }
    void Leave()
    {
        _previous->_next = _next;
        _next->_previous = _previous;
        _previous = _next = this;
    }

private:
    Link* _previous = this;
    Link* _next = this;
};

/// A queue of waiting flows, as a ring: its Next() is the first flow, and the last flow's Next() is the queue.
using Line = Link<struct InLine>;
/// All flows, in the order of their start.
using Roll = Link<struct InRoll>;

class Run;

/// A coroutine that hasn't ended, as the frame loop sees it.
class Flow : public Line, public Roll {
public:
    /// Joins the end of a queue. `waitsFor` is what Describe says.
    void StandIn(Line& line, const char* waitsFor);
    /// Waits for the end of a run. Throws when that run waits for this flow.
    void StandIn(Run& run);
    /// Leaves its queue and runs to its next wait or its end.
    void Resume();
    /// Ends the flow where it waits. Nothing but destructors runs.
    void ThrowAway() { _coroutine.destroy(); }

    /// True for a lambda with captures. They die with the lambda, perhaps before the flow ends.
    bool BorrowsCaptures() const { return _borrowsCaptures; }
    /// True for a flow of `Start` whose lambda has captures: these may refer to the owner of the task.
    bool MayReferToOwner() const { return _mayReferToOwner; }
    void NoteLambda(const Run& called);
    bool Waits() const { return _waitsFor != nullptr; }
    /// Where the flow waits, for what and for how long. Empty while it runs.
    std::string Describe() const;

    /// Whether the flow runs a clean-up, or was started by one that does.
    bool CleansUp() const { return cleansUp || _isOfCleanUp; }
    /// The flow, and those that it awaits, no longer count as part of the clean-up that started them.
    void LeaveCleanUp();

    Wait* wait = nullptr;  // what the flow wants of the frame loop
    bool cleansUp = false; // runs a clean-up itself

protected:
    explicit Flow(std::coroutine_handle<> coroutine);
    ~Flow();

    std::source_location _where; // the latest co_await
    bool _borrowsCaptures = false;
    bool _mayReferToOwner = false;

private:
    std::coroutine_handle<> _coroutine;
    bool _isOfCleanUp = false;
    Flow* _below = nullptr; // the flow that has started or woken this one, while this one runs
    Run* _awaited = nullptr;
    const char* _waitsFor = nullptr;
    double _since = 0;
};

/// What all copies of a task share: whether it has ended, how, and who waits for that.
class Run {
public:
    Run() = default;
    Run(const Run&) = delete;
    Run& operator=(const Run&) = delete;
    /// Reports an error that nobody has seen.
    ~Run();

    TaskStatus Status() const { return _status; }
    bool IsDone() const { return _status != TaskStatus::Pending; }

    /// A null error means success. Flows that wait for the run go on later in this frame.
    void End(std::exception_ptr error);
    /// Throws the run's error, if it has one. From then on the error counts as seen.
    void Check();
    /// Says where an unseen error goes.
    void Forget(Log log);

    /// Called when the last copy of the task has gone and nobody awaits it. Ends the task's flow with an error if it
    /// may refer to objects that no longer exist.
    void LoseLastTask();
    /// Called when a task is copied or moved. Throws if its flow waits and borrows the captures of a lambda.
    void CheckThatItMayBeKept();

    Flow* flow = nullptr; // null once it has ended, and for a Completion
    Line waiting;

private:
    TaskStatus _status = TaskStatus::Pending;
    bool _seen = false;
    std::exception_ptr _error;
    std::optional<Log> _log; // without one the engine's own log is used
};

/// Resumes all flows that waited for a task which has ended.
void ResumeReady();

/// The flow that runs at the moment. Null outside flows.
Flow* Running();
/// Whether the running flow is part of a clean-up, which no token from outside can cancel.
inline bool CleansUp()
{
    return Running() && Running()->CleansUp();
}
bool AnyCleansUp();
bool Any();

/// Ends all flows where they wait. Never inside a flow.
void ThrowAwayAll();

/// A line of text for each flow that waits, the oldest first.
std::string DescribeAll();

} // namespace Flows
} // namespace Quillmere
