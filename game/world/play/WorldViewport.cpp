/*
 * Works out where and how large the world shows, from the rectangle in START.DAT and the window's
 * size. The data is loaded on first use and then kept. While a FillWindow connection is held,
 * Sight and ToScreenRect go by the window instead.
 */
#include "game/world/play/WorldViewport.hpp"

#include "engine/base/Errors.hpp"

namespace Quillmere {

const StartData& WorldViewport::Start() const
{
    if (!_start)
        _start = _load();
    if (!_start)
        throw Errors::NotFound("START.DAT is missing: nobody knows where the world is shown.");
    return *_start;
}

Rect WorldViewport::CanonicalRect() const
{
    const StartData& start = Start();
    return Rect(start.ViewportX, start.ViewportY, start.ViewportWidth, start.ViewportHeight);
}

float WorldViewport::FocalLength() const
{
    return static_cast<float>(Start().FocalLength);
}

Connection WorldViewport::FillWindow()
{
    return _fills.Begin();
}

Vec2 WorldViewport::Sight() const
{
    const Rect rect = CanonicalRect();
    const Vec2 old{rect.width, rect.height}, window = _window();
    if (_fills == 0 || !(window.x > 0) || !(window.y > 0))
        return old;
    // Neither side shrinks: 1200 x 800 becomes 2400 x 800 in a 2400 x 800 window, and 1200 x 1600
    // in a 600 x 800 one.
    const float height = std::max(old.y, old.x * window.y / window.x);
    return {height * window.x / window.y, height};
}

Rect WorldViewport::ToScreenRect(Rect stage) const
{
    if (_fills > 0) {
        const Vec2 window = _window();
        return {0, 0, window.x, window.y};
    }
    const auto [x, y, width, height] = CanonicalRect();
    const float across = stage.width / 1600, down = stage.height / 1200;
    // START.DAT counts y downwards, the result upwards: on a stage 1200 high, y 100 and height 800
    // give 300.
    return {stage.x + across * x, stage.y + stage.height - down * (y + height), across * width, down * height};
}

} // namespace Quillmere
