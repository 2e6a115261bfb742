/*
 * Finds the triggers under the party or under a clicked cell, has TriggerPass sort and run them,
 * and tells the caller whether the step or click may go on. LoadZone must come first: it gives the
 * same triggers and speech to the pass, and until then lookups find nothing. Each request first
 * goes through ComeTo, which forgets the tried triggers when the tile has changed. Then Wake picks
 * those that count, and Run lets them act. LetGo drops triggers and speech together, which also
 * cancels dialogues that are still waiting.
 */
#include "game/world/triggers/HotspotService.hpp"

#include "engine/base/Numbers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/world/fights/IEncounters.hpp"
#include "game/world/triggers/TriggerSpeech.hpp"

namespace Quillmere {

static GridPlace TileAt(int x, int y)
{
    return {FloorDiv(x, WorldPlacement::TileSize), FloorDiv(y, WorldPlacement::TileSize)};
}

static GridPlace CellAt(int x, int y)
{
    return {WorldPlacement::SubCellOf(x), WorldPlacement::SubCellOf(y)};
}

/// Whether dice decide about the trigger's conditions.
static bool IsThereByChance(const TileEventTrigger& trigger)
{
    // The cast gives null for a missing condition too, so a trigger without conditions doesn't
    // count as one of chance.
    const auto isRandom = [](const ConditionPtr& condition) {
        return dynamic_cast<const RandomCondition*>(condition.get()) != nullptr;
    };
    return isRandom(trigger.Requires) || isRandom(trigger.Forbids);
}

/// Whether a step has to do with a trigger under it. `isInside`: it also began there.
static bool Concerns(const StepTaken& step, bool isInside, const TileEventTrigger& trigger)
{
    // Otherwise a glide of four small steps would throw the dice four times where one whole step
    // throws them once.
    if (IsThereByChance(trigger) && !step.IsWhole)
        return false;
    using enum TileEventType;
    switch (trigger.Type) {
    case Bloc:
        // Only coming in from outside is blocked. If steps within the area counted too, a party
        // that already stands there would have each of them taken back.
        return !isInside;
    case Bkgr:
    case Town:
    case Zone:
        return !isInside || step.IsWhole;
    default:
        return true;
    }
}

static std::string Describe(const TriggerPass::Result& result)
{
    std::vector<std::string> kinds;
    for (const TileEventType kind : result.UnhandledKinds)
        kinds.push_back(ToText(kind));
    std::string text = fmt::format("{} fired, {} did not act", result.Fired, result.Unhandled);
    if (!kinds.empty())
        text += fmt::format(" ({})", fmt::join(kinds, ", "));
    if (result.Refused)
        text += fmt::format(", {} put off", result.Refused);
    if (result.Halted)
        text += ", pass halted";
    if (result.SlippedPast)
        text += fmt::format(" ({} slipped past on Stealth: no fight, re-rolled next cell)", result.SlippedPast);
    return text;
}

// The pass is built from the member _needs, since the parameter has been moved from by then. This
// relies on _needs being declared before _flags and _pass.
HotspotService::HotspotService(Needs needs)
    : _needs(std::move(needs)), _pass({_needs.Session, _needs.Encounters, _needs.Ways, _needs.Dice})
{
}

void HotspotService::LoadZone(int zone, const std::vector<std::string>& tiles)
{
    LeaveZone();
    const GameSession& game = *_needs.Session;
    _speech = std::make_shared<TriggerSpeech>(_needs.Dialogs);
    // If the zone is the same as the one entered, the tried and scouted flags and the states of
    // the actors outlast the load.
    if (game.Place.CurrentZone != game.Place.EnteredZone) {
        _flags.ForgetTile();
        if (const int wiped = _needs.Session->EncounterActorStates.InitAllRefPairs(); wiped > 0) {
            _needs.Encounters->InvalidatePlacement();
            _logger.LogDebug("Zone {Zone}: wiped {Count} encounter-object entries on the zone change.", zone, wiped);
        }
    }
    // Setting the tile here keeps the first ComeTo from taking it for a new one and forgetting the
    // flags that were just kept.
    _tile = TileAt(game.Place.PositionX, game.Place.PositionY);
    const int chapter = game.Progress.Chapter;
    _triggers = ZoneTriggers::Load(*_needs.Resources, zone, tiles, chapter);
    _pass.Enter(_triggers, _speech);
    _needs.Encounters->LoadZone(_triggers);
    _logger.LogInformation("Hotspots: zone {Zone} chapter {Chapter}, {Chunks} chunk(s) carry triggers.", zone, chapter,
                           _triggers->Tiles().size());
}

void HotspotService::LeaveZone()
{
    LetGo();
    _needs.Encounters->LeaveZone();
}

void HotspotService::LetGo()
{
    _triggers = nullptr;
    _pass.Enter(nullptr, nullptr);
    // The member is emptied before Leave, so whatever runs on the cancel already gets a fired
    // token from Left. A second call finds null here, so LeaveZone may follow LetGo.
    if (const auto speech = std::exchange(_speech, nullptr))
        speech->Leave();
}

CancelToken HotspotService::Left() const
{
    return _speech ? _speech->Left() : CancelSource().Token(); // has fired already
}

Task<> HotspotService::SayAsync(int dialog)
{
    // Without a zone _speech is null, but then Left has fired already, and this throws before the
    // next line can use it.
    Left().ThrowIfCancelled();
    co_await _speech->SayAsync(dialog);
}

std::shared_ptr<const TileTriggers> HotspotService::ComeTo(int x, int y)
{
    const GridPlace tile = TileAt(x, y);
    if (_tile != tile) {
        _tile = tile;
        _flags.ForgetTile();
    }
    return _triggers ? _triggers->On(tile) : nullptr;
}

std::shared_ptr<const TileTriggers> HotspotService::WhereThePartyStands()
{
    return ComeTo(_needs.Session->Place.PositionX, _needs.Session->Place.PositionY);
}

bool HotspotService::ActivateAtPartyPosition(int x, int y, std::optional<StepTaken> step)
{
    const auto tile = ComeTo(x, y);
    if (!tile || !PartyDownStates::HotspotsStillFire(_needs.Session->Progress.Down()))
        return true;
    const GridPlace cell = CellAt(x, y);
    std::optional<GridPlace> from;
    // Cells are numbered within their tile, so a start on another tile can't be compared. It
    // leaves `from` empty, and the party then counts as coming from outside for each trigger.
    if (step && TileAt(step->FromX, step->FromY) == _tile)
        from = CellAt(step->FromX, step->FromY);
    const auto awake = _pass.Wake(
        tile, cell,
        [&](const TileEventTrigger& trigger) {
            return !step || Concerns(*step, from && trigger.Covers(from->X, from->Y), trigger);
        },
        from);
    if (!awake.Waiting.empty()) {
        using enum TriggerPass::Cause;
        const auto result = _pass.Run(awake.Waiting, step && !step->IsWhole ? SmallStep : Step);
        const std::string told = fmt::format("Hotspots at chunk ({}, {}) sub ({},{}): {}.", tile->X, tile->Y, cell.X,
                                             cell.Y, Describe(result));
        if (std::exchange(_told, told) != told || result.Fired > 0) // a glide makes many steps on a cell
            _logger.LogInformation("{Result}", told);
    }
    return awake.StepStands;
}

template <TileEventType Kind>
static bool Is(const TileEventTrigger& trigger)
{
    return trigger.Type == Kind;
}

TrapDispatch HotspotService::FireTrapEncounterAt(int cellX, int cellY)
{
    const auto tile = WhereThePartyStands();
    if (!tile)
        return TrapDispatch::NoTrap;
    const auto awake = _pass.Wake(tile, {cellX, cellY}, Is<TileEventType::Trap>);
    if (awake.Matched == 0)
        return TrapDispatch::NoTrap;
    // Monsters noticed just now have been announced by Wake, so the click is held though no fight
    // began. The next click finds the trap tried and runs it as a fight. A beaten trap matches but
    // neither waits nor counts as an ambush, and gives Proceed.
    const bool isSeenFirst = awake.MeetsAmbush && awake.Waiting.empty();
    const bool isHeld = isSeenFirst || _pass.Run(awake.Waiting, TriggerPass::Cause::Click).Fired > 0;
    return isHeld ? TrapDispatch::Blocks : TrapDispatch::Proceed; // where nobody has room to fight, nobody minds
}

bool HotspotService::FireZoneCrossingAt(int cellX, int cellY)
{
    const auto tile = WhereThePartyStands();
    if (!tile)
        return false;
    const auto awake = _pass.Wake(tile, {cellX, cellY}, Is<TileEventType::Zone>);
    // A crossing that is closed at the moment matches without waiting. It still gives true, so
    // that the player isn't told that nothing is there.
    return awake.Waiting.empty() ? awake.Matched > 0 : _pass.Run(awake.Waiting).Fired > 0;
}

void HotspotService::ResumeAfterFight()
{
    // The pass checks each trigger again, since the fight may have changed its conditions. If
    // another fight begins here, Run keeps the rest for the next call.
    const auto result = _pass.Run(_pass.TakeWaiting());
    _logger.LogInformation("After the fight: {Fired} more hotspot(s) fired{Halted}.", result.Fired,
                           result.Halted ? ", pass halted" : "");
}

} // namespace Quillmere
