#pragma once

#include "sample/art/Clay.hpp"

namespace Quillmere::Sample {

/// A thing on a stone, seen from the front.
struct Sign {
    Clay thing;
    float scale = 7;
};

/// What the stone with that number in its set shows.
Sign SignOf(int number);

/// An arrow that points to an angle; 0 is to the right.
Clay Arrow(Glaze, float degrees);

} // namespace Quillmere::Sample
