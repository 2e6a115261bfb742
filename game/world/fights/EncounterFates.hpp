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

    /// The monsters die where they stand, and the party never meets the encounter again.
    void Defeat(const PlacedEncounter& encounter);
    /// Does what else a victory brings, once the fight has stored how it ended. Gives a dialogue to be shown
    /// afterwards, or 0.
    int Complete(int encounter);
    /// Lets an encounter come back, with all its health.
    void Rearm(int encounter);
    /// Takes an encounter of the zone as beaten, or all of them for 0. Gives their number.
    int Resolve(int filter);

private:
    void Kill(const PlacedEncounter& encounter);

    const std::shared_ptr<GameSession> _session;
    const std::shared_ptr<ZoneMonsters> _monsters;
    const TriggerFlags _flags{_session};
};

} // namespace Quillmere
