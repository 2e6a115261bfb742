#pragma once

#include "game/world/fights/FightPlans.hpp"

namespace Quillmere {

/// How the player's clicks, taps and keys change the action that he has chosen, and when they carry it out.
namespace HoldRules {

/// Where the pointer or the finger is, and when.
struct Moment {
    bool IsTouch = false; // a first tap only chooses, a second one acts
    std::optional<BoardCell> Cell;
    std::optional<EnemyIndex> Foe; // the living foe on the cell
    bool IsTaken = false;          // a fighter or a body is on the cell
    bool CanBeReached = true;      // the acting member can get to the cell
    double Now = 0;
    double SecondTapFrom = 0.3; // seconds after the first tap; an earlier one doesn't count
};

struct Next {
    HeldAction Held;
    bool IsOrder = false; // `Held` is to be carried out now

    bool operator==(const Next&) const = default;
};

/// The pointer has moved. On a touch screen this changes nothing.
Next Point(const HeldAction& held, const Moment& moment);
/// A click with the main button, or a tap. `isSwing` for a click with Shift, or with the middle button.
Next Press(const HeldAction& held, const Moment& moment, bool isSwing);
/// A click with the other button: the first one on a foe chooses to inspect him, the second one does it.
Next PressOther(const HeldAction& held, const Moment& moment);
/// A long press on a foe chooses to inspect him.
Next LongPress(const HeldAction& held, const Moment& moment);
/// A press of a command's button, or of its key.
Next Command(const HeldAction& held, const Moment& moment, ForecastAction action, bool isKey);
/// Changes a chosen thrust into a swing, or back. If `to` is already chosen, a tap carries it out.
Next Switch(const HeldAction& held, const Moment& moment, ForecastAction to);
Next Drop(const HeldAction& held, const Moment& moment);
/// Begins a member's turn with the action at the pointer, else the one chosen before, else a thrust at `struckLast`.
Next Begin(const HeldAction& held, const Moment& moment, std::optional<EnemyIndex> struckLast);

} // namespace HoldRules

} // namespace Quillmere
