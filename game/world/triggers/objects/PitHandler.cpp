/*
 * Answers clicks on pits by offering a swing across on a rope. It sorts the positions by the pit's
 * axis, asks the player, lets the party's movement do the swing, and takes a rope only once the
 * party is across.
 */
#include "game/world/triggers/objects/PitHandler.hpp"

#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/rules/items/InventoryConsume.hpp"
#include "game/rules/items/InventoryQuery.hpp"
#include "game/world/model/rules/Pits.hpp"
#include "game/world/play/IWorldRuntime.hpp"
#include "game/world/play/PartyMovement.hpp"

namespace Quillmere {

using namespace PitRopeCrossing;

// Adds up the ropes in the packs of all active members, so it does not matter who carries one.
int PitHandler::Ropes() const
{
    int ropes = 0;
    for (const RuntimeContainerPtr& pack : _session->Containers.ActivePartyPacks())
        ropes += InventoryQuery::CountByKind(pack.get(), RopeObjectId);
    return ropes;
}

Task<> PitHandler::AnswerAsync(ClickedObject pit, bool isPrimary)
{
    if (!isPrimary || Ropes() < 1) {
        co_await Say(isPrimary ? NoRopeDialog : ExamineDialog);
        co_return;
    }
    const GameSession& game = *_session;
    const PitAxis axis = AxisOf(pit.Thing->RotationZ);
    // From here on, positions are split into along and across the pit. With AlongX, a party at
    // (5100, 7000) and a pit at (5000, 8000) give 5100 and 5000 along, 7000 and 8000 across.
    const bool runsAlongX = axis == PitAxis::AlongX;
    const int partyAlong = runsAlongX ? game.Place.PositionX : game.Place.PositionY,
              pitAlong = runsAlongX ? pit.X : pit.Y;
    const int partyAcross = runsAlongX ? game.Place.PositionY : game.Place.PositionX,
              pitAcross = runsAlongX ? pit.Y : pit.X;
    if (!CanOffer(Ropes(), axis, partyAlong, pitAlong) || !co_await Ask(OfferDialog))
        co_return;
    PartyMovement* const party = _world().Party();
    if (!party)
        co_return;
    const int landing = LandingPosition(partyAcross, pitAcross);
    // False means the swing did not finish, and no rope is used up then.
    if (!co_await party->SwingAcrossAsync(runsAlongX, pit.X, pit.Y, LandingPosition(landing, pitAcross), landing,
                                          Left()))
        co_return;
    InventoryConsume::TryConsumeOne(_session->Containers.ActivePartyPacks(), RopeObjectId,
                                    *_session->Containers.ObjectInfo());
    // Counted afresh after the loss: with one rope before, none is left and the party says so;
    // with two, it stays silent.
    if (Ropes() < 1)
        co_await Say(OutOfRopeDialog);
}

} // namespace Quillmere
