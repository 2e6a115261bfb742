#pragma once

#include "game/records/fights/BoardCell.hpp"

#include <cstdint>
#include <optional>

namespace Quillmere {

struct TileEventTrigger;

/// Directions are octants, eighths of a turn, on the board, and headings in the zone, where 65536 is a full turn.
namespace ArenaFacing {

/// Octants count clockwise; 0 faces lower rows, 2 higher columns. Any slanted step counts as diagonal. None for {0, 0}.
std::optional<int> OctantToward(BoardStep way);

int HeadingTo(std::int64_t dx, std::int64_t dy);
/// Rounds to the nearest quarter of a turn.
constexpr int SnapToQuadrant(int heading)
{
    return (heading + 0x2000) & 0xC000;
}
/// The heading from the party to the middle of a trigger's area in the same tile, rounded to a quarter of a turn.
int FacingFor(const TileEventTrigger& trigger, std::int64_t partyX, std::int64_t partyY);

} // namespace ArenaFacing

} // namespace Quillmere
