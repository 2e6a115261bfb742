#pragma once

#include <cstdint>
#include <memory>
#include <vector>

namespace Quillmere {

class ZoneTriggers;
struct PlacedTrigger;
namespace EncounterActorPlacement {
struct Placed;
}

/// Null when there are no monsters.
using PlacedActors = std::shared_ptr<const std::vector<EncounterActorPlacement::Placed>>;

struct EncounterClick {
    std::int64_t Encounter = 0;
    int Creature = 0;          // the kind of the clicked monster or body
    int RosterSlot = 0;        // the clicked body's place in its encounter
    std::int64_t Distance = 0; // from the party to the body, in world units
    bool IsPrimary = true;
};

/// The monsters of the zone, before and after their fights.
class IEncounters {
public:
    virtual ~IEncounters() = default;

    // Called by triggers
    virtual void LoadZone(std::shared_ptr<const ZoneTriggers>) {}
    virtual void LeaveZone() {}
    /// May turn or move the party to where the fight will be.
    virtual bool EnoughGroundToFight(const PlacedTrigger&) { return false; }
    virtual bool StartCombat(const PlacedTrigger&) { return false; }
    // Called by the zone. True means that the monsters must be drawn anew
    virtual PlacedActors PlaceEncounterActors() { return {}; }
    virtual void InvalidatePlacement() {}
    virtual bool ResyncEncounterChunk() { return false; }
    virtual bool OnStepSizeChanged(int, int) { return false; } // gets the new sizes of steps and turns
    // Called by clicks, camps and dialogues
    virtual void HintEncounter(EncounterClick) {}
    virtual void LootCorpse(EncounterClick) {}
    virtual bool CampIsWatched() const { return false; }
    virtual void RearmEncounter(int) {} // heals the encounter's monsters, and lets the party meet them again
    /// Counts an encounter as won without a fight; 0 stands for all in the zone. Returns how many.
    virtual int ResolveEncounters(int) { return 0; }
};

} // namespace Quillmere
