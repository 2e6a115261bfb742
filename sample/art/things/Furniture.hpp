#pragma once

#include "sample/art/Clay.hpp"

/// What stands in rooms, and in front of them. Models stand on the origin.
namespace Quillmere::Sample::Furniture {

/// A chest of planks, its lid round, with iron bands and a lock.
Clay Chest();
Clay Barrel();
/// Boards under a thick top, which reach this far to both sides.
Clay Counter(float width);
Clay Armchair();
/// What the inn is named after, full of soup.
Clay CopperPot();
/// With a tiled roof, and a bucket on its rope.
Clay Well();

} // namespace Quillmere::Sample::Furniture
