#pragma once

#include "game/combat/creatures/CreatureSprites.hpp"
#include "game/combat/rules/shots/ThrownRockFlight.hpp"

namespace Quillmere {

class IMenuSoundService;

/// What is shot, thrown or cast over a board. A shadow slides along the ground below it.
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
        std::vector<ThrownRockFlight::Step> Arc; // empty: it flies straight
    };
    /// Ends when it has come down. What has no picture has come down at once.
    Task<> FlyAsync(Flight flight);

    /// For so far, where nobody waits to be hit.
    static double SecondsFor(Vec3 way);

private:
    const std::shared_ptr<CreatureSprites> _sprites;
    const std::shared_ptr<IMenuSoundService> _sounds;
};

} // namespace Quillmere
