#pragma once

#include "game/records/IResource.hpp"

#include <boost/describe/class.hpp>
#include <vector>

namespace Quillmere {

/// A mouse pointer: its picture's index in the set, the picture's size, and the point in it that clicks.
struct CursorImage {
    int Index = 0;
    int Width = 0;
    int Height = 0;
    int HotspotX = 0;
    int HotspotY = 0;

    /// The first two pointers of each set point with their corner, all others with their middle.
    static constexpr bool PointsWithItsCorner(int index) { return index < 2; }

    bool operator==(const CursorImage&) const = default;
};
BOOST_DESCRIBE_STRUCT(CursorImage, (), (Index, Width, Height, HotspotX, HotspotY))

struct CursorSet {
    static constexpr ResourceType Type = ResourceType::CURSOR;

    std::string Id;         // the file's name without its ending
    std::string SourceFile; // the name of the file with the pictures
    std::vector<CursorImage> Images;

    bool operator==(const CursorSet&) const = default;
};
BOOST_DESCRIBE_STRUCT(CursorSet, (), (Id, SourceFile, Images))

} // namespace Quillmere
