/*
 * A rectangle in whole numbers, described to Boost so that generic code can list its fields.
 */
#pragma once

#include <boost/describe/class.hpp>

namespace Quillmere {

struct Area {
    int X = 0;
    int Y = 0;
    int Width = 0;
    int Height = 0;

    bool operator==(const Area&) const = default;
};
BOOST_DESCRIBE_STRUCT(Area, (), (X, Y, Width, Height))

} // namespace Quillmere
