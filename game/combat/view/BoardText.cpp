/*
 * Draws a board as text, from the farthest row to the party's, with a line break after each row,
 * the last one included. In each cell the way hides everything else, and LetterAt then chooses
 * between trap element, occupant and terrain.
 */
#include "game/combat/view/BoardText.hpp"

#include <algorithm>

namespace Quillmere {

namespace {

char LetterAt(const TrapPuzzle& board, BoardCell cell)
{
    const TrapGridElement* element = board.ElementAt(cell);
    // 0 stands for a cell without an element. An element with an id not listed here shows the
    // letter of its terrain, not '@', even if the cell is occupied.
    switch (element ? element->ElementId : 0) {
    case TrapElementIds::RedCrystal:
        return 'R';
    case TrapElementIds::GreenCrystal:
        return 'G';
    case TrapElementIds::DiamondSolid:
        return 'D';
    case TrapElementIds::DiamondPassthrough:
        return 'd';
    default:
        return !element && board.Grid.IsOccupied(cell) ? '@' : BoardText::LetterOf(board.Grid.TerrainAt(cell));
    }
}

} // namespace

char BoardText::LetterOf(CombatTerrain terrain)
{
    // Cannons point where they fire.
    static constexpr std::string_view letters = ".~-*?DE#!:<>^vx123";
    // The terrain's number is the index into the letters. These two checks stop the build when a
    // change to the enum moves either of these terrains away from its letter.
    static_assert(letters[static_cast<int>(CombatTerrain::Wall)] == '#');
    static_assert(letters[static_cast<int>(CombatTerrain::PartySlot2)] == '3');
    const auto code = static_cast<std::size_t>(terrain);
    // The code is unsigned, so a negative terrain would be a huge number and this one test would
    // catch it as well.
    return code < letters.size() ? letters[code] : '?';
}

std::string BoardText::Write(const TrapPuzzle& board, std::span<const BoardCell> way)
{
    std::string text;
    for (int row = CombatGrid::Height - 1; row >= 0; row--) {
        for (int column = 0; column < CombatGrid::Width; column++) {
            const BoardCell cell{column, row};
            text += std::ranges::find(way, cell) != way.end() ? '+' : LetterAt(board, cell);
        }
        text += '\n';
    }
    return text;
}

} // namespace Quillmere
