#pragma once

#include "game/world/model/rules/EncounterTables.hpp"
#include "game/world/triggers/ZoneTriggers.hpp"

namespace Quillmere {

/// An encounter of a tile, and the trigger that leads to it.
struct PlacedEncounter {
    PlacedTrigger Trigger;
    ZoneTriggers::Encounter Entry;
    EncounterActorPersistence::RecordAddress Address; // where its monsters' states are stored

    int Number() const { return static_cast<int>(Entry.Number); }

    /// The first five encounters of a tile: saves have no room for the monsters of more. The tile may be null.
    static std::vector<PlacedEncounter> On(const ZoneTriggers& zone, const std::shared_ptr<const TileTriggers>& tile);
};

} // namespace Quillmere
