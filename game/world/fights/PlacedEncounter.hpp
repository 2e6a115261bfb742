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

    /// The encounters of a tile, which may be null. Where one has several triggers, as at a bend of the road, they
    /// share its monsters. From the sixth on their address isn't known: saves have no room for them, and they aren't
    /// seen.
    static std::vector<PlacedEncounter> On(const ZoneTriggers& zone, const std::shared_ptr<const TileTriggers>& tile);
};

} // namespace Quillmere
