/*
 * Decides what the player's input does to the held action, without keeping any state. The
 * functions take the held action and a Moment and return a Next, which the caller stores and, if
 * IsOrder is set, carries out. A mouse click on a target orders at once, while a tap chooses and a
 * second one goes through Again. How the action was chosen decides whether it survives a move of
 * the pointer.
 */
#include "game/combat/controls/hud/HoldRules.hpp"

namespace Quillmere::HoldRules {

using enum ForecastAction;
using By = HeldAction::By;

static HeldAction Choose(const Moment& moment, ForecastAction action, std::optional<EnemyIndex> foe = {},
                         By how = By::Choice)
{
    return {action, foe, moment.Cell, how, moment.Now};
}

/// What a click would do at the pointer's place.
static HeldAction Hover(const Moment& moment)
{
    if (moment.Foe)
        return {Thrust, moment.Foe, moment.Cell, By::Pointing};
    if (moment.Cell && !moment.IsTaken)
        return {Move, {}, moment.Cell, By::Pointing};
    return {};
}

static bool RestsOnIt(const HeldAction& held, const Moment& moment)
{
    // A choice without a foe also survives when the pointer leaves the board, but not when it
    // reaches another cell.
    return held.Foe ? moment.Foe == held.Foe : !moment.Cell || moment.Cell == held.Cell;
}

/// A second tap carries the chosen action out. One that comes too soon belongs to the first.
static Next Again(const HeldAction& held, const Moment& moment)
{
    // Held since second 10 with a wait of 0.3, a tap at 10.2 does nothing and one at 10.4 is an
    // order. Since stays as it was, so early taps don't prolong the wait.
    return {held, moment.Now - held.Since >= moment.SecondTapFrom};
}

Next Point(const HeldAction& held, const Moment& moment)
{
    const bool stays = held.Action == Inspect || (held.Action && held.How == By::Key);
    return {moment.IsTouch || (stays && RestsOnIt(held, moment)) ? held : Hover(moment)};
}

Next Press(const HeldAction& held, const Moment& moment, bool isSwing)
{
    if (moment.Foe) {
        if (moment.IsTouch && IsBlow(held.Action) && held.Foe == moment.Foe)
            return Again(held, moment);
        return {Choose(moment, isSwing ? Swing : Thrust, moment.Foe), !moment.IsTouch};
    }
    if (!moment.Cell || moment.IsTaken || (moment.IsTouch && !moment.CanBeReached))
        return {held};
    if (moment.IsTouch && held.Action == Move && held.Cell == moment.Cell)
        return Again(held, moment);
    return {Choose(moment, Move), !moment.IsTouch};
}

Next PressOther(const HeldAction& held, const Moment& moment)
{
    return moment.Foe && held.Action == Inspect && held.Foe == moment.Foe ? Next{held, true} : LongPress(held, moment);
}

Next LongPress(const HeldAction& held, const Moment& moment)
{
    return {moment.Foe ? Choose(moment, Inspect, moment.Foe) : held};
}

Next Command(const HeldAction& held, const Moment& moment, ForecastAction action, bool isKey)
{
    // Needs no wait, unlike a tap. An action chosen by other means must first be chosen by key.
    if (isKey && held.Action == action && held.How == By::Key)
        return {held, true};
    if (!isKey && moment.IsTouch && held.Action == action)
        return Again(held, moment);
    return {Choose(moment, action, {}, isKey ? By::Key : By::Choice), !isKey && !moment.IsTouch};
}

Next Switch(const HeldAction& held, const Moment& moment, ForecastAction to)
{
    if (!IsBlow(held.Action) || !IsBlow(to))
        return {held};
    if (held.Action == to)
        return moment.IsTouch ? Again(held, moment) : Next{held};
    // The copy keeps the foe, the cell and the way of choosing. Only the wait for a second tap
    // starts again.
    HeldAction other = held;
    other.Action = to;
    other.Since = moment.Now;
    return {other};
}

Next Drop(const HeldAction& held, const Moment& moment)
{
    return {held.Action && !moment.IsTouch ? Hover(moment) : HeldAction()};
}

Next Begin(const HeldAction& held, const Moment& moment, std::optional<EnemyIndex> struckLast)
{
    // On a touch screen Point returns the held action, so an earlier choice goes before
    // `struckLast`.
    if (const Next pointed = Point(held, moment); pointed.Held.Action)
        return pointed;
    if (held.Action && held.How != By::Pointing)
        return {held};
    return {struckLast ? Choose(moment, Thrust, struckLast) : HeldAction()};
}

} // namespace Quillmere::HoldRules
