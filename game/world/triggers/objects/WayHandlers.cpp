/*
 * Answers clicks on buildings, tunnels and ladders. A building may speak, fire its trigger and
 * then lead to a town scene or a container; a tunnel fires a zone crossing or speaks; a ladder
 * goes through its lock, if any, and then speaks. The rules for the outcome lie in the click
 * helpers, while the handlers keep the order of sound, words and triggers.
 */
#include "game/world/triggers/objects/WayHandlers.hpp"

#include "game/core/session/StoryValues.hpp"
#include "game/locations/ILocationScenePlayer.hpp"
#include "game/records/FixedObjectAccess.hpp"
#include "game/records/dialogue/SharedDialogs.hpp"
#include "game/records/saves/SaveGameContainerEncounterData.hpp"
#include "game/records/saves/SaveGameContainerLockData.hpp"
#include "game/records/state/GlobalKeys.hpp"
#include "game/rules/party/KeyLocks.hpp"
#include "game/ui/inventory/IPackVisits.hpp"
#include "game/world/model/rules/ObjectClicks.hpp"
#include "game/world/triggers/IHotspotService.hpp"

namespace Quillmere {

// A building without a message counts as said, so the visit goes on. A negative answer from the
// dialogue, or a session that has ended, stops it.
Task<bool> BuildingHandler::SayMessage(ClickedObject building) const
{
    co_return building.Message() == 0 || (co_await Say(building.Message()) >= 0 && !_session->HasEnded());
}

Task<> BuildingHandler::AnswerAsync(ClickedObject building, bool isPrimary)
{
    using namespace FixedObjectClick;
    // A building with a trigger answers only from its own tile; elsewhere the click is ignored
    // without a sound.
    if (building.HasTrigger() && !IsOnPartysTile(building))
        co_return;
    PlayClick();
    if (!isPrimary) {
        _session->Story.SetGlobalValue(GlobalKeys::DialogSubject,
                                       FixedObjectAccess::ExamineMessageIndex(building.Record).value_or(0));
        co_await Say(DescribeDialog);
        co_return;
    }
    const int flags = building.Flags(), day = Flag(GlobalKeys::IsDay);
    // Set before any message is spoken: 0 when the gate lets the party pass at this time of day, 1
    // when it does not.
    _session->Story.SetGlobalValue(GlobalKeys::DialogSubject, GatePasses(flags, day) ? 0 : 1);
    const SaveGameContainerEncounterData* const story = building.Story();
    // Settled before the dialogue and the trigger, so what they change in the story does not alter
    // this visit's outcome.
    const Outcome outcome =
        Resolve(building.LockValue(), building.Message() != 0, story && story->GdsNumber != 0, flags, day);

    // The flag only moves the message before or after the trigger; it is spoken once at most. If
    // it comes second and the trigger does not let the visit proceed, it is not heard.
    const bool speaksFirst = (flags & MessageFirstFlag) != 0;
    if (speaksFirst && !co_await SayMessage(building))
        co_return;
    if (building.HasTrigger()) {
        const TrapDispatch answer = _triggers->FireTrapEncounterAt(story->HotspotX, story->HotspotY);
        if (answer == TrapDispatch::NoTrap)
            co_await Say(SharedDialogs::NothingThere);
        if (answer != TrapDispatch::Proceed)
            co_return;
    }
    if (!speaksFirst && !co_await SayMessage(building))
        co_return;
    if (outcome == Outcome::NothingToDo) {
        co_await Say(SharedDialogs::NothingThere);
    } else if (outcome == Outcome::EntersTownScene) {
        co_await _places->RunAsync(story->GdsNumber, story->GdsLetter);
    } else if (outcome == Outcome::OpensInventory) {
        if (const RuntimeContainerPtr goods = GoodsOf(building))
            co_await _packs->OpenContainerAsync({.Container = goods, .Kind = building.Kind});
    }
}

Task<> TunnelHandler::AnswerAsync(ClickedObject tunnel, bool isPrimary)
{
    using enum TunnelClick::Outcome;
    const auto outcome = TunnelClick::For(isPrimary, IsOnPartysTile(tunnel), tunnel.Record != nullptr,
                                          tunnel.HasTrigger(), tunnel.Message());
    // Left before the click sound, so a tunnel out of reach stays silent.
    if (outcome == OutOfReach)
        co_return;
    PlayClick();
    // A crossing that fires ends the answer. If none does, the outcome is still DispatchHotspot,
    // which matches neither case below and so ends in NothingThere.
    if (outcome == DispatchHotspot && tunnel.Story() &&
        _triggers->FireZoneCrossingAt(tunnel.Story()->HotspotX, tunnel.Story()->HotspotY))
        co_return;
    co_await Say(outcome == PlayMessage ? tunnel.Message()
                 : outcome == Describe  ? TunnelClick::DescribeDialog
                                        : SharedDialogs::NothingThere);
}

Task<> TraversalHandler::AnswerAsync(ClickedObject ladder, bool isPrimary)
{
    PlayClick();
    const bool hasLock = ladder.Lock().has_value();
    // The lock view opens only for a primary click on a ladder with a lock. In other cases isOpen
    // is false without any wait, and DialogFor tells them apart by its other arguments.
    const bool isOpen = isPrimary && hasLock &&
                        co_await _packs->OpenLockAsync(
                            {.Difficulty = ladder.LockValue(), .Context = LockPicking::LockContext::Traversal});
    co_await Say(TraversalClick::DialogFor(isPrimary, hasLock, isOpen, ladder.Message()));
}

} // namespace Quillmere
