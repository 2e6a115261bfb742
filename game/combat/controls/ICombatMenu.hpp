#pragma once

#include "engine/base/Signal.hpp"

#include <functional>

namespace Quillmere {

enum class CombatCommand;
struct NavWidget;

/// The stones with which the player commands a fight. It may tell of them at any time: what comes when nobody waits for
/// an order is dropped.
class ICombatMenu {
public:
    virtual ~ICombatMenu() = default;

    Signal<CombatCommand> CommandIssued;
    Signal<int> HelpRequested; // with the dialogue
    std::function<bool()> IgnoresButtons;
    /// Hears each stone and key first, by its action id. True: the menu does nothing with it.
    std::function<bool(int)> KeyIntercept;

    /// Above all that is open. When it is open already, it comes up again.
    virtual void Open() = 0;
    virtual void Close() = 0;
    virtual bool IsOpen() const = 0;
    /// Of the member whose turn begins: the one stone that shoots, casts or does nothing.
    virtual void SetCapabilities(bool canShoot, bool canCast) = 0;
    /// Its stones aren't seen, also when it opens anew, and keys lead over these places instead. Null: they are back.
    /// The other says whether a direction is for somebody else now.
    virtual void GiveWay(std::shared_ptr<const std::vector<NavWidget>>, std::function<bool()>) {}
    /// Without stones, while a cell is to be chosen. Only Escape passes.
    virtual void SetBlank(bool blank) = 0;
};

} // namespace Quillmere
