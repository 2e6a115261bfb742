#pragma once

#include "game/records/fights/BoardCell.hpp"

#include <optional>

namespace Quillmere {

/// Which way somebody looks: on the board in eighths of a turn, in the zone by headings, of which 65536 are a turn.
namespace ArenaFacing {

/// Clockwise; 0 looks to lower rows, 2 to higher columns. Ways that aren't straight count as diagonal ones. None for no
/// way at all.
std::optional<int> OctantToward(BoardStep way);

} // namespace ArenaFacing

} // namespace Quillmere
