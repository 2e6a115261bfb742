#pragma once

#include "game/combat/creatures/CreatureSprites.hpp"
#include "game/combat/rules/shots/ThrownRockFlight.hpp"

namespace Quillmere {

class IMenuSoundService;

/// Shows what is shot, thrown or cast over a board, with a shadow that slides along the ground below.
class BoardFlights final : public Component {
public:
    BoardFlights(std::shared_ptr<CreatureSprites> sprites, std::shared_ptr<IMenuSoundService> sounds)
        : _sprites(std::move(sprites)), _sounds(std::move(sounds))
    {
    }

    struct Flight {
        int Effect = 0; // in COMBAT.TBL
        Vec3 From, To;  // on the ground
        double Seconds = 0;
        std::vector<ThrownRockFlight::Step> Arc; // empty: a straight flight
    };
    /// Ends when the thing has come down: at once when it has no picture.
    Task<> FlyAsync(Flight flight);

    /// How long a flight takes that hits nobody.
    static double SecondsFor(Vec3 way);

private:
    const std::shared_ptr<CreatureSprites> _sprites;
    const std::shared_ptr<IMenuSoundService> _sounds;
};

} // namespace Quillmere
