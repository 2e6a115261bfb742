#pragma once

#include "game/combat/rules/Combatant.hpp"
#include "game/combat/rules/board/TrapPuzzle.hpp"

#include <string_view>

namespace Quillmere {

/// Reads a sketch as BoardText writes it. Rows that are left out at the far end are open, and beams needn't be drawn.
TrapPuzzle Board(std::string_view sketch);

/// A sketch that stands indented in a test, without the indentation.
std::string Sketch(std::string_view indented);

} // namespace Quillmere
