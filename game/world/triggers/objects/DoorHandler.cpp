/*
 * Answers clicks on doors by reading their state from a story flag, asking DoorMechanics what
 * should happen and then carrying it out. The flag is the only record of open or shut that is kept
 * here, and SetOpenAsync changes it together with sound and picture. A locked door goes through
 * the lock view first.
 */
#include "game/world/triggers/objects/DoorHandler.hpp"

#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/records/FixedObjectAccess.hpp"
#include "game/rules/party/KeyLocks.hpp"
#include "game/ui/inventory/IPackVisits.hpp"
#include "game/world/model/rules/DoorMechanics.hpp"
#include "game/world/model/scene/DoorVisuals.hpp"
#include "game/world/play/WorldRuntime.hpp"

namespace Quillmere {

Task<> DoorHandler::AnswerAsync(ClickedObject door, bool isPrimary)
{
    using enum DoorMechanics::DoorAction;
    PlayClick();
    const auto number = FixedObjectAccess::DoorVariant(door.Record);
    if (!number)
        co_return;
    // Each door number has its own flag: door 5 uses OpenFlagBase + 5. A flag that was never set
    // reads as 0, so the door counts as shut.
    const int flag = DoorMechanics::OpenFlagBase + *number;
    const bool isOpen = Flag(flag) == 1;
    if (!isPrimary) {
        co_await Say(DoorMechanics::DescriptionDialogFor(isOpen));
        co_return;
    }
    const GameSession& game = *_session;
    // The last two arguments are the way from the party to the door: a door at X 1200 and a party
    // at X 1000 give 200.
    const auto decision = DoorMechanics::Decide(DoorMechanics::SeedState(*number, isOpen), door.LockValue(), isOpen,
                                                door.X - game.Place.PositionX, door.Y - game.Place.PositionY);
    switch (decision.Action) {
    case Ignored:
        break;
    case Open:
    case Close:
        co_await SetOpenAsync(door.Thing, flag, decision.Action == Open);
        break;
    case TooCloseToClose:
        co_await Say(DoorMechanics::TooCloseDialog);
        break;
    case Locked:
        if (co_await _packs->OpenLockAsync(
                {.Difficulty = decision.LockValue, .Context = LockPicking::LockContext::Door}))
            co_await SetOpenAsync(door.Thing, flag, true);
        break;
    }
}

Task<> DoorHandler::SetOpenAsync(Handle<WorldEntity> door, int flag, bool opens)
{
    // The flag changes before the swing is awaited, so the story has the new state even if the
    // swing is cut short.
    _session->Story.SetGlobalFlag(flag, opens);
    _sounds->Cue(DoorMechanics::SwingSound);
    // Without a scene there is nothing to swing, but flag and sounds still apply.
    if (const auto zone = _world().Scene()) {
        co_await DoorVisuals::SwingAsync(door, opens);
        // The door can vanish during the swing, so its handle is tested again before it is used.
        if (door)
            DoorVisuals::Swap(*zone, *door, opens);
    }
    if (!opens)
        _sounds->Cue(DoorMechanics::LatchSound);
}

} // namespace Quillmere
