#pragma once

#include "engine/base/Signal.hpp"

#include <array>
#include <functional>

namespace Quillmere {

/// The menu in which the player chooses quarrels for a shot. It replaces the combat menu.
class IShootMenu {
public:
    virtual ~IShootMenu() = default;

    Signal<int> QuarrelChosen; // the kind, from 0 to 7
    Signal<> Cancelled;
    Signal<int> HelpRequested; // the number of the dialogue that explains a button
    /// Gets the scan codes of Escape and of keys without a button. True keeps the key from the menu.
    std::function<bool(int)> KeyIntercept;

    /// Opens the menu at the page that shows `chosenKind`.
    virtual void Open(std::array<int, 8> countsByKind, int chosenKind) = 0;
    /// Opens the menu while the party fights by itself. Its only button raises `Cancelled` to stop that.
    virtual void OpenForAutoResolve() = 0;
    virtual void Close() = 0;
    virtual bool IsOpen() const = 0;
    virtual int HoveredActionId() const = 0; // -1 when the pointer is on no button
    /// With true, the menu shows all quarrels in one row from its next opening on. While the function returns true,
    /// arrow keys move the camera and not the choice.
    virtual void UseEnhancedDisplay(bool, std::function<bool()>) {}
};

} // namespace Quillmere
