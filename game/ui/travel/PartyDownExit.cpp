#include "game/ui/travel/PartyDownExit.hpp"

#include "engine/tasks/Finally.hpp"
#include "engine/tasks/Wait.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/rules/PartyDownState.hpp"

namespace Quillmere {

static PartyDownState StateOf(const GameSession& session)
{
    return static_cast<PartyDownState>(session.Progress.PartyDeathState);
}

bool PartyDownExit::IsDown() const
{
    return _needs.Session->Progress.IsLost();
}

void PartyDownExit::Tick(CancelToken life)
{
    if (IsDown() && !_isLeaving)
        Forget(LeaveAsync(std::move(life)), _logger);
}

Task<> PartyDownExit::LeaveAsync(CancelToken life)
{
    co_await Meanwhile(_isLeaving, [&]() -> Task<> {
        if (StateOf(*_needs.Session) == PartyDownState::Noticed)
            co_await _needs.Dialogs->ShowById(PartyDownStates::NoticedDialogId);
        IGameFlow* const flow = _needs.Flow();
        if (!flow)
            co_return;
        co_await Until([flow] { return !flow->Busy(); }, life);
        if (IsDown())
            co_await flow->ShowMainMenu();
    });
}

} // namespace Quillmere
