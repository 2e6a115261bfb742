#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/base/Signal.hpp"

#include <optional>

namespace Quillmere {

class Devices;
struct Image;

/// The game's window. Sizes and places are in pixels; places count from the bottom left.
class IWindow {
public:
    virtual ~IWindow() = default;

    /// Feeds the devices with the events that have come. False when the system ends the program.
    virtual bool Pump(Devices& devices) = 0;
    /// Raised by `Pump` when the player closes the window, which stays.
    Signal<> Closed;
    /// Shows the window before all others, also when it was minimised.
    virtual void ComeForward() = 0;
    /// Shows the finished picture, and waits for the display.
    virtual void Present() = 0;
    /// Grows whenever the picture may have been lost and must be shown again. None while nobody can see the window.
    virtual std::optional<int> Exposures() const = 0;

    virtual int Width() const = 0;
    virtual int Height() const = 0;
    /// The part of the window that no notch and no rounded corner covers.
    virtual Rect SafeArea() const = 0;
    virtual float DotsPerInch() const = 0;

    /// The hot spot counts from the picture's top left.
    virtual void SetCursor(const Image& picture, Vec2 hotSpot) = 0;
    virtual void ShowCursor(bool shown) = 0;
    virtual void MovePointer(Vec2 to) = 0;
    /// False on displays where only the player can move the pointer.
    virtual bool CanMovePointer() const { return true; }
    /// Whether the devices report typed text. Off until a text field needs it.
    virtual void SetTextInput(bool on) = 0;
};

} // namespace Quillmere
