/*
 * Drives the program frame by frame: Run paces frames by the wall clock, FramesUntil and EndFlows
 * make them by hand, and all go through Frame. Frame advances the clocks, then takes the phases in
 * order, waking waiting flows before it raises a phase's handlers. The flows hang in circular
 * lists, one for each kind of wait, and StandStill parks them in a second set until the loop goes
 * on. Other threads hand in calls through Post, under a mutex that guards nothing but those calls.
 */
#include "engine/tasks/FrameLoop.hpp"

#include "engine/base/ProcessWide.hpp"

#include <chrono>
#include <condition_variable>
#include <mutex>
#include <thread>

namespace Quillmere {

static constexpr double LongestStep = 0.1; // so that a fade after a long load isn't skipped
static constexpr double ShortestFrame = 1.0 / 60;

static constinit ProcessWide<FrameLoop> _current;

/// Functions that other threads have sent by Post.
struct FrameLoop::Posted {
    std::mutex mutex;
    std::condition_variable hasCome;
    std::vector<Handler<>> calls;
};

FrameLoop::FrameLoop() : _posted(std::make_unique<Posted>()) {}
FrameLoop::~FrameLoop() = default;

FrameLoop& FrameLoop::Current()
{
    return *_current;
}

Connection FrameLoop::Each(FramePhase phase, Handler<> run)
{
    return _handlers[static_cast<std::size_t>(phase)].Connect(std::move(run));
}

void FrameLoop::Run(std::function<bool()> goOn)
{
    using Clock = std::chrono::steady_clock;
    constexpr auto shortest = std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(ShortestFrame));

    auto previous = Clock::now();
    auto next = previous;
    while (goOn()) {
        std::this_thread::sleep_until(next);
        const auto now = Clock::now();
        // A wake-up at 17 ms for a frame due at 16.7 leaves the next one due at 33.3, so small
        // delays don't add up. One at 50 ms makes it due at 50.
        next = std::max(next + shortest, now); // lost time isn't made up for
        Frame(std::chrono::duration<double>(now - std::exchange(previous, now)).count());
    }
}

void FrameLoop::EndFlows()
{
    using Clock = std::chrono::steady_clock;
    CheckThatNothingRuns();
    GoOn();
    _quitting.Cancel();
    // Cancelled waits end only when a frame visits them, and parked flows come back at its start.
    if (Flows::Any())
        Frame(ShortestFrame);
    const double lastSecond = _now.realSeconds + 1;
    const auto end = Clock::now() + std::chrono::seconds(1);
    // realSeconds doesn't advance while the loop stands still, so the wall clock sets a second
    // limit.
    FramesUntil([&] { return !Flows::AnyCleansUp() || _now.realSeconds >= lastSecond || Clock::now() >= end; });
    Flows::ThrowAwayAll();
    _quitting = CancelSource(); // for the next game
}

void FrameLoop::CheckThatNothingRuns() const
{
    if (_inFrame || Flows::Running())
        throw Errors::InvalidOperation("Inside a flow or a frame no frames can run. Await the task instead.");
}

void FrameLoop::Frame(double seconds)
{
    if (_inFrame)
        throw Errors::InvalidOperation("A frame is running already.");
    _inFrame = true;
    ++_now.frame;
    // A frame of 0.5 s adds 0.1 to seconds but 0.5 to realSeconds.
    _now.step = std::min(seconds, LongestStep);
    _now.handSeconds += _now.step;
    if (_standsStill && _goesOn) { // with the frame that was stopped, whose time has been counted
        _standsStill = false;
        Move(_stopped, _waiting);
    } else if (!_standsStill) {
        _now.seconds += _now.step;
        _now.realSeconds += seconds;
    }
    _realStep = seconds;

    Flows::ResumeReady();
    for (const FramePhase phase : {FramePhase::Input, FramePhase::Update, FramePhase::LateUpdate, FramePhase::Layout,
                                   FramePhase::Draw, FramePhase::EndOfFrame}) {
        WakeFlows(phase);
        if (const bool isUpdate = phase == FramePhase::Update || phase == FramePhase::LateUpdate;
            !isUpdate || !_standsStill)
            _handlers[static_cast<std::size_t>(phase)].Raise();
        Flows::ResumeReady();
    }
    _inFrame = false;
}

void FrameLoop::FramesUntil(const std::function<bool()>& done)
{
    CheckThatNothingRuns();
    while (!done()) {
        if (_workers > 0) { // their work takes real time, so frames do too
            // This lock has to be released before Frame, since RunPosted takes the same mutex. A
            // posted call ends the wait early.
            std::unique_lock lock(_posted->mutex);
            _posted->hasCome.wait_for(lock, std::chrono::duration<double>(ShortestFrame),
                                      [this] { return !_posted->calls.empty(); });
        }
        Frame(ShortestFrame);
    }
}

void FrameLoop::Post(Handler<> run)
{
    const std::lock_guard lock(_posted->mutex);
    _posted->calls.push_back(std::move(run));
    _posted->hasCome.notify_one();
}

void FrameLoop::WakeFlows(FramePhase phase)
{
    using enum Wait::For;
    if (phase == FramePhase::Update) {
        if (!_standsStill)
            RunPosted();
        for (Flows::Line& line : _waiting) // of those that wait for something else, only the cancelled ones
            Wake(line, Update);
    } else if (phase == FramePhase::LateUpdate) {
        Wake(LineFor(AfterUpdates), AfterUpdates);
    } else if (phase == FramePhase::EndOfFrame) {
        Wake(LineFor(EndOfFrame), EndOfFrame);
    }
}

void FrameLoop::Move(Lines& from, Lines& to)
{
    // The head of an empty list is its own neighbour. Moving a flow before the head of `to`
    // appends it, so the flows keep their order.
    for (std::size_t i = 0; i < from.size(); i++) {
        while (from[i].Next() != &from[i])
            from[i].Next()->MoveBefore(to[i]);
    }
}

void FrameLoop::StandStill()
{
    _goesOn = false;
    // A second call only takes back a GoOn that no frame has acted on. Flows that began to wait
    // since the first call aren't parked.
    if (!std::exchange(_standsStill, true))
        Move(_waiting, _stopped);
}

void FrameLoop::RunPosted()
{
    std::vector<Handler<>> calls;
    {
        const std::lock_guard lock(_posted->mutex);
        // Swapped out so that the calls run without the lock: one of them may post again, and what
        // it posts runs at the next update.
        calls.swap(_posted->calls);
    }
    for (const auto& run : calls)
        ReportErrors(run);
    Flows::ResumeReady();
}

void FrameLoop::Wake(Flows::Line& line, Wait::For visit)
{
    Flows::Line end; // flows that join now wait for the next time
    end.MoveBefore(line);
    Flows::Line here;
    for (Flows::Line* place = line.Next(); place != &end;) {
        auto& flow = static_cast<Flows::Flow&>(*place);
        if (!flow.wait->IsOver(visit, flow)) {
            place = place->Next();
            continue;
        }
        here.MoveBefore(*place->Next()); // whatever the flow does, this place stays
        flow.Resume();
        Flows::ResumeReady();
        // `here` was put right behind the flow, so the next one is found even if the flow has
        // ended or has joined again behind `end`.
        place = here.Next();
    }
}

std::string FrameLoop::Describe() const
{
    return Flows::DescribeAll();
}

} // namespace Quillmere
