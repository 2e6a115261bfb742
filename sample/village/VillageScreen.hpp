#pragma once

#include "sample/village/Village.hpp"

namespace Quillmere::Sample {

/// A whole screen of 1600 by 1200 pixels with all ways of drawing: the village, a pack drawn in pens as the old
/// animations do it, a clipped panorama and a lit bench. With `enhanced` the village lies in a frame of stone.
Image DrawVillageScreen(Hour, bool enhanced);

/// The village's road when moths attack.
Image DrawVillageFight();

} // namespace Quillmere::Sample
