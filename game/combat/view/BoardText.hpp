#pragma once

#include "game/combat/rules/board/TrapPuzzle.hpp"

/// A board as text, a letter a cell, for the terminal and for tests. The party's side is at the bottom.
namespace Quillmere::BoardText {

/// ? for a terrain without a name.
char LetterOf(CombatTerrain terrain);
/// R and G are crystals, D is a diamond and d a clear one; @ is anything else that stands there.
std::string Write(const TrapPuzzle& board, std::span<const BoardCell> way = {});

} // namespace Quillmere::BoardText
