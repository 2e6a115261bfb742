#pragma once

#include "engine/base/Random.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/world/fights/IEncounters.hpp"
#include "game/world/fights/PlacedEncounter.hpp"

namespace Quillmere {

class Scene;

/// The monsters of the party's tile, and the bodies of those who fell there.
class ZoneMonsters {
public:
    ZoneMonsters(std::shared_ptr<GameSession> session, std::shared_ptr<Scene> scene, Dice dice);

    void Enter(std::shared_ptr<const ZoneTriggers> zone); // null: there is none
    const std::shared_ptr<const ZoneTriggers>& Zone() const { return _zone; }

    /// Puts the monsters into their places.
    PlacedActors Place();
    void Invalidate() { _placed = nullptr; }
    /// True when the party has come to another tile.
    bool FollowParty();
    /// Lets the monsters begin their rounds anew when steps have grown. True: they have to be drawn again.
    bool OnStepSizeChanged(int stepDistance, int turn);
    /// Keeps how far the monsters have walked.
    void Snapshot() const;
    bool CanSeeCamp();

    std::vector<PlacedEncounter> OnPartyTile() const;
    GridPlace PartyTile() const;

private:
    void Place(const PlacedEncounter& encounter, std::vector<EncounterActorPlacement::Placed>& actors) const;

    const std::shared_ptr<GameSession> _session;
    const std::shared_ptr<Scene> _scene;
    const Dice _dice;
    std::shared_ptr<const ZoneTriggers> _zone;
    std::optional<GridPlace> _tile; // where monsters walk
    PlacedActors _placed;           // null: to be made
    GridPlace _placedTile;
    Connection _saving;
};

} // namespace Quillmere
