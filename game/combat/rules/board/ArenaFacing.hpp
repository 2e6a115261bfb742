#pragma once

#include "game/records/fights/BoardCell.hpp"

#include <cstdint>
#include <optional>

namespace Quillmere {

struct TileEventTrigger;

/// Directions on the board are octants, eighths of a turn. Directions in the zone are headings: 65536 is a full turn.
namespace ArenaFacing {

/// The octant of a step, as the party sees the board: 0 is towards the party, 2 to the right, 4 away from the party.
/// Any slanted step counts as diagonal. None for {0, 0}.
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
