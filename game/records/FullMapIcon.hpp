/*
 * An icon's place is kept relative to the map, so it doesn't depend on the size in pixels.
 */
#pragma once

#include <boost/describe/class.hpp>

namespace Quillmere {

struct FullMapIcon {
    bool Visible = false;
    float XPercent = 0; // of the map's width
    float YPercent = 0;
    int IconIndex = 0;

    bool operator==(const FullMapIcon&) const = default;
};
BOOST_DESCRIBE_STRUCT(FullMapIcon, (), (Visible, XPercent, YPercent, IconIndex))

} // namespace Quillmere
