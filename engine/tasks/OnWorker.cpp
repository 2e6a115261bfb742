#include "engine/tasks/OnWorker.hpp"

#include "engine/tasks/Completion.hpp"
#include "engine/tasks/FrameLoop.hpp"

#include <thread>

namespace Quillmere {

Task<> Flows::Work(std::function<void(std::stop_token)> job)
{
    FrameLoop& loop = FrameLoop::Current();
    const auto ended = std::make_shared<Completion<>>(); // shared: the posted call may outlive this flow
    ++loop._workers;
    std::exception_ptr error;
    std::jthread thread([&](std::stop_token stop) {
        try {
            job(std::move(stop));
        } catch (...) {
            error = std::current_exception();
        }
        loop.Post([ended] { ended->Set(); });
    });
    co_await *ended;
    thread.join();
    --loop._workers;
    if (error)
        std::rethrow_exception(error);
}

} // namespace Quillmere
