#pragma once

#include <boost/describe/class.hpp>

namespace Quillmere {

/// A place where the party can land: a tile of a zone, and the cell in it.
struct Location {
    int ZoneNumber = 0;
    int X = 0;
    int Y = 0;
    int XOffset = 0;
    int YOffset = 0;
    int ZRotation = 0; // 65536 is a full turn

    bool operator==(const Location&) const = default;
};
BOOST_DESCRIBE_STRUCT(Location, (), (ZoneNumber, X, Y, XOffset, YOffset, ZRotation))

} // namespace Quillmere
