#pragma once

#include "game/combat/rules/board/TrapPuzzle.hpp"

/// A board as text, one letter for each cell. The party's side is at the bottom.
namespace Quillmere::BoardText {

/// '?' for a terrain without a name.
char LetterOf(CombatTerrain terrain);
/// R and G are crystals, D is a diamond, d one that shots pass, @ a fighter or another thing, and + a cell of `way`.
std::string Write(const TrapPuzzle& board, std::span<const BoardCell> way = {});

} // namespace Quillmere::BoardText
