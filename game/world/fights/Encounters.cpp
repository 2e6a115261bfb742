/*
 * Runs encounters from the first click to the last word. EnoughGroundToFight takes a place for the
 * board, StartCombat turns the trigger into a FightOpening and starts MeetAsync, which lets the
 * opening dialogue decide between peace and a fight; FightAsync then plays it and tells whether
 * the party won. Clicks from afar take another path: HintEncounter stamps the time at which a
 * group was picked out, and PartyHasTheDrop reads that stamp later. Flows take a token of _zone at
 * their start and check it after waits, since the zone can be left meanwhile. LoadZone must come
 * first, as it loads the files.
 */
#include "game/world/fights/Encounters.hpp"

#include "engine/tasks/Finally.hpp"
#include "engine/tasks/Wait.hpp"
#include "game/audio/IAmbientSoundDriver.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/combat/staging/IArena.hpp"
#include "game/core/session/EncounterRoster.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/core/session/ThisGame.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/log/Logger.hpp"
#include "game/records/dialogue/SharedDialogs.hpp"
#include "game/records/sounds/SoundIds.hpp"
#include "game/records/state/GlobalKeys.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/ui/inventory/IPackVisits.hpp"
#include "game/world/fights/FightGround.hpp"
#include "game/world/fights/FightInView.hpp"
#include "game/world/model/rules/EncounterRules.hpp"
#include "game/world/play/IWorldRuntime.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "game/world/triggers/IHotspotService.hpp"

