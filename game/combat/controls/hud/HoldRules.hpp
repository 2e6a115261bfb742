#pragma once

#include "game/world/fights/FightPlans.hpp"

namespace Quillmere {

/// How each input of the player changes the action that he holds.
namespace HoldRules {

/// Where the pointer or the finger is, and when.
struct Moment {
    bool IsTouch = false; // the first tap only shows what the second one does
    std::optional<BoardCell> Cell;
    std::optional<EnemyIndex> Foe; // a living one, on that cell
    bool IsTaken = false;          // by a fighter or a body
    bool CanBeReached = true;      // by the acting member
    double Now = 0;
    double SecondTapFrom = 0.3; // seconds after the first one
};

struct Next {
    HeldAction Held;
    bool IsOrder = false; // to be carried out now

    bool operator==(const Next&) const = default;
};

/// The pointer has moved. Fingers choose by taps alone.
Next Point(const HeldAction& held, const Moment& moment);
/// The main button. A key beside it, or another button, makes it a swing.
Next Press(const HeldAction& held, const Moment& moment, bool isSwing);
/// The other button looks at a foe, the second time closely.
Next PressOther(const HeldAction& held, const Moment& moment);
/// A finger that rests on a foe only chooses to look.
Next LongPress(const HeldAction& held, const Moment& moment);
/// A stone or its key.
Next Command(const HeldAction& held, const Moment& moment, ForecastAction action, bool isKey);
/// From a thrust to a swing, or back. The action that is held already is carried out.
Next Switch(const HeldAction& held, const Moment& moment, ForecastAction to);
Next Drop(const HeldAction& held, const Moment& moment);
/// A member waits for an order. The place at which the player points counts first, then the action that he has chosen
/// already, then a thrust at the foe with whom the turn begins, if there is one.
Next Begin(const HeldAction& held, const Moment& moment, std::optional<EnemyIndex> struckLast);

} // namespace HoldRules

} // namespace Quillmere
