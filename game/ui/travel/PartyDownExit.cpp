/*
 * Takes a fallen party to the main menu, after a last dialogue if its state calls for one.
 */
#include "game/ui/travel/PartyDownExit.hpp"

#include "engine/tasks/Finally.hpp"
#include "engine/tasks/Wait.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/dialogue/IDialogManager.hpp"

namespace Quillmere {

void PartyDownExit::Tick(CancelToken life)
{
    // Tick comes again while the exit runs, and the flag keeps it from starting a second one.
    if (_needs.Session->PartyIsDown() && !_isLeaving)
        Forget(LeaveAsync(std::move(life)), _logger);
}

Task<> PartyDownExit::LeaveAsync(CancelToken life)
{
    const auto leave = [&]() -> Task<> {
        if (PartyDownStates::PlaysTheNoticedDialog(_needs.Session->Progress.Down()))
            co_await _needs.Dialogs->ShowById(PartyDownStates::NoticedDialogId);
        IGameFlow* const flow = _needs.Flow();
        if (!flow) {
            _logger.LogError("Party is down but no IGameFlow to leave the world with.");
            co_return;
        }
        co_await Until([flow] { return !flow->Busy(); }, life);
        // Asked again, since the party may have recovered during the dialogue or the wait.
        if (_needs.Session->PartyIsDown())
            co_await flow->ShowMainMenu();
    };
    try {
        co_await Meanwhile(_isLeaving, leave);
    } catch (const Errors::Cancelled&) {
        // Cancelling is no failure, so it is passed on without an error in the log.
        throw;
    } catch (...) {
        _logger.LogError("Party-down exit failed ({Failure}); clearing the latch so the next frame retries.",
                         TextOf(std::current_exception()));
    }
}

} // namespace Quillmere
