#pragma once

#include "game/world/fights/Fight.hpp"

namespace Quillmere {

/// What somebody finds out who looks closely at an enemy, on a page of its own.
namespace InspectionPage {

Task<> ShowAsync(Fight& fight, CombatantPtr inspector, CombatantPtr target);

} // namespace InspectionPage

} // namespace Quillmere
