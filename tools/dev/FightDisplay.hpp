#pragma once

#include "game/combat/controls/hud/CombatHudModel.hpp"

namespace Quillmere::Tools {

/// Moments of a fight against seven foes, for looking at its displays: "swing" compares a thrust with a swing. Throws
/// NotFound, with all names, for one that isn't there.
CombatHudModel MomentOfFight(std::string_view name);

} // namespace Quillmere::Tools
