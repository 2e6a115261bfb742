#pragma once

#include "engine/base/Geometry.hpp"
#include "game/records/Area.hpp"

namespace Quillmere {

/// The old window onto the world. Screen rectangles are pixels, y upwards; `stage` is that of all 1600 by 1200.
class IWorldViewport {
public:
    virtual ~IWorldViewport() = default;

    virtual Area CanonicalRect() const = 0;
    virtual float FocalLength() const = 0; // canonical
    virtual Rect ToScreenRect(Rect stage) const = 0;
};

} // namespace Quillmere
