#pragma once

#include "game/world/fights/Fight.hpp"

namespace Quillmere {

/// The page that tells what a close look at an enemy has shown.
namespace InspectionPage {

Task<> ShowAsync(Fight& fight, CombatantPtr inspector, CombatantPtr target);

} // namespace InspectionPage

} // namespace Quillmere
