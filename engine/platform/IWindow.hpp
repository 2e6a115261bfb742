#pragma once

#include "engine/base/Geometry.hpp"

#include <optional>

namespace Quillmere {

class Devices;
struct Image;

/// The game's window. Sizes and places are in pixels; places count from the bottom.
class IWindow {
public:
    virtual ~IWindow() = default;

    /// Feeds the devices with what has come. False: the player closes the window.
    virtual bool Pump(Devices& devices) = 0;
    /// Shows the finished picture, and waits for the display.
    virtual void Present() = 0;
    /// Grows whenever the picture on the screen may have been lost. None while nobody can see it.
    virtual std::optional<int> Exposures() const = 0;

    virtual int Width() const = 0;
    virtual int Height() const = 0;
    /// The part that no notch and no rounded corner covers.
    virtual Rect SafeArea() const = 0;
    virtual float DotsPerInch() const = 0;

    /// The hot spot counts from the picture's top left.
    virtual void SetCursor(const Image& picture, Vec2 hotSpot) = 0;
    virtual void ShowCursor(bool shown) = 0;
    /// Some displays refuse it: see CanMovePointer.
    virtual void MovePointer(Vec2 to) = 0;
    /// False where the pointer that the player sees follows his hand alone.
    virtual bool CanMovePointer() const { return true; }
    /// Off until a field wants what is typed.
    virtual void SetTextInput(bool on) = 0;
};

} // namespace Quillmere
