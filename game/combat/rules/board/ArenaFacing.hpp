#pragma once

#include "game/records/fights/BoardCell.hpp"

#include <cstdint>
#include <optional>

namespace Quillmere {

struct TileEventTrigger;

/// Which way a fighter looks: on the board in eighths of a turn, in the zone by headings, of which 65536 are a turn.
namespace ArenaFacing {

/// Clockwise; 0 looks to lower rows, 2 to higher columns. A way that isn't straight counts as a diagonal one. None for
/// a way without length.
std::optional<int> OctantToward(BoardStep way);

int HeadingTo(std::int64_t dx, std::int64_t dy);
/// The nearest quarter of a turn.
constexpr int SnapToQuadrant(int heading)
{
    return (heading + 0x2000) & 0xC000;
}
/// How the party turns towards the box of an encounter in its own tile, in quarters of a turn.
int FacingFor(const TileEventTrigger& trigger, std::int64_t partyX, std::int64_t partyY);

} // namespace ArenaFacing

} // namespace Quillmere
