#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/base/Signal.hpp"
#include "game/records/Area.hpp"

namespace Quillmere {

/// The old window onto the world, which may be opened wide. Screen rectangles are pixels, y upwards; `stage` is that of
/// all 1600 by 1200.
class IWorldViewport {
public:
    virtual ~IWorldViewport() = default;

    virtual Area CanonicalRect() const = 0;
    virtual float FocalLength() const = 0; // canonical

    /// The world lies behind the whole screen, until this goes.
    virtual Connection FillWindow() { return {}; }
    /// Where the world is seen now.
    virtual Rect ToScreenRect(Rect stage) const = 0;
    /// How much is seen there through the same lens: at least what the old window shows, canonical.
    virtual Vec2 Sight() const
    {
        const Area area = CanonicalRect();
        return {static_cast<float>(area.Width), static_cast<float>(area.Height)};
    }
};

} // namespace Quillmere
