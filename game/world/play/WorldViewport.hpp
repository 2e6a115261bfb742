#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/base/HoldCount.hpp"
#include "game/records/rules/FightTables.hpp"

#include <functional>

namespace Quillmere {

/// The part of the screen that shows the world, as START.DAT gives it. Lengths are in pixels of 1600 x 1200, except in
/// ToScreenRect.
class WorldViewport {
public:
    /// `start` is called on first use. `window` gives the window's size in pixels.
    WorldViewport(std::function<std::shared_ptr<const StartData>()> start, std::function<Vec2()> window)
        : _load(std::move(start)), _window(std::move(window))
    {
    }

    Rect CanonicalRect() const;
    float FocalLength() const;

    /// The world fills the whole screen while the connection is kept.
    Connection FillWindow();
    bool FillsWindow() const { return _fills > 0; }
    /// Where the world shows now, in the window's pixels, y upwards. `stage` is where the whole old screen shows.
    Rect ToScreenRect(Rect stage) const;
    /// The size of the view: that of CanonicalRect, or larger while the world fills the window.
    Vec2 Sight() const;

private:
    const StartData& Start() const;

    const std::function<std::shared_ptr<const StartData>()> _load;
    const std::function<Vec2()> _window;
    mutable std::shared_ptr<const StartData> _start;
    HoldCount _fills;
};

} // namespace Quillmere
