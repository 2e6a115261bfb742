#pragma once

#include "game/combat/rules/Combatant.hpp"
#include "game/combat/rules/board/TrapPuzzle.hpp"

#include <string_view>

namespace Quillmere {

/// Reads a sketch as BoardText writes it. Rows that are left out at the far end are open, and beams needn't be drawn.
TrapPuzzle Board(std::string_view sketch);

/// Removes the indentation that a sketch has in a test.
std::string Sketch(std::string_view indented);

} // namespace Quillmere
