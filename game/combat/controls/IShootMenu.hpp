#pragma once

#include "engine/base/Signal.hpp"

#include <array>
#include <functional>

namespace Quillmere {

/// The quarrels of the member who shoots. This menu takes the place of the combat menu until the shot, or while the
/// party fights by itself.
class IShootMenu {
public:
    virtual ~IShootMenu() = default;

    Signal<int> QuarrelChosen; // with its kind
    Signal<> Cancelled;
    Signal<int> HelpRequested; // with the dialogue
    /// Hears each key first, by its action id. True: the menu does nothing with it.
    std::function<bool(int)> KeyIntercept;

    /// Opens the page of the chosen kind.
    virtual void Open(std::array<int, 8> countsByKind, int chosenKind) = 0;
    /// Opens a menu without quarrels. `Cancelled` then takes the fight back into the player's hand.
    virtual void OpenForAutoResolve() = 0;
    virtual void Close() = 0;
    virtual bool IsOpen() const = 0;
    virtual int HoveredActionId() const = 0; // -1 for none
    /// From the next opening on all quarrels lie in one row, over an enhanced display, which can stop the fight itself.
    /// The function says whether directions belong to something else now.
    virtual void GiveWay(bool, std::function<bool()>) {}
};

} // namespace Quillmere
