#pragma once

#include "engine/base/Signal.hpp"

#include <functional>

namespace Quillmere {

enum class CombatCommand;
struct NavWidget;

/// The menu with which the player commands a fight.
class ICombatMenu {
public:
    virtual ~ICombatMenu() = default;

    Signal<CombatCommand> CommandIssued;
    Signal<int> HelpRequested; // the number of the dialogue that explains a button
    std::function<bool()> IgnoresButtons;
    std::function<int()> Question; // as for an input layer; 1 in the first turn
    /// Gets the action id of each button and key before the menu does. True keeps it from the menu.
    std::function<bool(int)> KeyIntercept;

    /// Shows the menu above all other screens, also when it is open already.
    virtual void Open() = 0;
    virtual void Close() = 0;
    virtual bool IsOpen() const = 0;
    /// One button shoots if the acting member can, else it casts, else it is blank.
    virtual void SetCapabilities(bool canShoot, bool canCast) = 0;
    /// Hides the menu's buttons, and lets arrow keys choose among these buttons of the enhanced display. Null shows the
    /// menu's buttons again. While the function returns true, arrow keys move the camera instead.
    virtual void GiveWay(std::shared_ptr<const std::vector<NavWidget>>, std::function<bool()>) {}
    /// Blanks the buttons while the player chooses cells for summoned creatures. Only Escape still works.
    virtual void SetBlank(bool blank) = 0;
};

} // namespace Quillmere
