/*
 * Turns a click on the stage into an action in the world. During a fight clicks go to the board;
 * otherwise the picker looks for a world entity first, then for an encounter's creature, then for
 * a corpse. An entity in range is handed to the handler whose behavior matches its profile, and
 * that answer runs on as a task of its own while the party is held. Dialogues are anchored to the
 * thing's place on screen until the answer ends.
 */
#include "game/world/triggers/objects/WorldInteractionController.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/graphics/MeshRenderer.hpp"
#include "engine/scene/SceneObject.hpp"
#include "engine/tasks/Finally.hpp"
#include "game/assets/Canonical.hpp"
#include "game/combat/board/ArenaCorpse.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/records/world/InteractionProfile.hpp"
#include "game/ui/framework/CanonicalStage.hpp"
#include "game/world/fights/BoardPicker.hpp"
#include "game/world/fights/EncounterGroupMember.hpp"
#include "game/world/fights/IEncounters.hpp"
#include "game/world/fights/IFightInView.hpp"
#include "game/world/play/IWorldRuntime.hpp"

namespace Quillmere {

constexpr float WorldUnits = 100; // so many make a scene unit

/// The distance along the ground, in world units.
static float DistanceTo(const Component& thing, const WorldCamera& camera)
{
    // Height is left out: 3 scene units in x and 4 in z make 5, so 500 world units, however far
    // above or below the thing lies.
    const Vec3 way = thing.Object().World().place - camera.Object().World().place;
    return std::hypot(way.x, way.z) * WorldUnits;
}

// A click does nothing without a camera, a usable pointer or a stage on screen. The methods called
// from here rely on these checks and use camera and stage rectangle without testing them again.
void WorldInteractionController::Click(const Ui::Element& stage, bool isPrimary)
{
    if (_needs.Fight->FightInProgress()) // then only the board can be clicked
        return ClickBoard(stage, isPrimary);
    const PointerState pointer = _needs.Pointer->Now();
    const WorldCamera* const camera = _needs.World->Camera();
    const auto onScreen = CanonicalStage::ScreenRect(stage);
    if (!camera || !pointer.CanPoint || !onScreen)
        return;
    const WorldPicker picker(*camera, *_needs.Viewport, *onScreen);
    const Vec2 place = pointer.Aim();
    if (WorldEntity* const thing = picker.Pick<WorldEntity>(place))
        ClickThing(*thing, stage, isPrimary);
    else
        ClickEncounter(picker, place, isPrimary);
}

std::optional<Vec3> WorldInteractionController::GroundUnderPointer(const Ui::Element& stage) const
{
    const PointerState pointer = _needs.Pointer->Now();
    const WorldCamera* const camera = _needs.World->Camera();
    const auto onScreen = CanonicalStage::ScreenRect(stage);
    if (!camera || !pointer.CanPoint || !onScreen)
        return {};
    const WorldPicker picker(*camera, *_needs.Viewport, *onScreen);
    return BoardPicker(*camera, picker, *_needs.Fight).PlaceUnder(pointer.Aim());
}

void WorldInteractionController::ClickBoard(const Ui::Element& stage, bool isPrimary)
{
    const auto ground = GroundUnderPointer(stage);
    if (!ground)
        return;
    // A fighter at the point takes the click before the ground does. Which button was pressed
    // matters only for fighters.
    if (const auto fighter = _needs.Fight->CombatantAtPoint(*ground))
        _needs.Fight->ClickCombatant(*fighter, isPrimary);
    else
        _needs.Fight->ClickGround(*ground);
}

void WorldInteractionController::ClickEncounter(const WorldPicker& picker, Vec2 pointer, bool isPrimary)
{
    const WorldCamera& camera = *_needs.World->Camera();
    if (const auto* const member = picker.Pick<EncounterGroupMember>(pointer)) {
        // A range below 1 means no limit. A creature that is too far away still ends the search,
        // so a corpse behind it is not picked.
        if (member->ClickRange < 1 || DistanceTo(*member, camera) <= static_cast<float>(member->ClickRange))
            _needs.Encounters->HintEncounter(
                {.Encounter = member->EncounterNumber, .Creature = member->CreatureNumber, .IsPrimary = isPrimary});
        return;
    }
    const auto* const body = picker.Pick<ArenaCorpse>(pointer);
    if (!body)
        return;
    // Unlike DistanceTo this includes height: 3 units along the ground and 4 up give 500, not 300.
    // No limit is checked here; the distance is passed on with the click.
    const float distance = Length(body->Object().World().place - camera.Object().World().place) * WorldUnits;
    _needs.Encounters->LootCorpse({.Encounter = body->EncounterNumber,
                                   .Creature = body->CreatureNumber,
                                   .RosterSlot = body->RosterSlot,
                                   .Distance = Truncate<std::int64_t>(distance),
                                   .IsPrimary = isPrimary});
}

void WorldInteractionController::ClickThing(WorldEntity& thing, const Ui::Element& stage, bool isPrimary)
{
    const float distance = DistanceTo(thing, *_needs.World->Camera());
    // A detection range of 0 means no limit, and a thing exactly at its range still counts as near
    // enough.
    if (thing.DetectionRange > 0 && distance > static_cast<float>(thing.DetectionRange)) {
        _logger.LogInformation("WorldInteraction: '{Name}' too far — {Distance} > {Range} fine.", thing.Name(),
                               static_cast<int>(distance), thing.DetectionRange);
        return;
    }
    const auto* const row = InteractionProfileTable::Find(thing.Type());
    // A type without a profile matches no handler and ends below. That is why IsInReach can use
    // the profile without a test for null.
    const auto handler = std::ranges::find_if(
        _needs.Handlers->All, [&](const auto& each) { return row && each->Behavior() == row->Behavior; });
    if (handler == _needs.Handlers->All.end()) {
        _logger.LogInformation("WorldInteraction: picked '{Name}' ({Type}) at distance {Units}u / {Distance} fine — no "
                               "interaction handler for this type yet.",
                               thing.Name(), thing.Type(), fmt::format("{:.1f}", distance / WorldUnits),
                               fmt::format("{:.0f}", distance));
        return;
    }
    if (!IsInReach(thing))
        return;
    // The anchor must be set before the answer starts, as its first dialogue may come at once.
    _needs.Dialogs->SetWorldAnchor(CentreOf(thing, stage));
    Forget(AnswerAsync(*handler, &thing, isPrimary), _logger);
}

// A profile without a range can be used from anywhere. Otherwise the limit depends on whether the
// party is underground, and the limit itself is still in reach.
bool WorldInteractionController::IsInReach(const WorldEntity& thing) const
{
    const auto& range = InteractionProfileTable::Find(thing.Type())->Profile.Range;
    if (!range)
        return true;
    const int reach = _needs.World->Underground() ? range->Underground : range->Overground;
    return DistanceTo(thing, *_needs.World->Camera()) <= static_cast<float>(reach);
}

// Finds the box around the thing's vertices on screen, cuts it to the view and returns its middle
// in canonical stage coordinates. Nothing is returned if no part of the box lies in the view.
std::optional<Vec2> WorldInteractionController::CentreOf(const WorldEntity& thing, const Ui::Element& stage) const
{
    const Rect onScreen = *CanonicalStage::ScreenRect(stage);
    const WorldPicker picker(*_needs.World->Camera(), *_needs.Viewport, onScreen);
    const Rect view = _needs.Viewport->ToScreenRect(onScreen);
    // The box starts inside out, so the first vertices seen pull both corners to themselves. If
    // none is seen it stays inside out and fails the test below.
    Vec2 least{view.Right(), view.Bottom()}, most{view.x, view.y};
    for (const MeshVertex& vertex : thing.Object().Find<MeshRenderer>()->mesh->vertices) {
        const auto seen = picker.ScreenPointOf(thing.Object().World().Point(vertex.place));
        if (!seen)
            continue;
        least = {std::min(least.x, seen->x), std::min(least.y, seen->y)};
        most = {std::max(most.x, seen->x), std::max(most.y, seen->y)};
    }
    least = {std::max(least.x, view.x), std::max(least.y, view.y)};
    most = {std::min(most.x, view.Right()), std::min(most.y, view.Bottom())};
    if (least.x >= most.x || least.y >= most.y)
        return {};
    // Measured from the stage's left and bottom edges, so y now grows upwards. With a stage at
    // (100, 50) of 800 by 600 and a box middle of (400, 200), this gives (300, 450), which is 3/8
    // of the canonical width and 3/4 of its height.
    const Vec2 middle{(least.x + most.x) / 2 - onScreen.x, onScreen.Bottom() - (least.y + most.y) / 2};
    return Vec2{middle.x * Canonical::Width / onScreen.width, middle.y * Canonical::Height / onScreen.height};
}

// The handler is taken by value, so it stays alive for as long as the answer runs.
Task<> WorldInteractionController::AnswerAsync(std::shared_ptr<IWorldInteractionHandler> handler,
                                               Handle<WorldEntity> thing, bool isPrimary)
{
    // Kept in a local so that the hold on the party lasts until this coroutine ends, whichever way
    // the answer finishes.
    const Connection held = _needs.Session->HoldParty();
    co_await Finally([&] { return handler->HandleAsync(thing, isPrimary); },
                     [this] { _needs.Dialogs->SetWorldAnchor({}); }); // stays set after an answer without words
}

} // namespace Quillmere
