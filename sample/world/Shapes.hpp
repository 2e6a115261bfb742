#pragma once

#include "game/records/world/ZoneTable.hpp"
#include "sample/writer/Sources.hpp"

namespace Quillmere::Sample {

/// Reads the table of all shapes of a zone, from blocks such as
///
///     shape 1/14 "cottage"                                        its zone, its number there, its name
///       kind Building                                             a WorldEntityType
///       cover -1150 -850 1150 850                                 the ground that it covers, or that it is
///       wall -1000 -700 1000 -700 0 760 windows doorway windows   from left to right, from bottom to top
///       roof -1000 -700 1000 700 780 1550 thatch plaster          eaves, ridge, tiles, gables
///       use chimney 620 180 0 1050                                a `part` at a place, turned, lifted
///
/// Numbers are x, y and z in world units: a cell is 1600 wide, a person 420 high, and the front looks towards -y. What
/// a face shows is a picture, a ramp of colours that is shaded, or a pen.
///
///     picture oak 3000      a picture that always faces the viewer, and how high it is; it isn't seen from near by, so
///                           it covers less than half a step, and one is led around it
///     layer 6               of what lies on the ground: ground 8, paths and water 7, roads 6
///     sorted                the old game sorts its faces by their distance, as those of hills and things
///     at 0 -960 0 2250      where the next lines count from: x, y, degrees, z
///     box, beam             by two corners; by two ends and its thickness
///     log                   a round beam: two ends, and the thickness of each
///     floor, ceiling        a rectangle or points, seen from above or from below
///     ground                a floor that covers what it shows
///     way 1 -560 560 3200   a floor along a road: its edges, which stray a little, and its length to both sides
///     plate, screen         a face and a wall that are seen from both sides
///     lines                 the edges of a wall
///     sides 8               begins a round thing; or `shore 100 92 108`, its reach in percent all round
///     ragged 4              breaks its edge into small corners, up to so many percent further in or out
///     ring 900 0            its size at a height; each further one adds faces and says what they show
///     within 900            covers the ground up to this size
///     frame                 begins the next picture of an animation
///     swing 8 door-leaf -430 0 100   so many pictures of a part that turns
ZoneTable ShapesOf(const Sources&, int zone);

/// Reads a single shape, which has no pictures, from such lines.
ZoneTableEntry ShapeOf(const Sources&, const Block&);

/// Throws when there is no shape of that name; `where` names the line.
const ZoneTableEntry& ShapeNamed(const ZoneTable&, std::string_view name, std::string_view where);

} // namespace Quillmere::Sample
