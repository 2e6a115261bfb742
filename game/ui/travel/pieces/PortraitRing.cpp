/*
 * Turns stamina and health into shares of one ring, which together never exceed the whole.
 */
#include "game/ui/travel/pieces/PortraitRing.hpp"

#include <algorithm>

namespace Quillmere {

PortraitRing::Shares PortraitRing::Fractions(int stamina, int health, int poolMax)
{
    if (poolMax < 1)
        return {};
    const double staminaShare = std::clamp(static_cast<double>(stamina) / poolMax, 0.0, 1.0);
    // Health gets only what stamina leaves: 50 and 80 of 100 give 0.5 and 0.5.
    return {staminaShare, std::clamp(static_cast<double>(health) / poolMax, 0.0, 1.0 - staminaShare)};
}

} // namespace Quillmere
