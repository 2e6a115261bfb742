#pragma once

#include "engine/tasks/Task.hpp"
#include "game/combat/creatures/CreatureSprites.hpp"
#include "game/combat/rules/shots/ThrownRockFlight.hpp"

namespace Quillmere {

class IMenuSoundService;

/// Shows missiles and spells that fly over a board, with their shadows.
class BoardFlights final : public Component {
public:
    BoardFlights(std::shared_ptr<CreatureSprites> sprites, std::shared_ptr<IMenuSoundService> sounds)
        : _sprites(std::move(sprites)), _sounds(std::move(sounds))
    {
    }

    struct Flight {
        int Effect = 0; // the missile's picture in COMBAT.TBL
        Vec3 From, To;  // points on the ground
        double Seconds = 0;
        std::vector<ThrownRockFlight::Step> Arc; // empty: a straight flight
    };
    /// Ends when the missile has arrived, or at once when it has no picture.
    Task<> FlyAsync(Flight flight);

    /// The time for a flight at the usual speed. `way` leads from its start to its end.
    static double SecondsFor(Vec3 way);

private:
    const std::shared_ptr<CreatureSprites> _sprites;
    const std::shared_ptr<IMenuSoundService> _sounds;
};

} // namespace Quillmere
