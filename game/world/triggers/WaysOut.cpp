/*
 * Puts a question to the party at a town, a building or a zone border, and carries out the answer
 * in a coroutine. Both kinds of offer hold the step that led there, ask through the zone's speech
 * queue, roll the step back, and go on only after a yes. Flags are left until after the answer,
 * and change only while the same game is running. The held step is settled at the end, also after
 * a no or an exception.
 */
#include "game/world/triggers/WaysOut.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/tasks/Finally.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/ThisGame.hpp"
#include "game/locations/ILocationScenePlayer.hpp"
#include "game/log/Logger.hpp"
#include "game/ui/travel/map/IOverheadMapScreen.hpp"
#include "game/world/play/IWorldRuntime.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "game/world/triggers/TriggerSpeech.hpp"

namespace Quillmere {

/// The step that brought the party here. When another game was loaded, it neither counts nor is taken back.
class WaysOut::Step {
public:
    // Without a party to move, nothing is held, and RollBack and Settle then do nothing.
    explicit Step(const Needs& needs) : _world(needs.World), _game(*needs.Session)
    {
        if (PartyMovement* const movement = _world().Party())
            _held = movement->HoldStep();
    }

    void RollBack() const
    {
        if (PartyMovement* const movement = Movement())
            movement->Steps().RollBack(*_held);
    }
    void Settle() const
    {
        if (PartyMovement* const movement = Movement())
            movement->Steps().Settle(*_held);
    }
    bool IsOurs() const { return !_game.IsOver(); }

private:
    /// Null when there is no step to end.
    PartyMovement* Movement() const { return _held && IsOurs() ? _world().Party() : nullptr; }

    // Asked anew at each use, since Party can be null by the time the question is answered.
    const std::function<IWorldRuntime&()> _world;
    std::shared_ptr<PartyStep> _held; // null after a click
    const ThisGame _game;
};

WaysOut::WaysOut(Needs needs) : _needs(std::move(needs)) {}

void WaysOut::OfferPlace(const PlacedTrigger& trigger, const DefBkgrEntry& place, std::shared_ptr<TriggerSpeech> speech)
{
    if (place.DialogId != 0)
        Forget(EnterPlaceAsync(trigger, place, std::move(speech)), Logger::For<WaysOut>());
}

void WaysOut::OfferZone(const PlacedTrigger& trigger, const DefZoneEntry& way, std::shared_ptr<TriggerSpeech> speech)
{
    Forget(CrossAsync(trigger, way, std::move(speech)), Logger::For<WaysOut>());
}

// The arguments are copies, because the coroutine waits for an answer and the references given to
// OfferPlace may not last that long.
Task<> WaysOut::EnterPlaceAsync(PlacedTrigger trigger, DefBkgrEntry place, std::shared_ptr<TriggerSpeech> speech)
{
    const auto step = std::make_shared<Step>(_needs);
    co_await Finally(
        [&]() -> Task<> {
            const int choice = co_await speech->ChooseAsync(static_cast<int>(place.DialogId));
            // Comes before the answer is looked at, so a no also takes the party back. If the
            // question is cancelled, this is skipped and the step is only settled.
            step->RollBack();
            // Answer 0 means to enter. Another answer, or a party that is down by now, ends the
            // visit here.
            if (choice != 0 || _needs.Session->PartyIsDown())
                co_return;
            const Connection held = _needs.Session->HoldParty();
            const DarknessPtr dark =
                co_await WalkToGateAsync(trigger, place, speech->Left()); // kept until the town has opened
            Logger::For<WaysOut>().LogInformation("Hotspots: entering GDS scene {Scene}.", place.GdsSceneNumber);
            // The callback holds copies and a share of the step, so it doesn't depend on this
            // coroutine's locals. The Finally settles the step where the callback isn't reached,
            // as after a no.
            co_await _needs.Towns->RunAsync(place.GdsSceneNumber, 1, [step, trigger, flags = _flags] {
                if (step->IsOurs())
                    flags.ApplyEffect(trigger);
                step->Settle();
            });
        },
        [step] { step->Settle(); });
}

Task<DarknessPtr> WaysOut::WalkToGateAsync(PlacedTrigger trigger, DefBkgrEntry place, CancelToken left)
{
    if (!place.DoApproachWalk)
        co_return nullptr;
    // The low byte is the cell's X and the rest is its Y: 0x0503 gives X 3 and Y 5.
    const int cellX = place.ApproachTileOffset & 0xFF, cellY = place.ApproachTileOffset >> 8;
    const auto x = static_cast<int>(WorldPlacement::CentreOf(trigger.Tile->X, cellX));
    const auto y = static_cast<int>(WorldPlacement::CentreOf(trigger.Tile->Y, cellY));
    GameSession& game = *_needs.Session;
    constexpr int heightOverTown = 113000;
    if (!_needs.Map().IsOpen())
        game.Place.MapCameraZ = heightOverTown;
    const DarknessPtr dark = co_await _needs.Map().WalkIntoTownAsync(x, y, place.ApproachHeading, left);
    // Checked before the party's place is written, so a walk that ends after the party has left
    // the zone doesn't move it.
    left.ThrowIfCancelled();
    constexpr int halfTurn = 0x8000;
    game.Place.PositionX = x;
    game.Place.PositionY = y;
    // The party ends up facing back along its approach. Wrapping keeps the angle in 16 signed
    // bits: heading 0xC000 gives 0x4000, and 0x4000 gives -0x4000.
    game.Place.Rotation = Wrap<std::int16_t>(place.ApproachHeading - halfTurn);
    if (PartyMovement* const movement = _needs.World().Party())
        movement->SyncToCamera();
    co_return dark;
}

Task<> WaysOut::CrossAsync(PlacedTrigger trigger, DefZoneEntry way, std::shared_ptr<TriggerSpeech> speech)
{
    const auto step = std::make_shared<Step>(_needs);
    co_await Finally(
        [&]() -> Task<> {
            const bool accepted = co_await speech->ConfirmAsync(static_cast<int>(way.DialogId1));
            step->RollBack();
            if (!accepted)
                co_return;
            if (way.DialogId2 != 0)
                co_await speech->SayAsync(static_cast<int>(way.DialogId2));
            IGameFlow* const flow = _needs.Flow();
            if (flow && co_await flow->TransitionTo(way.Location) == ZoneTransitionKind::Failed)
                co_return; // the player can try again
            // Another game may have been loaded during the transition, and its flags must not take
            // on the effect of this trigger.
            if (step->IsOurs()) {
                _flags.ApplyEffect(trigger);
                _flags.MarkDone(trigger);
            }
        },
        [step] { step->Settle(); });
}

} // namespace Quillmere
