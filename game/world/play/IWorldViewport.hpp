#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/base/Signal.hpp"
#include "game/records/Area.hpp"

namespace Quillmere {

/// The old window onto the world, which may be opened wide. Rectangles on the screen are in pixels, y upwards; `stage`
/// is that of the whole canonical screen.
class IWorldViewport {
public:
    virtual ~IWorldViewport() = default;

    virtual Area CanonicalRect() const = 0;
    virtual float FocalLength() const = 0; // canonical

    /// The world lies behind the whole screen while the connection is kept.
    virtual Connection FillWindow() { return {}; }
    /// Where the world is seen now.
    virtual Rect ToScreenRect(Rect stage) const = 0;
    /// How much of the world is seen, canonical: at least as much as in the old window.
    virtual Vec2 Sight() const
    {
        const Area area = CanonicalRect();
        return {static_cast<float>(area.Width), static_cast<float>(area.Height)};
    }
};

} // namespace Quillmere
