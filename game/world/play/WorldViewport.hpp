#pragma once

#include "game/records/rules/FightTables.hpp"
#include "game/world/play/IWorldViewport.hpp"

#include <functional>

namespace Quillmere {

/// The old game's window onto the world, as START.DAT gives it.
class WorldViewport final : public IWorldViewport {
public:
    /// `start` is called on first use. `window` gives the window's size in pixels.
    WorldViewport(std::function<std::shared_ptr<const StartData>()> start, std::function<Vec2()> window)
        : _load(std::move(start)), _window(std::move(window))
    {
    }

    Area CanonicalRect() const override;
    float FocalLength() const override;
    Connection FillWindow() override;
    Rect ToScreenRect(Rect stage) const override;
    Vec2 Sight() const override;

private:
    const StartData& Start() const;

    const std::function<std::shared_ptr<const StartData>()> _load;
    const std::function<Vec2()> _window;
    mutable std::shared_ptr<const StartData> _start;
    const std::shared_ptr<int> _fills = std::make_shared<int>(0); // how many connections want the whole window
};

} // namespace Quillmere
