#pragma once

#include "game/records/world/ZoneFiles.hpp"
#include "game/records/world/ZoneTable.hpp"
#include "sample/writer/Sources.hpp"

namespace Quillmere::Sample {

/// Reads the tiles of a zone with all that stands on them. Things have blocks of their own:
///
///     thing 1/11,15:16,22 "The Copper Pot"
///       shape inn
///       faces south 12                   turned by so many degrees from there, anticlockwise; else not at all
///       sunk 1                           so many units below the ground
///
/// All else is drawn, a letter a cell, from the top row down. A blank is meadow or rock, as the zone has it:
///
///     letters 1
///       everywhere ground                in the middle of each tile
///       o scatter oak, pine              one of them, somewhere in the cell
///       B put bridge faces east          in the middle of the cell
///       =B join road end, road straight, road bend, road fork, road crossing, long road
///       ! leave                          nothing: a thing stands there
///     tile 1/11,15 "Fennel Cross"
///       | oo  =  o
///
/// Joined letters choose and turn their shape so that it meets the letters named with them. Shapes are drawn open to
/// the south; straight on to the north, too; round a bend to the east; a fork has no way north. What is drawn on a hill
/// stands on it.
std::vector<WorldTile> TilesOf(const Sources&, int zone, const ZoneTable& shapes);

} // namespace Quillmere::Sample
