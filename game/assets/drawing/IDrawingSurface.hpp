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

    bool operator==(const ClipArea&) const = default;
};
BOOST_DESCRIBE_STRUCT(ClipArea, (), (Left, Top, Right, Bottom))

/// What Drawing draws on: two layers of the same size. The lower one holds pens, whose colours can change later. The
/// upper one holds pictures of mods in their own colours, and is transparent elsewhere.
class IDrawingSurface {
public:
    virtual ~IDrawingSurface() = default;

    virtual Target& CurrentIndexedBuffer() const = 0; // red is the pen / 255
    virtual Target& CurrentDirectBuffer() const = 0;
    virtual Quillmere::ClipArea ClipArea() const = 0; // in canonical pixels
    virtual Vec2 ScaleFromOriginal() const = 0;       // how many pixels of a layer a canonical one has
    virtual const std::vector<Rgba>& CurrentPalette() const = 0;
    virtual bool IsLogged() const { return true; } // whether each picture that is drawn is logged
};

} // namespace Quillmere
