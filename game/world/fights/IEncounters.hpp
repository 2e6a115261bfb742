#pragma once

#include "engine/tasks/Task.hpp"

#include <cstdint>
#include <memory>
#include <vector>

namespace Quillmere {

struct TileEventTrigger;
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

    // Triggers, which tell it of zones, too. The number is the trigger's place in its tile
    virtual Task<> LoadZoneAsync() { return {}; }
    virtual void LeaveZone() {}
    virtual bool EnoughGroundToFight(const TileEventTrigger&) { return false; }
    virtual bool StartCombat(const TileEventTrigger&, int) { return false; }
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
