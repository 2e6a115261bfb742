#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "engine/tasks/Task.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

class GameSession;
class IDialogManager;
class IGameFlow;

/// Leads to the title when the party can't go on.
class PartyDownExit final : public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IDialogManager> Dialogs;
        std::function<IGameFlow*()> Flow;
    };
    explicit PartyDownExit(Needs needs) : _needs(std::move(needs)) {}

    /// Once a frame in which nothing else has to end first. After an error the next frame tries again, since there is
    /// no other way out.
    void Tick(CancelToken life);

private:
    Task<> LeaveAsync(CancelToken life);

    const Needs _needs;
    const Logger _logger = Logger::For<PartyDownExit>();
    bool _isLeaving = false;
};

} // namespace Quillmere