namespace Quillmere {

constexpr int MostEncounters = 1000;

// ---- The zone

void Encounters::LoadZone(std::shared_ptr<const ZoneTriggers> zone)
{
    _needs.Monsters->Enter(std::move(zone));
    if (!_files)
        _files = FightFiles::Load(*_needs.Resources);
}

void Encounters::LeaveZone()
{
    // Flows of the old zone hold tokens of the source replaced here; later ones get theirs from
    // the new source.
    _zone = CancelSource();
    _needs.Monsters->Enter(nullptr);
    if (PartyMovement* const movement = _needs.Party())
        movement->ChargeDeferredStep();
    // Current is emptied before Abandon, so nobody finds the fight there while it is being put
    // away.
    if (const auto fight = std::exchange(_needs.Fights->Current, nullptr))
        fight->Abandon();
    else if (_needs.Game.Arena->IsOnScreen()) // the board stays on the screen after a defeat
        Forget(_needs.Game.Arena->ShowArenaAsync(nullptr), Logger::For<Encounters>());
}

int Encounters::ResolveEncounters(int encounter)
{
    const int count = _needs.Game.Fates->Resolve(encounter);
    if (count > 0)
        _needs.Game.World().RedrawEncounterActors();
    return count;
}

// ---- Fights begin

std::optional<PlacedEncounter> Encounters::EncounterOf(const PlacedTrigger& trigger) const
{
    const auto& zone = _needs.Monsters->Zone();
    const auto entry = zone ? zone->EncounterOf(*trigger) : std::nullopt;
    // Numbers 0 to 999 pass; -1 and 1000 both mean no encounter.
    if (!entry || entry->Number < 0 || entry->Number >= MostEncounters)
        return {};
    const auto all = PlacedEncounter::On(*zone, trigger.Tile);
    return *std::ranges::find(all, trigger.Index, [](const PlacedEncounter& each) { return each.Trigger.Index; });
}

bool Encounters::EnoughGroundToFight(const PlacedTrigger& trigger)
{
    const auto encounter = _needs.Fights->FightInProgress() ? std::nullopt : EncounterOf(trigger);
    // A success holds the place until the fight uses it, or until StartCombat or MeetAsync gives
    // it back.
    return encounter && _needs.Game.Ground->TakePlaceFor(trigger, encounter->Entry, *_files);
}

bool Encounters::StartCombat(const PlacedTrigger& trigger)
{
    // Leaves before TakeBack, which would give up the ground of the fight that is running.
    if (_needs.Fights->FightInProgress())
        return false;
    const auto encounter = EncounterOf(trigger);
    // OpeningOf writes story values and rolls dice, so it is asked once, and only after the check
    // above.
    const auto opening = encounter ? OpeningOf(*encounter) : std::nullopt;
    if (!opening) {
        _needs.Game.Ground->TakeBack();
        return false;
    }
    _needs.Monsters->Snapshot();
    _needs.Monsters->Place(); // monsters that were never in sight have no place yet
    if (PartyMovement* const movement = _needs.Party())
        movement->DeferStepTime();
    // The flow goes on by itself: true means that the meeting has begun, not that the fight is
    // over.
    Forget(MeetAsync(*encounter, *opening), Logger::For<Encounters>());
    return true;
}

std::optional<FightOpening> Encounters::OpeningOf(const PlacedEncounter& encounter)
{
    constexpr int partyWasTrapped = 39; // a flag of the story
    GameSession& game = *_needs.Game.Session;
    const int number = encounter.Number();
    // A board with an exit row is a trap, which may have no monsters at all.
    const bool isTrap = BoardOf(number).ExitRow().has_value();
    const auto roster = game.Roster.RosterOf(number);
    // all_of is true for an empty roster as well, so that is refused along with one that holds
    // nothing but negative entries.
    if (!isTrap && std::ranges::all_of(roster, [](int actor) { return actor < 0; })) {
        Logger::For<Encounters>().LogWarning("Encounter {Encounter} names no actors; not opening a fight.", number);
        return {};
    }
    if (isTrap)
        game.Story.SetGlobalFlag(partyWasTrapped, true);
    if (const auto leader = game.Roster.LeaderTypeOf(number))
        game.Story.SetDialogCreatureType(*leader);
    // Board stays unset here: MeetAsync fills it after the opening dialogue, so that it counts the
    // party as it is then.
    FightOpening opening{.Encounter = number, .Address = encounter.Address};
    opening.PartyHasTheDrop = PartyHasTheDrop(number);
    opening.Seed = static_cast<std::uint64_t>(_needs.Dice(std::numeric_limits<int>::max()));
    return opening;
}

TrapPuzzle Encounters::BoardOf(int encounter) const
{
    const GameSession& game = *_needs.Game.Session;
    return {_files->Traps.ElementsFor(encounter), game.Place.CurrentZoneUnderground,
            static_cast<int>(game.Marching.ActivePartyIndices.size())};
}

/// Whether the party takes the monsters by surprise, which the player must have clicked from afar a short while ago.
bool Encounters::PartyHasTheDrop(int encounter)
{
    constexpr int dice = 100;
    GameSession& session = *_needs.Game.Session;
    const bool wasSeen = CombatEncounterOpening::WasRecentlyVisited(session.Progress.GameTimeIn2Seconds,
                                                                    session.VisitedTimes.VisitedAt(encounter));
    // Without a recent visit there is no roll and no skilled member: Resolve gets 0 and the
    // default extreme.
    const int roll = wasSeen ? _needs.Dice(dice) : 0;
    const auto loudest = wasSeen ? session.Party.PartyExtreme(ActorAttribute::Stealth) : PartyMembers::Extreme();
    const auto opening = CombatEncounterOpening::Resolve(wasSeen, roll, loudest.Value);
    // Stored whatever the outcome; the event actor and the training below come with a success
    // alone.
    session.Story.SetGlobalValue(GlobalKeys::DialogSubject, static_cast<int>(opening));
    if (!CombatEncounterOpening::PartyHasTheDrop(opening))
        return false;
    session.Marching.EventActor = loudest.Member;
    session.Party.BroadcastSkillUse(ActorAttribute::Stealth, CombatEncounterOpening::TrainingOnSurprise);
    Logger::For<Encounters>().LogDebug("Encounter {0}: the party has the drop; every enemy forfeits its opening turn.",
                                       encounter);
    return true;
}

// Takes its arguments by value, because StartCombat returns and drops its own while this flow
// still waits.
Task<> Encounters::MeetAsync(PlacedEncounter encounter, FightOpening opening)
{
    const CancelToken left = _zone.Token();
    const ThisGame game(*_needs.Game.Session);
    // Asked anew each time, since the answer can change during the dialogue: ResolveEncounters,
    // for one, marks encounters as fought.
    const auto hasPeace = [&] { return _flags.WasFought(encounter.Number()); };
    _needs.Game.Ambient->StopPlaying();
    // IsComing holds the party where it is until its step has ended
    co_await Meanwhile(_needs.Fights->IsComing, [&]() -> Task<> {
        co_await _needs.Triggers().SayAsync(encounter.Entry.OpeningDialog);
        // On the way to a fight the ground stays taken; peace alone goes on to give it back.
        if (left.IsCancelled() || game.IsOver() || !hasPeace())
            co_return;
        co_await NextUpdate(left); // gives the step time to begin its wait
        _needs.Game.Ground->TakeBack();
    });
    left.ThrowIfCancelled();
    if (game.IsOver() || _needs.Game.Session->Progress.EveryoneIsDown())
        co_return;
    if (!hasPeace()) {
        opening.Board = BoardOf(encounter.Number());
        // A fight that was lost or fled ends the flow here, so ResumeAfterFight is reached through
        // peace or victory alone.
        if (!co_await FightAsync(std::move(encounter), opening))
            co_return;
    }
    _needs.Triggers().ResumeAfterFight();
}

Task<bool> Encounters::FightAsync(PlacedEncounter encounter, FightOpening opening)
{
    const CancelToken left = _zone.Token();
    const auto game = std::make_shared<FightServices>(_needs.Game);
    game->Files = _files;
    const auto fight = std::make_shared<Fight>(game, std::move(encounter), opening);
    _needs.Fights->Current = fight;
    Fight::End end;
    // Clears Current even when PlayAsync throws. LeaveZone may have emptied it already and a later
    // fight may have taken it, hence the comparison.
    co_await Finally([&]() -> Task<> { end = co_await fight->PlayAsync(); },
                     [&] {
                         if (_needs.Fights->Current == fight)
                             _needs.Fights->Current = nullptr;
                     });
    left.ThrowIfCancelled();
    // Current no longer points to the fight, so LeaveZone can't abandon it that way; this
    // connection does so while a lost board still waits.
    const Connection abandoned = left.OnCancelled([fight] { fight->Abandon(); });
    co_await fight->LeaveLostBoardAsync();
    if (end.IsWon && end.LastWords != 0)
        co_await game->Dialogs->ShowById(end.LastWords, left);
    left.ThrowIfCancelled();
    co_return end.IsWon;
}

// ---- Clicks

void Encounters::Say(int dialog)
{
    if (dialog != 0)
        Forget(_needs.Game.Dialogs->ShowById(dialog, _zone.Token()), Logger::For<Encounters>());
}

void Encounters::HintEncounter(EncounterClick click)
{
    if (click.Encounter < 0 || _needs.Fights->FightInProgress())
        return;
    GameSession& session = *_needs.Game.Session;
    _needs.Game.Sounds->Cue(SoundIds::Thing);
    session.Story.SetDialogCreatureType(click.Creature);
    const auto here = _needs.Monsters->OnPartyTile();
    const auto found =
        std::ranges::find(here, click.Encounter, [](const PlacedEncounter& e) { return e.Entry.Number; });
    // True only if the party stands on a tile of the encounter and the trigger's conditions hold.
    const bool canBeFought = found != here.end() && _flags.ConditionsHold(found->Trigger);
    const int number = static_cast<int>(click.Encounter);
    const std::int64_t now = session.Progress.GameTimeIn2Seconds;
    // Resolve sees the previous visit, since the stamp below is set afterwards; that stamp is what
    // can give the party the drop later.
    const auto outcome =
        EncounterGroupHint::Resolve(click.IsPrimary, number, canBeFought, session.VisitedTimes.VisitedAt(number), now);
    if (outcome == EncounterGroupHint::Outcome::PickedOut)
        session.VisitedTimes.Stamp(number, static_cast<std::uint32_t>(now));
    // An encounter away from the party's tile has no record at hand; the 0 makes Say do nothing.
    if (outcome == EncounterGroupHint::Outcome::RecordDialog)
        Say(found != here.end() ? found->Entry.OpeningDialog : 0);
    else
        Say(EncounterGroupHint::DialogFor(outcome));
}

void Encounters::LootCorpse(EncounterClick click)
{
    constexpr int beaten = 95;
    // A click exactly at the reach counts; beyond it nothing happens, not even a sound.
    if (click.Encounter < 0 || click.RosterSlot < 0 || _needs.Fights->FightInProgress() ||
        click.Distance > EncounterCorpseLoot::Reach(_needs.Game.Session->Place.CurrentZoneUnderground))
        return;
    GameSession& session = *_needs.Game.Session;
    _needs.Game.Sounds->Cue(SoundIds::Thing);
    session.Story.SetDialogCreatureType(click.Creature);
    // May be null. A primary click then says that nothing is there; any other click gives the
    // beaten line even if there are goods.
    const auto body = session.Containers.GoodsOfEnemy(static_cast<int>(click.Encounter), click.RosterSlot);
    if (click.IsPrimary && body)
        Forget(SearchAsync(body), Logger::For<Encounters>());
    else
        Say(click.IsPrimary ? SharedDialogs::NothingThere : beaten);
}

Task<> Encounters::SearchAsync(std::shared_ptr<RuntimeContainer> body)
{
    const CancelToken left = _zone.Token();
    const auto own = static_cast<int>(body->DialogId.value_or(0));
    co_await _needs.Game.Dialogs->ShowById(EncounterCorpseLoot::LootDialogFor(own), left);
    left.ThrowIfCancelled();
    _needs.Game.World().ExposeStash(*body);
    co_await _needs.Game.Packs->OpenContainerAsync({.Container = body, .Kind = WorldEntityType::Corpse});
}

} // namespace Quillmere
