#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/base/HoldCount.hpp"
#include "game/records/rules/FightTables.hpp"

#include <functional>

namespace Quillmere {

/// The old game's window onto the world, as START.DAT gives it. It may be opened wide. Rectangles on the screen are in
/// pixels, y upwards; `stage` is that of the whole canonical screen.
class WorldViewport {
public:
    /// `start` is called on first use. `window` gives the window's size in pixels.
    WorldViewport(std::function<std::shared_ptr<const StartData>()> start, std::function<Vec2()> window)
        : _load(std::move(start)), _window(std::move(window))
    {
    }

    Rect CanonicalRect() const;
    float FocalLength() const; // canonical

    /// The world lies behind the whole screen while the connection is kept.
    Connection FillWindow();
    /// Where the world is seen now.
    Rect ToScreenRect(Rect stage) const;
    /// How much of the world is seen, canonical: at least as much as in the old window.
    Vec2 Sight() const;

private:
    const StartData& Start() const;

    const std::function<std::shared_ptr<const StartData>()> _load;
    const std::function<Vec2()> _window;
    mutable std::shared_ptr<const StartData> _start;
    HoldCount _fills; // connections that want the whole window
};

} // namespace Quillmere
