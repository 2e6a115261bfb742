#pragma once

#include "engine/base/Geometry.hpp"

#include <boost/describe/class.hpp>
#include <vector>

namespace Quillmere {

class Target;

/// The area that can be drawn on. Right and Bottom are its last column and row.
struct ClipArea {
    float Left = 0;
    float Top = 0;
    float Right = 1599;
    float Bottom = 1199;

    bool IsWhole() const { return Left <= 0 && Top <= 0 && Right >= 1599 && Bottom >= 1199; }
    bool operator==(const ClipArea&) const = default;
};
BOOST_DESCRIBE_STRUCT(ClipArea, (), (Left, Top, Right, Bottom))

/// What Drawing draws on: two layers of the same size. The lower one holds indexes into the palette, whose colours can
/// change later. The upper one holds pictures of mods in their own colours, and is transparent elsewhere.
class IDrawingSurface {
public:
    virtual ~IDrawingSurface() = default;

    virtual Target& CurrentIndexedBuffer() const = 0; // red is the index / 255
    virtual Target& CurrentDirectBuffer() const = 0;
    virtual Quillmere::ClipArea ClipArea() const = 0; // in pixels of 1600 x 1200
    virtual Vec2 ScaleFromOriginal() const = 0;       // the layers' size, divided by 1600 x 1200
    virtual const std::vector<Rgba>& CurrentPalette() const = 0;
    virtual bool IsLogged() const { return true; } // false leaves drawn pictures out of the log
};

} // namespace Quillmere
