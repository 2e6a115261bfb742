/*
 * Turns a sketch of letters into a trap's board, so that tests can write boards as small pictures.
 * The sketch is first stripped of its indentation and then read letter by letter into elements and
 * occupied cells.
 */
#include "tests/support/Boards.hpp"

#include "game/combat/view/BoardText.hpp"

#include <sstream>
#include <stdexcept>

namespace Quillmere {

namespace {

TrapElement ElementOf(char letter)
{
    using namespace TrapElementIds;
    // The two lists go together by position: G is the second letter and gives the second element.
    constexpr std::string_view letters = "RGDd";
    constexpr int elements[] = {RedCrystal, GreenCrystal, DiamondSolid, DiamondPassthrough};
    if (const std::size_t at = letters.find(letter); at != letters.npos)
        return {.Type = elements[at]};
    for (int terrain = 0; terrain <= static_cast<int>(CombatTerrain::PartySlot2); terrain++) {
        // Terrains are stored as negative types, so the loop's number is turned round; if two
        // share a letter, the first one wins.
        if (BoardText::LetterOf(static_cast<CombatTerrain>(terrain)) == letter)
            return {.Type = -terrain};
    }
    throw std::invalid_argument(std::string("no sketch has a ") + letter);
}

} // namespace

std::string Sketch(std::string_view indented)
{
    std::istringstream lines{std::string(indented)};
    std::string sketch;
    // Reading by words drops indentation and empty lines, so a row can't have spaces within it.
    for (std::string row; lines >> row;)
        sketch += row + '\n';
    return sketch;
}

TrapPuzzle Board(std::string_view sketch)
{
    const std::string rows = Sketch(sketch);
    std::vector<TrapElement> elements;
    std::vector<BoardCell> occupied;
    // The top line of a sketch is the highest row: of three lines the first is row 2 and the last
    // row 0.
    BoardCell cell{0, static_cast<int>(std::ranges::count(rows, '\n')) - 1};
    for (const char letter : rows) {
        if (letter == '\n') {
            cell = {0, cell.Row - 1};
            continue;
        }
        // An occupied cell gets no element, but it still takes up its column.
        if (letter == '@') {
            occupied.push_back(cell);
        } else {
            elements.push_back(ElementOf(letter));
            elements.back().GridX = cell.Column;
            elements.back().GridY = cell.Row;
        }
        cell.Column++;
    }
    TrapPuzzle board(elements, false);
    for (const BoardCell taken : occupied)
        board.Grid.SetOccupied(taken, true);
    return board;
}

} // namespace Quillmere
