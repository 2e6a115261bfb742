#pragma once

#include "game/world/fights/ZoneMonsters.hpp"
#include "game/world/triggers/TriggerFlags.hpp"

namespace Quillmere {

/// Records which encounters were beaten, and which come back.
class EncounterFates {
public:
    EncounterFates(std::shared_ptr<GameSession> session, std::shared_ptr<ZoneMonsters> monsters)
        : _session(std::move(session)), _monsters(std::move(monsters))
    {
    }

    /// Kills the monsters where they stand, and marks the encounter as fought.
    void Defeat(const PlacedEncounter& encounter);
    /// Call this once the results of a won fight are stored. Updates the story. Returns the dialogue to show, or 0.
    int Complete(int encounter);
    /// Heals the monsters, and lets the party meet them again. Those whom it has beaten stay beaten until it has left
    /// their tile.
    void Rearm(int encounter);
    /// Marks the zone's encounter `number` as won without a fight. 0 marks all. Returns how many there were.
    int Resolve(int number);

private:
    void Kill(const PlacedEncounter& encounter);
    std::vector<PlacedEncounter> InZone() const;

    const std::shared_ptr<GameSession> _session;
    const std::shared_ptr<ZoneMonsters> _monsters;
    const TriggerFlags _flags{_session};
};

} // namespace Quillmere
