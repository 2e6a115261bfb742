#include "game/world/fights/Fight.hpp"

#include "engine/tasks/Finally.hpp"
#include "engine/tasks/Wait.hpp"
#include "game/audio/IMidiPlaybackManager.hpp"
#include "game/audio/rules/MusicSelection.hpp"
#include "game/combat/view/CombatOutcomeDialog.hpp"
#include "game/core/preferences/IPreferencesService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/log/Logger.hpp"
#include "game/rules/PartyDownState.hpp"
#include "game/ui/framework/IScreenFade.hpp"
#include "game/world/fights/EncounterFates.hpp"
#include "game/world/fights/FightGround.hpp"
#include "game/world/fights/IArena.hpp"
#include "game/world/model/rules/EncounterRules.hpp"

namespace Quillmere {

Fight::Fight(std::shared_ptr<const FightServices> game, PlacedEncounter encounter, const FightOpening& opening)
    : Running(std::make_shared<RunningFight>(std::move(game), opening)), _encounter(std::move(encounter))
{
}

auto Fight::PlayAsync() -> Task<End>
{
    co_return co_await Finally(
        [this]() -> Task<End> {
            BeginMusic();
            co_await SwapAsync(Running->Board);
            co_await PlayTurnsAsync();
            co_return co_await EndAsync();
        },
        [this] { PutAway(); });
}

void Fight::Abandon()
{
    Running->Abandon();
    PutAway();
}

void Fight::PutAway()
{
    if (std::exchange(_isPutAway, true))
        return; // by now another fight may be on
    Hand->PutAway();
    EndMusic();
    if (!_isLost && _game->Arena->IsOnScreen())
        Forget(_game->Arena->ShowArenaAsync(nullptr), Logger::For<Fight>());
}

// ---- From the zone to the board and back

/// What goes wrong while the picture changes leaves the fight without it.
Task<> Fight::SwapAsync(std::shared_ptr<FightBoard> board)
{
    const DarknessPtr dark = co_await _game->Fade->FadeOutAsync();
    Running->Left.ThrowIfCancelled();
    try {
        co_await _game->Arena->ShowArenaAsync(board);
    } catch (const Errors::Cancelled&) {
        throw;
    } catch (...) {
        ReportLostError(Logger::For<Fight>(), std::current_exception());
    }
    Running->Left.ThrowIfCancelled();
    if (!board) {
        Hand->PutAway();
        if (Hand->Flight() != 0) // the board lies where the party stands: not while it is seen
            _game->Ground->Flee(_encounter.Trigger, _encounter.Entry);
        else
            _game->Ground->Stay();
        _game->DrawMonsters();
    }
    co_await dark->LiftAsync();
    Running->Left.ThrowIfCancelled();
}

void Fight::BeginMusic()
{
    IMidiPlaybackManager& music = *_game->Music;
    _songBefore = music.LingerTarget.value_or(music.CurrentTrack()); // a dialogue may have brought its own
    const int roll = EngineRandom().Next(static_cast<int>(MusicSelection::CombatTracks.size()));
    Forget(music.PlayTrackAsync(MusicSelection::ForCombat(roll, _game->Preferences->Current().CombatMusic)),
           Logger::For<Fight>());
}

void Fight::EndMusic()
{
    if (const auto song = std::exchange(_songBefore, {}))
        Forget(_game->Music->PlayTrackAsync(*song), Logger::For<Fight>());
}

// ---- Turns

Task<> Fight::PlayTurnsAsync()
{
    const auto letAct = [running = Running](CombatantPtr who) { return running->LetActAsync(who); };
    const auto drawOutgoing = [arena = _game->Arena] { arena->Redraw(); };
    while (Hand->Flight() == 0) {
        co_await Running->CalmAsync();
        const CombatantPtr member = co_await Running->Runtime->AdvanceToPartyTurnAsync(letAct, drawOutgoing);
        Running->Left.ThrowIfCancelled();
        if (!member)
            break;
        co_await Hand->TakeTurnAsync(member);
    }
    Running->Show(); // how the last ones fell
    co_await NextUpdate(Running->Left);
    co_await Running->CalmAsync();
}

// ---- The end

auto Fight::EndAsync() -> Task<End>
{
    const int flight = Hand->Flight();
    const auto last = CombatOutcomeDialog::For(Running->Encounter(), _encounter.Number(), flight != 0);
    const End end = Settle();
    if (flight != 0)
        EndMusic();
    if (last && last->Named)
        _game->Session->Marching.EventActor = last->Named->Character;
    if (last && last->Other)
        _game->Session->Story.SetDialogSecondaryActorId(last->Other->Character);
    co_await Running->SayAsync(flight != 0 ? flight : last ? last->Id : 0);
    EndMusic();
    if (PartyDownStates::EndsTheLoop(static_cast<PartyDownState>(_game->Session->Progress.PartyDeathState)))
        _isLost = true; // nobody sees the zone any more
    else
        co_await SwapAsync(nullptr);
    co_return end;
}

auto Fight::Settle() -> End
{
    CombatRuntime& fight = *Running->Runtime;
    const bool hasFled = Hand->Flight() != 0;
    const auto outcome =
        EncounterAftermath::OutcomeFor(Running->Encounter().EnemiesAlive(), Running->Encounter().PartyAlive(), hasFled);
    End end{.IsWon = outcome == EncounterAftermath::Outcome::Resolved && !Running->Encounter().PartyOutOfAction};
    if (end.IsWon)
        _game->Fates->Defeat(_encounter);
    Logger::For<Fight>().LogInformation("The party has {Outcome} encounter {Encounter}.",
                                        hasFled     ? "fled from"
                                        : end.IsWon ? "won"
                                                    : "lost",
                                        _encounter.Number());
    fight.Aftermath.Store();
    if (end.IsWon)
        end.LastWords = _game->Fates->Complete(_encounter.Number());
    fight.Leave();
    return end;
}

} // namespace Quillmere
