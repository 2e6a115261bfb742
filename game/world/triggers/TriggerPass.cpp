/*
 * Works in two stages on the triggers of one cell. Wake goes through them in the tile's order,
 * settles at once whether the step stands, and collects those that still have to act. Run then
 * lets these act one by one until one halts the pass, and keeps the rest if a fight did. Between
 * the stages an earlier trigger can change the story, so Act and its helpers check again what Wake
 * has seen. Enter must have set triggers and speech before either stage.
 */
#include "game/world/triggers/TriggerPass.hpp"

#include "game/world/fights/IEncounters.hpp"
#include "game/world/model/rules/EncounterRules.hpp"
#include "game/world/triggers/TriggerSpeech.hpp"

namespace Quillmere {

using enum TileEventType;

TriggerPass::TriggerPass(Needs needs) : _needs(std::move(needs)) {}

void TriggerPass::Enter(std::shared_ptr<const ZoneTriggers> triggers, std::shared_ptr<TriggerSpeech> speech)
{
    _triggers = std::move(triggers);
    _speech = std::move(speech);
    // Triggers left over from a fight belong to the zone before, and mustn't act in this one.
    _afterFight.clear();
}

auto TriggerPass::Wake(const std::shared_ptr<const TileTriggers>& tile, GridPlace cell,
                       const std::function<bool(const TileEventTrigger&)>& counts, std::optional<GridPlace> from)
    -> Awake
{
    Awake awake;
    for (int i = 0; i < static_cast<int>(tile->All->size()); i++) {
        const PlacedTrigger trigger{tile, i};
        if (!trigger->Covers(cell.X, cell.Y) || !counts(*trigger))
            continue;
        awake.Matched++;
        bool waits = true;
        switch (trigger->Type) {
        case Bkgr:
        case Town:
        case Zone:
            waits = _flags.IsAvailable(trigger);
            // An open place or exit takes back the step that enters it, while its offer still
            // waits for Run. A party that was already inside keeps its step, and so does one that
            // finds it closed.
            awake.StepStands &= !waits || (from && trigger->Covers(from->X, from->Y));
            break;
        case Comb:
        case Trap:
            waits = SeesFight(trigger, awake);
            break;
        case Bloc:
            // A block has its whole effect here, as the caller needs the answer for the step, so
            // nothing is left for Run.
            waits = false;
            awake.StepStands &= !Blocks(trigger);
            break;
        default:
            break;
        }
        if (waits)
            awake.Waiting.push_back(trigger);
    }
    return awake;
}

/// Whether the party finds nobody to fight there.
bool TriggerPass::IsBeaten(const PlacedTrigger& trigger) const
{
    const auto encounter = _triggers->EncounterOf(*trigger);
    return !encounter || _flags.WasFought(encounter->Number) || _flags.IsResting(trigger);
}

/// Whether a fight may begin. If the party notices the monsters in time, its step is taken back instead.
bool TriggerPass::SeesFight(const PlacedTrigger& trigger, Awake& awake)
{
    // IsBeaten is also true when there is no encounter, so the pointer below can be used without a
    // check.
    if (_flags.IsClosed(trigger) || IsBeaten(trigger))
        return false;
    const auto encounter = _triggers->EncounterOf(*trigger);
    if (!encounter->Avoidable)
        return true;
    // The first avoidable encounter sets this even if it goes on to a fight. Others in the cell
    // then stay out of this pass.
    if (std::exchange(awake.MeetsAmbush, true))
        return false; // only one ambush at a time
    if (_flags.WasTried(trigger))
        return true;
    // Marked before the roll, so the party gets one chance to notice per stay on the tile. If it
    // does, this step is taken back. The next one finds the trigger tried and passes it to Fight,
    // with the scouted flag set.
    _flags.MarkTried(trigger);
    if (!_approach.Notices(*encounter, *_speech))
        return true;
    _flags.MarkScouted(trigger);
    awake.StepStands = false;
    return false;
}

bool TriggerPass::Blocks(const PlacedTrigger& trigger)
{
    if (!_flags.IsAvailable(trigger))
        return false;
    _speech->Say(_triggers->DialogOf(*trigger));
    _flags.ApplyEffect(trigger);
    _flags.MarkDone(trigger);
    return true;
}

auto TriggerPass::Run(std::span<const PlacedTrigger> waiting, Cause cause) -> Result
{
    Result result;
    for (std::size_t i = 0; i < waiting.size() && !result.Halted; i++) {
        Act(waiting[i], cause, result);
        // If the second of four waiting triggers starts a fight, the last two are kept for later.
        // A halt at a place or an exit drops the rest.
        if (result.Halted && EncounterReset::CarriesEncounter(waiting[i]->Type))
            _afterFight.assign(waiting.begin() + static_cast<std::ptrdiff_t>(i) + 1, waiting.end());
    }
    return result;
}

static void Skip(const PlacedTrigger& trigger, TriggerPass::Result& result)
{
    result.Unhandled++;
    if (std::ranges::find(result.UnhandledKinds, trigger->Type) == result.UnhandledKinds.end())
        result.UnhandledKinds.push_back(trigger->Type);
}

void TriggerPass::Act(const PlacedTrigger& trigger, Cause cause, Result& result)
{
    switch (trigger->Type) {
    case Bkgr:
    case Town: {
        const bool isOpen = _flags.IsAvailable(trigger);
        const DefBkgrEntry* const place = _triggers->SceneOf(*trigger);
        if (!isOpen || !place || place->GdsSceneNumber == 0)
            return Skip(trigger, result);
        _needs.Ways->OfferPlace(trigger, *place, _speech);
        result.Fired++;
        result.Halted = true;
        return;
    }
    case Zone: {
        // Set before the checks, so even an exit that turns out closed ends the pass. A closed
        // place doesn't.
        result.Halted = true;
        const bool isOpen = _flags.IsAvailable(trigger);
        const DefZoneEntry* const way = _triggers->ZoneExitOf(*trigger);
        if (!isOpen || !way || way->DialogId1 == 0) // a way without a question is closed
            return Skip(trigger, result);
        _needs.Ways->OfferZone(trigger, *way, _speech);
        result.Fired++;
        return;
    }
    case Comb:
    case Trap:
        return Fight(trigger, cause == Cause::Click, result);
    case Dial:
        // A repeatable dialogue would speak again on each small step of a glide. The others are
        // marked as tried once they have spoken, so they may answer a small step.
        if (cause != Cause::SmallStep || !trigger->Repeatable)
            Speak(trigger, result);
        return;
    case Disa:
    case Enab:
        if (cause != Cause::SmallStep)
            WriteFlag(trigger, result);
        return;
    default:
        return Skip(trigger, result);
    }
}

void TriggerPass::Fight(const PlacedTrigger& trigger, bool wasClicked, Result& result)
{
    if (IsBeaten(trigger)) // also a moment ago, at another trigger of this cell
        return Skip(trigger, result);
    const auto encounter = _triggers->EncounterOf(*trigger);
    // A click means that the party wants to go there, so it neither waits for a boundary nor rolls
    // for Stealth.
    if (!wasClicked) {
        if (!_approach.IsDue(*encounter, _flags.WasScouted(trigger))) {
            result.Refused++;
            return;
        }
        if (!_flags.IsClosed(trigger) && _approach.SlipsPast(*encounter, _flags.WasScouted(trigger))) {
            _flags.ApplyEffect(trigger);
            // The encounter isn't marked as fought and the pass goes on, so the same monsters can
            // be met again on a later step.
            result.SlippedPast++;
            result.Fired++;
            return;
        }
    }
    if (!_needs.Encounters->EnoughGroundToFight(trigger)) {
        // This doesn't count as fired, so FireTrapEncounterAt lets a click on the trap proceed.
        result.Refused++;
    } else if (_needs.Encounters->StartCombat(trigger)) {
        result.Fired++;
        result.Halted = true;
    } else {
        Skip(trigger, result);
    }
}

void TriggerPass::Speak(const PlacedTrigger& trigger, Result& result)
{
    if (!_flags.IsAvailable(trigger))
        return;
    result.Fired++;
    _speech->Say(_triggers->DialogOf(*trigger));
    _flags.ApplyEffect(trigger);
    if (!trigger->Repeatable) {
        // MarkDone lasts, but works only for triggers that fire once. MarkTried keeps the others
        // quiet until the party leaves the tile.
        _flags.MarkDone(trigger);
        _flags.MarkTried(trigger);
    }
}

void TriggerPass::WriteFlag(const PlacedTrigger& trigger, Result& result)
{
    if (!_flags.IsAvailable(trigger))
        return;
    const DefDisaEntry* const chance = _triggers->ChanceOf(*trigger);
    // As in the old game, even a chance of 0 comes true once in a hundred times
    if (chance && chance->Chance >= _needs.Dice(100)) {
        if (chance->GlobalKey != 0)
            _flags.Write(chance->GlobalKey, trigger->Type == Enab ? 1 : 0);
        result.Fired++;
    }
    // This also happens when the roll fails or there is no entry to roll for, so a trigger that
    // fires once is used up by a failed roll.
    _flags.ApplyEffect(trigger);
    _flags.MarkDone(trigger);
}

} // namespace Quillmere
