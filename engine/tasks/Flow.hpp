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

/// A place in a ring of such places; it leaves the ring when it goes away.
template <class Ring>
class Link {
public:
    constexpr Link() = default;
    Link(const Link&) = delete;
    Link& operator=(const Link&) = delete;
    ~Link() { Leave(); }

    Link* Next() const { return _next; }
    Link* Previous() const { return _previous; }

    /// Leaves its ring for the place before another.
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

/// A line of flows that wait. The line itself is a link that is no flow; the first flow is its next.
using Line = Link<struct InLine>;
/// All flows, in the order of their start.
using Roll = Link<struct InRoll>;

class Run;

/// A coroutine that hasn't ended, as the frame loop sees it.
class Flow : public Line, public Roll {
public:
    /// Joins the end of a line. `waitsFor` is a name for people.
    void StandIn(Line& line, const char* waitsFor);
    /// Waits for the end of a run. Throws when that run waits for this flow.
    void StandIn(Run& run);
    /// Leaves its line and goes on to its next wait or its end.
    void Resume();
    /// Ends the flow where it waits. Nothing but destructors runs.
    void ThrowAway() { _coroutine.destroy(); }

    /// True for a lambda that nobody keeps: its captures end with the expression that called it.
    bool BorrowsCaptures() const { return _borrowsCaptures; }
    /// True for a lambda that is kept, but may have captured what stands where its task is held.
    bool MayReferToOwner() const { return _mayReferToOwner; }
    void NoteLambda(const Run& called);
    bool Waits() const { return _waitsFor != nullptr; }
    /// Where the flow waits, for what and for how long. Empty while it runs.
    std::string Describe() const;

    /// Whether the flow is part of a clean-up: of its own, or of the one that has begun it.
    bool CleansUp() const { return cleansUp || _isOfCleanUp; }
    /// Nobody awaits the flow: neither it nor what it waits for is part of another one's clean-up.
    void LeaveCleanUp();

    Wait* wait = nullptr;  // what the flow wants of the frame loop
    bool cleansUp = false; // of its own

protected:
    explicit Flow(std::coroutine_handle<> coroutine);
    ~Flow();

    std::source_location _where; // the latest co_await
    bool _borrowsCaptures = false;
    bool _mayReferToOwner = false;

private:
    std::coroutine_handle<> _coroutine;
    bool _isOfCleanUp = false;
    Flow* _below = nullptr; // which began or woke this one, while it runs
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

    /// Without an error the run has succeeded. Those who wait go on later in this frame.
    void End(std::exception_ptr error);
    /// Throws the run's error, if it has one. From then on the error counts as seen.
    void Check();
    /// Says where an unseen error goes.
    void Forget(Log log);

    /// The last task has gone, and nobody waits. A lambda that waits may have lost what it has captured by now, unless
    /// it was forgotten: its flow is thrown away, which is an error, and with it all flows whose last task it held.
    void LoseLastTask();
    /// Does what LoseLastTask does, and throws the error: the task of such a call is to be kept longer than the call.
    void CheckThatItMayBeKept();

    Flow* flow = nullptr; // while it runs; a Completion has none
    Line waiting;

private:
    TaskStatus _status = TaskStatus::Pending;
    bool _seen = false;
    std::exception_ptr _error;
    std::optional<Log> _log; // none: the engine's own
};

/// Goes on with all flows whose task has ended, and with those that this sets free.
void ResumeReady();

/// The flow on top of the stack. Null when none is there.
Flow* Running();
/// Whether a clean-up is running. That comes to its end, whatever has ended around it.
inline bool CleansUp()
{
    return Running() && Running()->CleansUp();
}
/// Whether any flow cleans up, and whether there is any at all.
bool AnyCleansUp();
bool Any();

/// Ends all flows where they wait. Never inside a flow.
void ThrowAwayAll();

/// A line of text for each flow that waits, the oldest first.
std::string DescribeAll();

} // namespace Flows
} // namespace Quillmere
