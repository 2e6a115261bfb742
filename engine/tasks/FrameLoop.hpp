#pragma once

#include "engine/base/Signal.hpp"
#include "engine/tasks/Wait.hpp"

#include <array>

namespace Quillmere {

/// The parts of a frame, in their order.
enum class FramePhase {
    Input,      // devices, actions, pointer events and their handlers
    Update,     // posted calls, flows that wait for an update, then components
    LateUpdate, // flows that wait for the end of the updates, then components
    Layout,     // timers of the interface, styles, layout
    Draw,       // views of the world, then the interface
    EndOfFrame, // flows that want the finished picture, then the window shows it, then destroyed things are freed
};

struct Time {
    long frame = 0;
    double step = 0;        // how long the latest frame took, at most a tenth of a second
    double seconds = 0;     // the sum of the steps
    double realSeconds = 0; // real time since the start
    double handSeconds = 0; // the sum of all steps, also of those while the game stands still: for what is pressed
};

/// Runs the frames and wakes the flows. The program has one, on its main thread.
class FrameLoop {
public:
    FrameLoop();
    FrameLoop(const FrameLoop&) = delete;
    FrameLoop& operator=(const FrameLoop&) = delete;
    ~FrameLoop();

    static FrameLoop& Current();

    const Time& Now() const { return _now; }

    /// Has a function called in each frame, after those that were connected before. Its errors are reported.
    Connection Each(FramePhase phase, Handler<> run);

    /// Runs frames, at most 60 a second, while `goOn` gives true.
    void Run(std::function<bool()> goOn);
    /// Ends all flows while the objects that they use are still there. Cancels `Quitting` first, then allows a
    /// second for clean-ups. Never inside a flow or a frame.
    void EndFlows();
    /// One frame by hand, for tests and tools.
    void Frame(double seconds);
    /// Frames by hand until `done` gives true. While a worker is busy they take real time, as its work does. Never
    /// inside a flow or another frame.
    void FramesUntil(const std::function<bool()>& done);
    /// Frames by hand until the task has ended.
    template <class T>
    T Finish(Task<T> task)
    {
        FramesUntil([&] { return task.IsDone(); });
        return task.Result();
    }

    /// Runs a function at the next update. May be called from any thread.
    void Post(Handler<> run);

    /// Stops updates, posted functions, clocks, and the flows that wait now. Input, layout and drawing go on, and so do
    /// flows that begin from now on, such as a question to the player. Call it where input is handled.
    void StandStill();
    void GoOn() { _goesOn = true; } // with the next frame
    bool StandsStill() const { return !_goesOn; }

    CancelToken Quitting() const { return _quitting.Token(); }

    /// Which flows wait: where, for what and for how long, a line each.
    std::string Describe() const;

private:
    friend class Wait;
    friend class Pace;
    friend class BusyWorker;
    struct Posted;
    using Lines = std::array<Flows::Line, 3>; // one for each Wait::For

    double Seconds(Clock clock) const { return clock == Clock::Frame ? _now.seconds : _now.realSeconds; }
    double Step(Clock clock) const { return clock == Clock::Frame ? _now.step : _realStep; }
    void CheckThatNothingRuns() const;
    void WakeFlows(FramePhase phase);
    void RunPosted();
    Flows::Line& LineFor(Wait::For visit) { return _waiting[static_cast<std::size_t>(visit)]; }
    void Wake(Flows::Line& line, Wait::For visit);
    static void Move(Lines& from, Lines& to);

    Time _now;
    double _realStep = 0;
    bool _inFrame = false;
    std::array<Signal<>, 6> _handlers; // one for each FramePhase
    Lines _waiting, _stopped;
    bool _standsStill = false, _goesOn = true;
    CancelSource _quitting;
    int _workers = 0; // how many OnWorker jobs run
    const std::unique_ptr<Posted> _posted;
};

} // namespace Quillmere
