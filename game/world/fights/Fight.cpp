/*
 * Plays one fight from the fade to the board until the party is back in the zone. PlayAsync brings
 * up the music and the board, PlayTurnsAsync lets monsters and party members act until the party
 * flees or no member's turn comes, and EndAsync stores the outcome, says the last words and
 * removes the board. A lost board stays up after that until LeaveLostBoardAsync. Left is checked
 * after waits, so that a fight that was left goes no further.
 */
#include "game/world/fights/Fight.hpp"

#include "engine/tasks/Finally.hpp"
#include "engine/tasks/Wait.hpp"
#include "game/audio/IMidiPlaybackManager.hpp"
#include "game/audio/rules/MusicSelection.hpp"
#include "game/combat/rules/monsters/MonsterTurnResolver.hpp"
#include "game/combat/staging/IArena.hpp"
#include "game/combat/view/ArenaPacing.hpp"
#include "game/combat/view/CombatOutcomeDialog.hpp"
#include "game/core/preferences/IPreferencesService.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/dialogue/DialogPlay.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/log/Logger.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/dialogue/DialogTextRuns.hpp"
#include "game/records/fights/EnhancedCombatLayout.hpp"
#include "game/ui/framework/IScreenFade.hpp"
#include "game/world/fights/EncounterFates.hpp"
#include "game/world/fights/FightGround.hpp"
#include "game/world/model/rules/EncounterRules.hpp"
#include "game/world/play/IWorldRuntime.hpp"

#include <sstream>

