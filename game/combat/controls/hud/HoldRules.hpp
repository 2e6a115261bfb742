#pragma once

#include "game/world/fights/FightPlans.hpp"

namespace Quillmere {

/// What each thing that the player does makes of what he holds.
namespace HoldRules {

/// Where the pointer or the finger is, and when.
struct Moment {
    bool IsTouch = false; // the first tap only shows what the second one does
    std::optional<BoardCell> Cell;
    std::optional<EnemyIndex> Foe; // who lives, on that cell
    bool IsTaken = false;          // by anybody, also by the dead
    bool CanBeReached = true;      // by the one who acts
    double Now = 0;
    double SecondTapFrom = 0.3; // seconds after the first one
};

struct Next {
    HeldAction Held;
    bool IsOrder = false; // it is to be done now

    bool operator==(const Next&) const = default;
};

/// The pointer has moved. Fingers choose by taps alone.
Next Point(const HeldAction& held, const Moment& moment);
/// The main button, with a key or another button for a swing.
Next Press(const HeldAction& held, const Moment& moment, bool isSwing);
/// The other button looks at a foe, the second time closely.
Next PressOther(const HeldAction& held, const Moment& moment);
/// A finger that rests on a foe only chooses to look.
Next LongPress(const HeldAction& held, const Moment& moment);
/// A stone or its key.
Next Command(const HeldAction& held, const Moment& moment, ForecastAction action, bool isKey);
/// From a thrust to a swing, or back. Chosen once more, it is done.
Next Switch(const HeldAction& held, const Moment& moment, ForecastAction to);
Next Drop(const HeldAction& held, const Moment& moment);
/// An order is awaited. Where the player points goes first, then what he has chosen already, then a thrust at the foe
/// with whom the turn begins, if there is one.
Next Begin(const HeldAction& held, const Moment& moment, std::optional<EnemyIndex> struckLast);

} // namespace HoldRules

} // namespace Quillmere
