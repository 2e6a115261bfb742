/*
 * Makes the waits that a flow can await and decides when each is over. Begin puts the flow in one
 * of the frame loop's lines, the loop asks IsOver at its visits, and await_resume then returns or
 * throws inside the flow. The functions at the end only set what a wait is for.
 */
#include "engine/tasks/Wait.hpp"

#include "engine/tasks/FrameLoop.hpp"

namespace Quillmere {

// Sums of steps are rounded, which must not cost a frame.
static constexpr double Tolerance = 1e-6;

Wait::operator Task<>() const
{
    return [](Wait wait) -> Task<> { co_await wait; }(*this);
}

bool Wait::IsCancelled(const Flows::Flow* flow) const
{
    return _token.IsCancelled() && (!flow || !flow->CleansUp() || _token.IsOfCleanUp());
}

bool Wait::await_ready()
{
    return _test && !IsCancelled(Flows::Running()) && _test();
}

void Wait::Begin(Flows::Flow& flow)
{
    FrameLoop& loop = FrameLoop::Current();
    _updatesLeft = _updates; // anew each time: one may await the same wait again
    // A delay of 0.5 s begun at 2 s is over from 2.499999 s on.
    _end = loop.Seconds(_clock) + _seconds - Tolerance;
    flow.wait = this;
    flow.StandIn(loop.LineFor(_for), _for == For::AfterUpdates ? "the end of the updates"
                                     : _for == For::EndOfFrame ? "the end of a frame"
                                     : _test                   ? "a test"
                                     : _seconds > 0            ? "a time"
                                                               : "an update");
}

bool Wait::IsOver(For visit, const Flows::Flow& flow)
{
    // Whatever the wait is for, a cancellation ends it at an Update visit only.
    if (IsCancelled(&flow))
        return visit == For::Update;
    if (visit != _for)
        return false;
    // Counts down at each visit, so NextUpdate(3) gets to 0 at the third. A count of 0 or less
    // acts like 1.
    if (!_test)
        return --_updatesLeft <= 0 && FrameLoop::Current().Seconds(_clock) >= _end;
    try {
        return _test();
    } catch (...) {
        // Kept for await_resume, so that the error is thrown in the flow and not in the loop.
        _error = std::current_exception();
        return true;
    }
}

void Wait::await_resume() const
{
    if (_error)
        std::rethrow_exception(_error);
    if (IsCancelled(Flows::Running()))
        throw Errors::Cancelled();
}

Wait NextUpdate(int count, CancelToken token)
{
    Wait wait(std::move(token));
    wait._updates = count;
    return wait;
}

Wait AfterUpdates(CancelToken token)
{
    Wait wait(std::move(token));
    wait._for = Wait::For::AfterUpdates;
    return wait;
}

Wait EndOfFrame(CancelToken token)
{
    Wait wait(std::move(token));
    wait._for = Wait::For::EndOfFrame;
    return wait;
}

Wait Delay(double seconds, Clock clock, CancelToken token)
{
    // Infinity passes, but its end is never reached, so such a wait needs a token to end it.
    if (std::isnan(seconds))
        throw Errors::Argument("seconds", "A wait without a length would never end.");
    Wait wait(std::move(token));
    wait._clock = clock;
    wait._seconds = seconds;
    return wait;
}

Wait Until(std::function<bool()> test, CancelToken token)
{
    Wait wait(std::move(token));
    wait._test = std::move(test);
    return wait;
}

} // namespace Quillmere
