/*
 * Plays the common parts of a fight: showing what happened, waiting for calm, speaking lines and
 * letting monsters act. Orders, cues and state live in Runtime, while the arena and the dialogues
 * come from Game. The flows pass Left to what they wait for, so that Abandon, which fires it, ends
 * them.
 */
#include "game/world/fights/RunningFight.hpp"

#include "engine/tasks/Wait.hpp"
#include "game/combat/rules/monsters/MonsterTurnResolver.hpp"
#include "game/combat/view/ArenaPacing.hpp"
#include "game/dialogue/DialogPlay.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/dialogue/rules/TextVariableResolver.hpp"
#include "game/log/Logger.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/fights/EnhancedCombatLayout.hpp"
#include "game/world/fights/IArena.hpp"

#include <sstream>

namespace Quillmere {

RunningFight::RunningFight(std::shared_ptr<const FightServices> game, const FightOpening& opening)
    : Game(std::move(game)), Runtime(std::make_shared<CombatRuntime>(Game->Session, Stage, Game->Files, opening))
{
    // The stage is made first because the runtime needs it, so it can learn of the runtime only
    // here.
    Stage->Fight = Runtime;
    BeginTurn();
}

void RunningFight::BeginTurn() const
{
    // The option is read again at each call, so a change made in mid-fight counts from the next
    // turn.
    Board->IsEnhanced = Runtime->Orders.ShortestRoutes = GameOptions::IsOn(EnhancedFeature::Combat);
}

void RunningFight::Abandon()
{
    _zone.Cancel();
    Runtime->Leave();
}

void RunningFight::Show() const
{
    // The view follows only someone who has walked, and nothing here waits until it has arrived.
    Combatant* const who = Encounter().Current;
    if (who && !who->Staging.WalkedCells.empty())
        Forget(Game->Arena->LookAtAsync(who->shared_from_this()), Logger::For<RunningFight>());
    Game->Arena->Redraw();
    if (!Game->Arena->IsOnScreen()) {
        Runtime->Cues.PlaySwings();
        Runtime->Cues.PlayLandings();
    }
}

Task<> RunningFight::CalmAsync() const
{
    co_await Until([stage = Stage, arena = Game->Arena] { return !stage->IsBusy() && !arena->IsBusy(); }, Left);
}

Task<> RunningFight::SayAsync(int dialog) const
{
    if (dialog != 0)
        co_await Game->Dialogs->ShowById(dialog, Left);
    Left.ThrowIfCancelled();
}

Task<> RunningFight::SayAndLogAsync(int dialog) const
{
    const DialogPlayPtr play = co_await Game->Dialogs->ResolveById(dialog);
    // A dialogue without an entry has no words to log, but is still passed on to be shown by its
    // number.
    if (!play || !play->Entry) {
        co_await SayAsync(dialog);
        co_return;
    }
    Log(*play);
    co_await Game->Dialogs->ShowEntry(play, Left);
    Left.ThrowIfCancelled();
}

void RunningFight::Log(const DialogPlay& play) const
{
    std::string line;
    const std::string name = play.Context->NameOf(play.Context->CurrentActorId);
    // Reading word by word turns line breaks and runs of spaces into single spaces, so the log
    // gets one line.
    std::istringstream words(TextVariableResolver::Substitute(play.Entry->Text, *play.Slots, name));
    for (std::string word; words >> word;)
        line += line.empty() ? word : ' ' + word;
    Runtime->State.Log.Add(line);
}

Task<> RunningFight::LetActAsync(CombatantPtr who) const
{
    BeginTurn();
    co_await Game->Arena->LookAtAsync(who);
    Left.ThrowIfCancelled();
    if (Board->IsEnhanced) { // the display names him, then waits until one has seen what he does
        co_await CalmAsync();
        co_await NextUpdate(Left);
    }
    // Taken before the turn, which may change the cell. The pause follows the longer axis of the
    // move: from (2, 3) to (5, 4) counts as 3 cells.
    const BoardCell from = who->Cell;
    Runtime->Monsters.TakeTurn(*who);
    Show();
    co_await Delay(ArenaPacing::SecondsFor(CombatGrid::ChebyshevDistance(from, who->Cell)), Clock::Frame, Left);
    co_await CalmAsync();
    if (Board->IsEnhanced)
        co_await Delay(EnhancedCombatLayout().EnemyActionBeatSeconds, Clock::Frame, Left);
}

} // namespace Quillmere
