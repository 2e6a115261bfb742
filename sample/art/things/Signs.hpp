#pragma once

#include "sample/art/Clay.hpp"

namespace Quillmere::Sample {

/// What is shown on a stone of the menus, seen from the front.
struct Sign {
    Clay thing;
    float scale = 7;
};

/// The sign of the stone with this number in its set.
Sign SignOf(int number);

/// An arrow that points to an angle in degrees; 0 is to the right.
Clay Arrow(Glaze, float degrees);

} // namespace Quillmere::Sample
