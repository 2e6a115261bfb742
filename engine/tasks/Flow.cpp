/*
 * Keeps track of suspended coroutines and decides whose turn it is. A flow stays in `_roll` for
 * its whole life; when it waits, StandIn also puts it in a line and hands `_running` back to the
 * flow below. Run::End moves the waiting flows to `_ready`, and ResumeReady runs them later, so no
 * flow is resumed inside End. The rings and `_running` have no lock, so all flows must run on one
 * thread.
 */
#include "engine/tasks/Flow.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/ProcessWide.hpp"
#include "engine/tasks/FrameLoop.hpp"

namespace Quillmere::Flows {

static constinit Roll _roll;
static constinit Line _ready; // flows whose task has ended
static constinit Flow* _running = nullptr;
static constinit bool _throwsAwayAll = false;
static constinit bool _throwsAwayOne = false; // with all flows whose tasks it holds

// Ends the newest first, for a flow may refer to variables of the one that started it.
void ThrowAwayAll()
{
    if (_running)
        throw Errors::InvalidOperation("A flow can't end the game that it runs in.");
    _throwsAwayAll = true;
    // Each destroyed flow leaves the ring, so the last link is read anew: A, B, C go as C, B, A.
    while (_roll.Previous() != &_roll)
        static_cast<Flow*>(_roll.Previous())->ThrowAway();
    _throwsAwayAll = false;
}

[[maybe_unused]] static const bool _hooked = (BeforeReset(ThrowAwayAll), true);

void ResumeReady()
{
    while (_ready.Next() != &_ready)
        static_cast<Flow*>(_ready.Next())->Resume();
}

Flow* Running()
{
    return _running;
}

bool AnyCleansUp()
{
    for (const Roll* flow = _roll.Next(); flow != &_roll; flow = flow->Next()) {
        if (static_cast<const Flow*>(flow)->CleansUp())
            return true;
    }
    return false;
}

bool Any()
{
    return _roll.Next() != &_roll;
}

std::string DescribeAll()
{
    std::string text;
    for (const Roll* flow = _roll.Next(); flow != &_roll; flow = flow->Next())
        text += static_cast<const Flow*>(flow)->Describe();
    return text;
}

// `_isOfCleanUp` must be set before `_below`, as it is by their order in the class: CleansUp asks
// the flow that starts this one, which the exchange then replaces in `_running`.
Flow::Flow(std::coroutine_handle<> coroutine)
    : _coroutine(coroutine), _isOfCleanUp(Flows::CleansUp()), _below(std::exchange(_running, this))
{
    Roll::MoveBefore(_roll);
}

Flow::~Flow()
{
    if (!_waitsFor)
        _running = _below;
}

void Flow::StandIn(Line& line, const char* waitsFor)
{
    Line::MoveBefore(line);
    _waitsFor = waitsFor;
    _running = _below;
    _since = FrameLoop::Current().Now().realSeconds;
}

void Flow::StandIn(Run& run)
{
    constexpr int mostLooks = 100; // long chains are cut off here; circles are mostly small
    const Flow* next = run.flow;
    // Say A waits for B, and B now wants A. The first look finds A; A awaits B's run, so the
    // second finds B, this flow, and throws. A run without a flow ends the chain.
    for (int looks = 0; next && looks < mostLooks; ++looks) {
        if (next == this)
            throw Errors::InvalidOperation("A flow that waits for its own end never ends.\n" + DescribeAll());
        next = next->_awaited ? next->_awaited->flow : nullptr;
    }
    StandIn(run.waiting, run.flow ? "another flow" : "an answer");
    _awaited = &run;
}

void Flow::Resume()
{
    Line::Leave();
    _waitsFor = nullptr;
    _awaited = nullptr;
    _below = std::exchange(_running, this);
    // Nothing may follow this, for the flow may have ended and been destroyed.
    _coroutine.resume();
}

void Flow::NoteLambda(const Run& called)
{
    _mayReferToOwner = called.flow && called.flow->_borrowsCaptures;
}

void Flow::LeaveCleanUp()
{
    for (Flow* part = this; part && !part->cleansUp; part = part->_awaited ? part->_awaited->flow : nullptr)
        part->_isOfCleanUp = false;
}

std::string Flow::Describe() const
{
    if (!_waitsFor)
        return {};
    const std::string_view file = _where.file_name();
    return fmt::format("{} ({}:{}) waits for {}, {:.1f} s\n", _where.function_name(),
                       file.substr(file.find_last_of('/') + 1), _where.line(), _waitsFor,
                       FrameLoop::Current().Now().realSeconds - _since);
}

Run::~Run()
{
    if (_status == TaskStatus::Faulted && !_seen)
        ReportLostError(_log ? *_log : Log(""), std::move(_error));
}

static TaskStatus StatusAfter(const std::exception_ptr& error)
{
    if (!error)
        return TaskStatus::Succeeded;
    try {
        std::rethrow_exception(error);
    } catch (const Errors::Cancelled&) {
        return TaskStatus::Cancelled;
    } catch (...) {
        return TaskStatus::Faulted;
    }
}

void Run::End(std::exception_ptr error)
{
    _status = StatusAfter(error);
    _error = std::move(error);
    while (waiting.Next() != &waiting)
        waiting.Next()->MoveBefore(_ready);
}

void Run::Check()
{
    _seen = true;
    if (_error)
        std::rethrow_exception(_error);
}

void Run::Forget(Log log)
{
    _log = std::move(log);
    if (flow)
        flow->LeaveCleanUp();
}

void Run::LoseLastTask()
{
    if (!flow || !flow->Waits() || _throwsAwayAll)
        return;
    const bool wasCalled = flow->BorrowsCaptures();
    // A task given to Forget has a log, so its flow runs on, unless it borrows captures. Without a
    // log, it is ended when it may refer to the owner or when another lost flow held it.
    const bool mayRunOn = _log || !(flow->MayReferToOwner() || _throwsAwayOne);
    if (!wasCalled && mayRunOn)
        return;
    // If a lost flow F holds the task of G, G comes here while F is being destroyed and ends as
    // Cancelled, which isn't reported. Only F gets the error.
    const bool isFirst = !std::exchange(_throwsAwayOne, true);
    flow->ThrowAway();
    _throwsAwayOne = !isFirst;
    if (!isFirst)
        End(std::make_exception_ptr(Errors::Cancelled()));
    else if (wasCalled)
        End(std::make_exception_ptr(Errors::InvalidOperation("The captures of a lambda that waits die with it: give "
                                                             "the lambda itself to Forget or Start, without the () "
                                                             "behind it.")));
    else
        End(std::make_exception_ptr(Errors::InvalidOperation(
            "A lambda still waited when its task went away. Await the task, or give the lambda to Forget.")));
}

void Run::CheckThatItMayBeKept()
{
    if (!flow || !flow->Waits() || !flow->BorrowsCaptures())
        return;
    LoseLastTask();
    // Throws the error that the line above put in the run and marks it as seen, so it isn't
    // reported again.
    Check();
}

} // namespace Quillmere::Flows
