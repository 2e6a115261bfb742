#pragma once

#include "sample/art/Lights.hpp"

namespace Quillmere::Sample {

/// Skillet Hill over the lake, with its tower, its woods and the path down to the landing.
struct LampHill {
    float x = 0; // its middle
    int shore = 0;
    float size = 1; // at 1 the lamp is 87 pixels above the shore
    bool burns = false;
};
void Draw(Picture&, const LampHill&);
/// Also lights the air above the shore, within an area.
void DrawByNight(Picture&, Area, const LampHill&);

} // namespace Quillmere::Sample
