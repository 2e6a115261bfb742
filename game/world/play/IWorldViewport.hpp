#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/base/Signal.hpp"
#include "game/records/Area.hpp"

namespace Quillmere {

/// The part of the screen that shows the world. Lengths are in pixels of 1600 x 1200, except in ToScreenRect.
class IWorldViewport {
public:
    virtual ~IWorldViewport() = default;

    virtual Area CanonicalRect() const = 0;
    virtual float FocalLength() const = 0;

    /// The world fills the whole screen while the connection is kept.
    virtual Connection FillWindow() { return {}; }
    /// Where the world shows now, in the window's pixels, y upwards. `stage` is where the 1600 x 1200 lie.
    virtual Rect ToScreenRect(Rect stage) const = 0;
    /// The size of the view: that of CanonicalRect, or larger while the world fills the window.
    virtual Vec2 Sight() const
    {
        const Area area = CanonicalRect();
        return {static_cast<float>(area.Width), static_cast<float>(area.Height)};
    }
};

} // namespace Quillmere
