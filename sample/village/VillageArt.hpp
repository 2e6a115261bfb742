#pragma once

#include "sample/art/Clay.hpp"

/// Pictures for a hamlet, in old pixels.
namespace Quillmere::Sample::VillageArt {

/// Ground that can be tiled.
Picture Tile(Ramp, double grain, int seed);
/// Plaster between beams, with windows and perhaps a door.
Picture Wall(int width, int height, Ramp plaster, bool door, int seed);
Picture Roof(int width, int height, Ramp tiles, int seed);

/// A model that stands on the middle of the picture's lower edge.
Picture Standing(const Clay&, int width, int height, float scale);

/// Hills all round the horizon, in four panels of 256 pixels. The pen Pens::Sky.light is open sky.
Picture Hills();

} // namespace Quillmere::Sample::VillageArt
