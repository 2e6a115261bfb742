#pragma once

#include "engine/tasks/Task.hpp"

#include <cstdint>
#include <memory>
#include <vector>

namespace Quillmere {

class ZoneTriggers;
struct PlacedTrigger;
namespace EncounterActorPlacement {
struct Placed;
}

using PlacedActors = std::shared_ptr<const std::vector<EncounterActorPlacement::Placed>>; // null: nobody
struct EncounterClick {
    std::int64_t Encounter = 0;
    int Creature = 0;          // of a monster
    int RosterSlot = 0;        // of a body
    std::int64_t Distance = 0; // to a body, in old units
    bool IsPrimary = true;
};
/// The monsters of the zone, before and after their fights.
class IEncounters {
public:
    virtual ~IEncounters() = default;

    // For triggers, which also tell of zones
    virtual Task<> LoadZoneAsync(std::shared_ptr<const ZoneTriggers>) { return {}; }
    virtual void LeaveZone() {}
    /// May turn or move the party to where the fight will be.
    virtual bool EnoughGroundToFight(const PlacedTrigger&) { return false; }
    virtual bool StartCombat(const PlacedTrigger&) { return false; }
    // For the zone. True: the monsters have to be drawn anew
    virtual PlacedActors PlaceEncounterActors() { return {}; }
    virtual void InvalidatePlacement() {}
    virtual bool ResyncEncounterChunk() { return false; }
    virtual bool OnStepSizeChanged(int, int) { return false; } // of steps and turns
    // For clicks, camps and dialogues
    virtual void HintEncounter(EncounterClick) {}
    virtual void LootCorpse(EncounterClick) {}
    virtual bool CampIsWatched() const { return false; }
    virtual void RearmEncounter(int) {}
    virtual int ResolveEncounters(int) { return 0; } // 0 for all; gives their number
};

} // namespace Quillmere
