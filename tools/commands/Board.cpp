/*
 * Reads a trap's puzzle from the game's files and prints it as text, with the way between two
 * cells if they are given.
 */
#include "engine/base/Text.hpp"
#include "game/combat/rules/board/CombatWalk.hpp"
#include "game/combat/view/BoardText.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "tools/dev/Command.hpp"

using namespace Quillmere;

// Splits at the first comma, so "14,3" becomes the cell {14, 3}; text without a comma ends as
// wrong use.
static BoardCell ParseCell(const std::string& text)
{
    const std::size_t comma = text.find(',');
    if (comma == text.npos)
        throw Tools::WrongUse();
    return {ParseInt(text.substr(0, comma)), ParseInt(text.substr(comma + 1))};
}

COMMAND(Board, "board", "FOLDER ENCOUNTER [X,Y X,Y]",
        "prints the board of a trap, and the way from one cell to another")
{
    if (arguments.size() != 2 && arguments.size() != 4)
        throw Tools::WrongUse();
    const auto files = ResourceProviderFactory::CreateResourceProvider(arguments[0]);
    const auto traps = files->GetResource<TrapData>("TRAPS.DAT");
    const TrapPuzzle board(traps->ElementsFor(ParseInt(arguments[1])), false);
    // Stays empty when there are only two arguments, and Write then gets a board without a way.
    std::vector<BoardCell> way;
    if (arguments.size() == 4) {
        constexpr int turn = 10;
        CombatWalk::Probe(board.Grid, ParseCell(arguments[2]), ParseCell(arguments[3]), turn, &way);
    }
    fmt::print("{}", BoardText::Write(board, way));
    return 0;
}
