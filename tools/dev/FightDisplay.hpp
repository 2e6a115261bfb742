#pragma once

#include "game/combat/controls/hud/CombatHudModel.hpp"

namespace Quillmere::Tools {

/// A moment of a fight, such as "swing", to look at the fight's display. For an unknown name it throws NotFound with
/// all names.
CombatHudModel MomentOfFight(std::string_view name);

} // namespace Quillmere::Tools
