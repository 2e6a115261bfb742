#pragma once

#include "engine/base/Random.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/world/fights/IEncounters.hpp"
#include "game/world/fights/PlacedEncounter.hpp"
#include "game/world/triggers/TriggerFlags.hpp"

namespace Quillmere {

class Scene;

/// The monsters of the party's tile, and the bodies of those who fell there or on a tile beside it.
class ZoneMonsters {
public:
    ZoneMonsters(std::shared_ptr<GameSession> session, std::shared_ptr<Scene> scene, Dice dice);

    void Enter(std::shared_ptr<const ZoneTriggers> zone); // null when the party leaves
    const std::shared_ptr<const ZoneTriggers>& Zone() const { return _zone; }

    /// The monsters of the party's tile, in their places. Kept until `Invalidate`.
    PlacedActors Place();
    void Invalidate() { _placed = nullptr; }
    /// True when the party has come to another tile since the last call.
    bool FollowParty();
    /// To be called when the player has changed the size of steps or turns. This may turn the party and move
    /// roaming monsters. True when the monsters must be redrawn.
    bool OnStepSizeChanged(int stepDistance, int turn);
    /// Stores where the monsters have walked to.
    void Snapshot() const;
    /// Whether a monster is so near that the party can't camp.
    bool CanSeeCamp();

    std::vector<PlacedEncounter> OnPartyTile() const;
    GridPlace PartyTile() const;

private:
    void Arrive() const;
    void BringStoryGoodsBack(const PlacedEncounter& encounter) const;
    void Place(const PlacedEncounter& encounter, bool onlyBodies,
               std::vector<EncounterActorPlacement::Placed>& actors) const;

    const std::shared_ptr<GameSession> _session;
    const TriggerFlags _flags{_session};
    const std::shared_ptr<Scene> _scene;
    const Dice _dice;
    std::shared_ptr<const ZoneTriggers> _zone;
    std::optional<GridPlace> _tile;
    PlacedActors _placed; // null until the next `Place`
    GridPlace _placedTile;
    Connection _saving;
};

} // namespace Quillmere
