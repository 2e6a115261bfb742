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

    // Triggers, which tell it of zones, too
    virtual Task<> LoadZoneAsync(std::shared_ptr<const ZoneTriggers>) { return {}; }
    virtual void LeaveZone() {}
    /// The party may have been turned or moved for it.
    virtual bool EnoughGroundToFight(const PlacedTrigger&) { return false; }
    virtual bool StartCombat(const PlacedTrigger&) { return false; }
    // The zone; true: draw them anew
    virtual PlacedActors PlaceEncounterActors() { return {}; }
    virtual void InvalidatePlacement() {}
    virtual bool ResyncEncounterChunk() { return false; }
    virtual bool OnStepSizeChanged(int, int) { return false; } // of steps and turns
    // Clicks, camps, dialogues
    virtual void HintEncounter(EncounterClick) {}
    virtual void LootCorpse(EncounterClick) {}
    virtual bool CampIsWatched() const { return false; }
    virtual void RearmEncounter(int) {}
    virtual int ResolveEncounters(int) { return 0; } // 0 for all; tells how many there were
};

} // namespace Quillmere
