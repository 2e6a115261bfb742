#pragma once

#include "engine/base/Signal.hpp"

#include <functional>

namespace Quillmere {

enum class CombatCommand;
struct NavWidget;

/// The stones with which the player commands a fight. Commands that come when no member waits for an order are dropped.
class ICombatMenu {
public:
    virtual ~ICombatMenu() = default;

    Signal<CombatCommand> CommandIssued;
    Signal<int> HelpRequested; // with the dialogue
    std::function<bool()> IgnoresButtons;
    /// Hears each stone and key first, by its action id. True: the menu does nothing with it.
    std::function<bool(int)> KeyIntercept;

    /// Opens the menu above all that is open; an open one comes up again.
    virtual void Open() = 0;
    virtual void Close() = 0;
    virtual bool IsOpen() const = 0;
    /// Says what the one stone does that shoots, casts or does nothing, for the member whose turn begins.
    virtual void SetCapabilities(bool canShoot, bool canCast) = 0;
    /// Hides the stones, also at the next opening, and leads keys over these places instead. Null: the stones are back.
    /// The function says whether directions belong to something else now.
    virtual void GiveWay(std::shared_ptr<const std::vector<NavWidget>>, std::function<bool()>) {}
    /// Shows no stones while a cell is to be chosen. Only Escape passes.
    virtual void SetBlank(bool blank) = 0;
};

} // namespace Quillmere
