#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/Task.hpp"

namespace Quillmere {

/// `Real` is real time. `Frame` adds up the lengths of the frames, at most a tenth of a second each: what moves or
/// fades by this clock doesn't jump after a slow frame.
enum class Clock { Frame, Real };

/// A wait that the frame loop ends. It begins when it is awaited or turned into a Task<>. When its token fires, it
/// throws Cancelled at the next update.
class [[nodiscard]] Wait {
public:
    operator Task<>() const;

    bool await_ready();
    template <class P>
    void await_suspend(std::coroutine_handle<P> flow)
    {
        Begin(flow.promise());
    }
    void await_resume() const;

private:
    friend class FrameLoop;
    friend Wait NextUpdate(int count, CancelToken token);
    friend Wait AfterUpdates(CancelToken token);
    friend Wait EndOfFrame(CancelToken token);
    friend Wait Delay(double seconds, Clock clock, CancelToken token);
    friend Wait Until(std::function<bool()> test, CancelToken token);

    enum class For { Update, AfterUpdates, EndOfFrame };

    explicit Wait(CancelToken token) : _token(std::move(token)) {}
    void Begin(Flows::Flow& flow);
    /// Cancelled waits end with an update, whatever they wait for.
    bool IsOver(For visit, const Flows::Flow& flow);
    bool IsCancelled(const Flows::Flow* flow) const;

    For _for = For::Update;
    int _updates = 1, _updatesLeft = 0;
    Clock _clock = Clock::Frame;
    double _seconds = 0;
    double _end = 0;
    std::function<bool()> _test;
    std::exception_ptr _error;
    CancelToken _token;
};

/// Waits until the next update, or the one `count` updates from now.
Wait NextUpdate(int count, CancelToken token = {});
inline Wait NextUpdate(CancelToken token = {})
{
    return NextUpdate(1, std::move(token));
}
/// Waits until all flows and components have had their update.
Wait AfterUpdates(CancelToken token = {});
/// Waits until the picture of this frame is finished.
Wait EndOfFrame(CancelToken token = {});
/// Waits so many seconds, and at least to the next update.
Wait Delay(double seconds, Clock clock = Clock::Frame, CancelToken token = {});
/// Asks `test` at once, then once an update.
Wait Until(std::function<bool()> test, CancelToken token = {});

} // namespace Quillmere
