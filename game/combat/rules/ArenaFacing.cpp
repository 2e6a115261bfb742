/*
 * Turns a step on the board into one of eight facings with a small table.
 */
#include "game/combat/rules/ArenaFacing.hpp"

namespace Quillmere {

std::optional<int> ArenaFacing::OctantToward(BoardStep way)
{
    // Indexed by the unit step plus 1: one row up, (-1, 0), reads octants[0][1], which is 0.
    static constexpr int octants[3][3] = {{7, 0, 1}, {6, -1, 2}, {5, 4, 3}};
    const BoardStep step = way.Unit();
    return step == BoardStep{} ? std::nullopt : std::optional(octants[step.Rows + 1][step.Columns + 1]);
}

} // namespace Quillmere
