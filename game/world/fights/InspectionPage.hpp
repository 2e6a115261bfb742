#pragma once

#include "game/world/fights/Fight.hpp"

namespace Quillmere {

/// Tells the player what a member has learnt from a close look at an enemy.
namespace InspectionPage {

Task<> ShowAsync(Fight& fight, CombatantPtr inspector, CombatantPtr target);

} // namespace InspectionPage

} // namespace Quillmere
