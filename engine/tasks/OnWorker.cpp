#include "engine/tasks/OnWorker.hpp"

#include "engine/tasks/Completion.hpp"
#include "engine/tasks/FrameLoop.hpp"

#include <thread>

namespace Quillmere {

/// Tells the loop that a job runs, which takes real time.
class BusyWorker {
public:
    explicit BusyWorker(FrameLoop& loop) : _loop(loop) { ++_loop._workers; }
    BusyWorker(const BusyWorker&) = delete;
    BusyWorker& operator=(const BusyWorker&) = delete;
    ~BusyWorker() { --_loop._workers; }

private:
    FrameLoop& _loop;
};

Task<> Flows::Work(std::function<void(std::stop_token)> job)
{
    FrameLoop& loop = FrameLoop::Current();
    const auto ended = std::make_shared<Completion<>>(); // shared: the posted call may outlive this flow
    const BusyWorker busy(loop);
    std::exception_ptr error;
    std::jthread thread([&](std::stop_token stop) {
        try {
            job(std::move(stop));
        } catch (...) {
            error = std::current_exception();
        }
        loop.Post([ended] { ended->Set(); });
    });
    co_await ended->AsTask();
    thread.join();
    if (error)
        std::rethrow_exception(error);
}

} // namespace Quillmere
