#pragma once

#include "engine/graphics/Image.hpp"
#include "engine/platform/IWindow.hpp"

#include <optional>

namespace Quillmere {

/// A window without a display, for tests and tools.
class HiddenWindow final : public IWindow {
public:
    HiddenWindow(int width, int height) : _width(width), _height(height) {}

    bool Pump(Devices& devices) override;
    void ComeForward() override { isMinimised = false; }
    void Present() override {}
    std::optional<int> Exposures() const override { return {}; }

    int Width() const override { return _width; }
    int Height() const override { return _height; }
    Rect SafeArea() const override { return {0, 0, static_cast<float>(_width), static_cast<float>(_height)}; }
    float DotsPerInch() const override { return dotsPerInch; }

    void SetCursor(const Image& picture, Vec2 spot) override
    {
        cursor = picture;
        hotSpot = spot;
    }
    void ShowCursor(bool shown) override { showsCursor = shown; }
    void MovePointer(Vec2 to) override { _pointer = to; }
    void SetTextInput(bool on) override { takesText = on; }

    void Resize(int width, int height)
    {
        _width = width;
        _height = height;
        _isResized = true;
    }

    float dotsPerInch = 96;
    bool showsCursor = true, takesText = false;
    bool isMinimised = false;
    bool isBeingClosed = false; // by the player, with the next frame
    Image cursor;               // empty: the system's own
    Vec2 hotSpot;               // of the cursor, from its top left

private:
    int _width, _height;
    bool _isResized = false; // since the last frame
    std::optional<Vec2> _pointer;
};

} // namespace Quillmere