namespace Quillmere {

Fight::Fight(std::shared_ptr<const FightServices> game, PlacedEncounter encounter, const FightOpening& opening)
    : Game(std::move(game)), Runtime(std::make_shared<CombatRuntime>(Game->Session, Host, Game->Files, opening)),
      Hand(std::make_shared<FightHand>(*this)), _encounter(std::move(encounter))
{
    // Runtime is built with Host, so Host can be given Runtime only now.
    Host->Fight = Runtime;
    BeginTurn();
}

// PutAway runs however the flow ends, also after an error or a cancel.
auto Fight::PlayAsync() -> Task<End>
{
    co_return co_await Finally(
        [this]() -> Task<End> {
            BeginMusic();
            co_await SwapAsync(Board);
            co_await PlayTurnsAsync();
            co_return co_await EndAsync();
        },
        [this] { PutAway(); });
}

// Calls PutAway at once, without waiting for PlayAsync to unwind; the call at the end of PlayAsync
// then finds the work done.
void Fight::Abandon()
{
    _zone.Cancel();
    Runtime->Leave();
    PutAway();
}

void Fight::PutAway()
{
    if (std::exchange(_isPutAway, true))
        return; // another fight may have begun by now
    Hand->PutAway();
    EndMusic();
    // After a defeat the board is left standing for LeaveLostBoardAsync to remove.
    if (!_isLost && Game->Arena->IsOnScreen())
        Forget(Game->Arena->ShowArenaAsync(nullptr), Logger::For<Fight>());
}

// ---- From the zone to the board and back

/// Shows or removes the board behind a fade. An error in that doesn't stop the fight.
Task<> Fight::SwapAsync(std::shared_ptr<FightBoard> board)
{
    const DarknessPtr dark = co_await Game->Fade->FadeOutAsync();
    Left.ThrowIfCancelled();
    try {
        co_await Game->Arena->ShowArenaAsync(board);
    } catch (const Errors::Cancelled&) {
        // A cancel must get through, or it would be logged like an error that doesn't matter.
        throw;
    } catch (...) {
        ReportLostError(Logger::For<Fight>(), std::current_exception());
    }
    Left.ThrowIfCancelled();
    if (board)
        co_return; // the first turn begins while the board fades in
    Hand->PutAway();
    if (Hand->Flight() != 0) // only now, since the board moves with the party
        Game->Ground->Flee(_encounter.Trigger, _encounter.Entry);
    else
        Game->Ground->Stay();
    // Redrawn while it is still dark, so that the change isn't seen.
    Game->World().RedrawEncounterActors();
    co_await dark->LiftAsync();
    Left.ThrowIfCancelled();
}

void Fight::BeginMusic()
{
    IMidiPlaybackManager& music = *Game->Music;
    _songBefore = music.LingerTarget.value_or(music.CurrentTrack()); // a dialogue's own song doesn't count
    const int roll = EngineRandom().Next(static_cast<int>(MusicSelection::CombatTracks.size()));
    Forget(music.PlayTrackAsync(MusicSelection::ForCombat(roll, Game->Preferences->Current().CombatMusic)),
           Logger::For<Fight>());
}

void Fight::EndMusic()
{
    // Emptied by the first call, so of the calls in EndAsync and PutAway just one brings the old
    // song back.
    if (const auto song = std::exchange(_songBefore, {}))
        Forget(Game->Music->PlayTrackAsync(*song), Logger::For<Fight>());
}

// ---- Turns

Task<> Fight::PlayTurnsAsync()
{
    // Monsters act through this callback while the runtime advances to the next party member.
    const auto letAct = [this](CombatantPtr who) { return LetActAsync(who); };
    while (Hand->Flight() == 0) {
        co_await CalmAsync();
        const CombatantPtr member = co_await Runtime->AdvanceToPartyTurnAsync(letAct);
        Left.ThrowIfCancelled();
        if (!member)
            break;
        co_await Hand->TakeTurnAsync(member);
    }
    Show(); // how the last fighters fell
    co_await CalmAsync();
    co_await NextUpdate(Left); // gives the display time to tell the last blow
}

void Fight::BeginTurn() const
{
    // Read again whenever a turn begins, so a changed option counts from the next turn on, for the
    // board and the routes alike.
    Board->IsEnhanced = Runtime->Orders.ShortestRoutes = GameOptions::IsOn(EnhancedFeature::Combat);
    TurnBegan.Raise();
}

Task<> Fight::LetActAsync(CombatantPtr who) const
{
    BeginTurn();
    Show(); // how the round has begun: who rises again must stand before he walks
    co_await Game->Arena->LookAtAsync(who);
    Left.ThrowIfCancelled();
    co_await CalmAsync();
    if (Board->IsEnhanced)
        co_await NextUpdate(Left); // gives the display time to name the fighter
    // Kept before TakeTurn, which can change who->Cell. A move from (2, 3) to (5, 4) is a distance
    // of 3, the larger of the two differences, and the delay is taken from that.
    const BoardCell from = who->Cell;
    Runtime->Monsters.TakeTurn(*who);
    Show();
    co_await Delay(ArenaPacing::SecondsFor(CombatGrid::ChebyshevDistance(from, who->Cell)), Clock::Frame, Left);
    co_await CalmAsync();
    if (Board->IsEnhanced)
        co_await Delay(EnhancedCombatLayout().EnemyActionBeatSeconds, Clock::Frame, Left);
}

void Fight::Show() const
{
    Game->Arena->Redraw();
    // Without the board on the screen, swings and landings are played from here.
    if (!Game->Arena->IsOnScreen()) {
        Runtime->Cues.PlaySwings();
        Runtime->Cues.PlayLandings();
    }
}

Task<> Fight::CalmAsync() const
{
    while (Host->IsBusy() || Game->Arena->IsBusy()) {
        co_await AfterUpdates(Left); // so it looks last, and the next turn begins in the frame in which all is still
        co_await NextUpdate(Left);
    }
}

Task<> Fight::SayAsync(int dialog) const
{
    if (dialog != 0)
        co_await Game->Dialogs->ShowById(dialog, Left);
    Left.ThrowIfCancelled();
}

Task<> Fight::SayAndLogAsync(int dialog) const
{
    const DialogPlayPtr play = Game->Dialogs->ResolveById(dialog);
    // What can't be resolved is left to SayAsync and doesn't reach the fight's log.
    if (!play || !play->Entry) {
        co_await SayAsync(dialog);
        co_return;
    }
    Log(*play);
    co_await Game->Dialogs->ShowEntry(play, Left);
    Left.ThrowIfCancelled();
}

void Fight::Log(const DialogPlay& play) const
{
    std::string line;
    std::istringstream words(play.Words());
    // Reading word by word turns line breaks and runs of spaces into single spaces, and drops
    // those at both ends.
    for (std::string word; words >> word;)
        line += line.empty() ? word : ' ' + word;
    Runtime->State.Log.Add(DialogTextRuns::Plain(line));
}

// ---- The end

auto Fight::EndAsync() -> Task<End>
{
    const int flight = Hand->Flight();
    // Chosen before Settle, which stores the results and leaves the runtime.
    const auto last = CombatOutcomeDialog::For(Encounter(), _encounter.Number(), flight != 0);
    // Settled before the last words, so that the outcome is kept even if the dialogue fails or is
    // cut short.
    const End end = Settle();
    // After a flight the fight's music stops before the words, otherwise after them.
    if (flight != 0)
        EndMusic();
    if (last && last->Named)
        Game->Session->Marching.EventActor = last->Named->Character;
    if (last && last->Other)
        Game->Session->Story.SetDialogSecondaryActorId(last->Other->Character);
    // A flight's number is itself the dialogue to show. Without a flight the Id of last is used,
    // and 0 stays silent.
    const Task<> lastWords = SayAsync(flight != 0 ? flight : last ? last->Id : 0);
    Forget(lastWords, Logger::For<Fight>());
    co_await lastWords.Ended(); // an error doesn't matter
    Left.ThrowIfCancelled();
    EndMusic();
    // Decides who removes the board: this method now, or LeaveLostBoardAsync later.
    _isLost = Game->Session->PartyIsDown();
    if (!_isLost)
        co_await SwapAsync(nullptr);
    co_return end;
}

Task<> Fight::LeaveLostBoardAsync()
{
    if (!_isLost)
        co_return;
    // Waits for as long as the party is down; the lambda holds the session itself, not the fight.
    co_await Until([session = Game->Session] { return !session->PartyIsDown(); }, Left);
    co_await SwapAsync(nullptr);
}

auto Fight::Settle() -> End
{
    const bool hasFled = Hand->Flight() != 0;
    const auto outcome = EncounterAftermath::OutcomeFor(Encounter().EnemiesAlive(), Encounter().PartyAlive(), hasFled);
    End end{.IsWon = outcome == EncounterAftermath::Outcome::Resolved};
    if (end.IsWon)
        Game->Fates->Defeat(_encounter);
    Logger::For<Fight>().LogInformation("The party has {Outcome} encounter {Encounter}.",
                                        hasFled     ? "fled from"
                                        : end.IsWon ? "won"
                                                    : "lost",
                                        _encounter.Number());
    if (!end.IsWon && !hasFled)
        Logger::For<Fight>().LogDebug("Encounter {Encounter} ended as {Outcome}; nothing settled.", _encounter.Number(),
                                      outcome);
    // Stored after a defeat or flight too. Complete has to wait for it, as it may re-arm and so
    // heal the monsters.
    Runtime->Aftermath.Store();
    if (end.IsWon)
        end.LastWords = Game->Fates->Complete(_encounter.Number());
    Runtime->Leave();
    return end;
}

} // namespace Quillmere
