#pragma once

#include "engine/base/Geometry.hpp"

#include <boost/describe/class.hpp>
#include <vector>

namespace Quillmere {

class Target;

/// What may be drawn on, by its edges. The last column and the last row belong to it.
struct ClipArea {
    float Left = 0;
    float Top = 0;
    float Right = 1599;
    float Bottom = 1199;

    bool operator==(const ClipArea&) const = default;
};
BOOST_DESCRIBE_STRUCT(ClipArea, (), (Left, Top, Right, Bottom))

/// What Drawing draws on: two layers of one size. One holds pens, so that its colours may change later; the other lies
/// above it and holds the colours of new pictures. It is clear where an old picture is to be seen.
class IDrawingSurface {
public:
    virtual ~IDrawingSurface() = default;

    virtual Target& CurrentIndexedBuffer() const = 0; // red is the pen / 255
    virtual Target& CurrentDirectBuffer() const = 0;
    virtual Quillmere::ClipArea ClipArea() const = 0; // canonical
    virtual Vec2 ScaleFromOriginal() const = 0;       // from canonical sizes to those of the layers
    virtual const std::vector<Rgba>& CurrentPalette() const = 0;
    virtual bool IsLogged() const { return true; } // each picture that is drawn
};

} // namespace Quillmere
