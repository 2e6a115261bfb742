/*
 * Turns board steps into octants and zone distances into headings. FacingFor finds the middle of
 * the trigger's area in the party's tile, takes the heading there with HeadingTo, and snaps it to
 * a quarter turn.
 */
#include "game/combat/rules/board/ArenaFacing.hpp"

#include "engine/base/Numbers.hpp"
#include "game/records/world/TileEventTile.hpp"
#include "game/records/world/WorldPlacement.hpp"

#include <numbers>

namespace Quillmere {

std::optional<int> ArenaFacing::OctantToward(BoardStep way)
{
    // Indexed by row, then column, each shifted by 1: the step {1, 1} reads octants[2][2], which
    // is 3.
    static constexpr int octants[3][3] = {{7, 0, 1}, {6, -1, 2}, {5, 4, 3}};
    const BoardStep step = way.Unit();
    return step == BoardStep{} ? std::nullopt : std::optional(octants[step.Rows + 1][step.Columns + 1]);
}

int ArenaFacing::HeadingTo(std::int64_t dx, std::int64_t dy)
{
    if (dx == 0 && dy == 0)
        return 0;
    // Heading 0 points to growing Y, and turning goes towards falling X: (-1, 0) gives 16384,
    // while (1, 0) gives -16384, which the mask wraps to 49152.
    const double turn = std::atan2(static_cast<double>(-dx), static_cast<double>(dy)) / (2 * std::numbers::pi);
    return RoundEven(turn * 65536) & 0xFFFF;
}

int ArenaFacing::FacingFor(const TileEventTrigger& trigger, std::int64_t partyX, std::int64_t partyY)
{
    // The middle of the box, whose last cells belong to it
    const auto middle = [](std::int64_t party, int start, int end) {
        return WorldPlacement::CornerOf(WorldPlacement::TileOf(party), 0) +
               (start + end + 1) * WorldPlacement::SubCellCentre;
    };
    return SnapToQuadrant(HeadingTo(middle(partyX, trigger.StartX, trigger.EndX) - partyX,
                                    middle(partyY, trigger.StartY, trigger.EndY) - partyY));
}

} // namespace Quillmere
