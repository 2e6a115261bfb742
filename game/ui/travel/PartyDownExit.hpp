#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "engine/tasks/Task.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

class GameSession;
class IDialogManager;
class IGameFlow;

/// Leads back to the title screen when the whole party is down.
class PartyDownExit final : public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IDialogManager> Dialogs;
        std::function<IGameFlow*()> Flow;
    };
    explicit PartyDownExit(Needs needs) : _needs(std::move(needs)) {}

    /// Call it in each frame without a fight or a dialogue. After an error, the next call tries again.
    void Tick(CancelToken life);

private:
    Task<> LeaveAsync(CancelToken life);

    const Needs _needs;
    const Logger _logger = Logger::For<PartyDownExit>();
    bool _isLeaving = false;
};

} // namespace Quillmere
