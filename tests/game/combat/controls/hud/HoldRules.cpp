/*
 * Checks the rules that turn pointer moves, clicks, keys, stones and taps into the action being
 * held and, at times, into an order to carry it out. A rule gets the held action and the present
 * moment and returns a Next with both answers, so a row of the table stands by itself and needs
 * none before it. A mouse click orders at once, whereas a key or a finger first chooses and orders
 * when the same choice is repeated. Begin settles what is held when a turn starts.
 */
#include "game/combat/controls/hud/HoldRules.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

using enum ForecastAction;
using By = HeldAction::By;
using namespace HoldRules;

namespace {

constexpr BoardCell Here{3, 4}, There{5, 6};
constexpr auto A = EnemyIndex(0), B = EnemyIndex(1);

const HeldAction Nothing;
// Pointing carries no time, unlike the choices below, because resting the mouse somewhere is never
// confirmed by a second input.
const HeldAction HoversA{Thrust, A, Here, By::Pointing};
const HeldAction HoversHere{Move, {}, Here, By::Pointing};
// The 10 is the time of the choice. It equals the Now that Over sets, so an action chosen in a row
// compares equal to these constants.
const HeldAction ChoseA{Thrust, A, Here, By::Choice, 10};
const HeldAction ChoseHere{Move, {}, Here, By::Choice, 10};
const HeldAction LooksAtA{Inspect, A, Here, By::Choice, 10};
const HeldAction KeyForRest{HeldAction{ForecastAction::Rest, {}, Here, By::Key, 10}};

/// At 10 seconds, over a foe, a free cell, or neither.
Moment Over(std::optional<BoardCell> cell, std::optional<EnemyIndex> foe = {})
{
    return {.Cell = cell, .Foe = foe, .IsTaken = foe.has_value(), .Now = 10};
}
// The time can be set because a second tap counts as a confirmation only when it comes long enough
// after the first.
Moment Touching(std::optional<BoardCell> cell, std::optional<EnemyIndex> foe = {}, double now = 10)
{
    Moment moment = Over(cell, foe);
    moment.IsTouch = true;
    moment.Now = now;
    return moment;
}
Moment OverAFriend()
{
    // A cell that is taken while no foe is named there means a friend.
    Moment moment = Over(Here);
    moment.IsTaken = true;
    return moment;
}

using Input = std::function<Next(const HeldAction&, const Moment&)>;
// The wrappers give all inputs one signature, so that Press, Command and Switch, which need a
// further argument, fit into the same table as Point, Drop, PressOther and LongPress.
const Input Click = [](const auto& held, const auto& at) { return Press(held, at, false); };
const Input ShiftClick = [](const auto& held, const auto& at) { return Press(held, at, true); };
Input Stone(ForecastAction action)
{
    // The action is captured by value, since the parameter is gone by the time the table calls the
    // lambda.
    return [=](const auto& held, const auto& at) { return Command(held, at, action, false); };
}
Input Key(ForecastAction action)
{
    return [=](const auto& held, const auto& at) { return Command(held, at, action, true); };
}
Input SwitchTo(ForecastAction action)
{
    return [=](const auto& held, const auto& at) { return Switch(held, at, action); };
}

} // namespace

TEST(HoldRules, EachInputGivesTheNextOne)
{
    // The second member of Next says whether to act now and is false when left out. For a finger
    // the time since the choice counts: chosen at 10, a tap at 10.2 is still the same one, and one
    // at 10.3 acts. Acting keeps the old time of 10, while switching from thrust to swing sets a
    // new one, 12. A key's choice survives the pointer leaving the board but gives way when it
    // enters another cell.
    const struct {
        const char* what;
        HeldAction held;
        Input input;
        Moment at;
        Next next;
    } cases[] = {
        // The mouse shows by itself what a click would do
        {"a foe is to be thrust at", Nothing, Point, Over(Here, A), {HoversA}},
        {"a free cell is to be walked to", HoversA, Point, Over(Here), {HoversHere}},
        {"a friend is left alone", HoversA, Point, OverAFriend(), {Nothing}},
        {"beside the board there is nothing to do", HoversHere, Point, Over({}), {Nothing}},
        {"a click thrusts at once", HoversA, Click, Over(Here, A), {ChoseA, true}},
        {"with Shift it swings", HoversA, ShiftClick, Over(Here, A), {{Swing, A, Here, By::Choice, 10}, true}},
        {"a click on a free cell walks", HoversHere, Click, Over(Here), {ChoseHere, true}},
        {"a click on a friend does nothing", Nothing, Click, OverAFriend(), {Nothing}},
        {"a stone acts at once", HoversA, Stone(Defend), Over({}), {{Defend, {}, {}, By::Choice, 10}, true}},

        // Looking
        {"the other button looks", HoversA, PressOther, Over(Here, A), {LooksAtA}},
        {"the second time closely", LooksAtA, PressOther, Over(Here, A), {LooksAtA, true}},
        {"but not at somebody else", LooksAtA, PressOther, Over(There, B), {{Inspect, B, There, By::Choice, 10}}},
        {"it stays while the pointer rests on the foe", LooksAtA, Point, Over(Here, A), {LooksAtA}},
        {"and ends elsewhere", LooksAtA, Point, Over(Here), {HoversHere}},
        {"a finger that rests only chooses to look", LooksAtA, LongPress, Touching(Here, A), {LooksAtA}},
        {"a ground has nothing to look at", HoversHere, PressOther, Over(Here), {HoversHere}},

        // Keys
        {"the first press of a key only shows", HoversHere, Key(ForecastAction::Rest), Over(Here), {KeyForRest}},
        {"the second one acts", KeyForRest, Key(ForecastAction::Rest), Over(Here), {KeyForRest, true}},
        {"another key shows another one", KeyForRest, Key(Defend), Over(Here), {{Defend, {}, Here, By::Key, 10}}},
        {"what a key has chosen outlives a move off the board", KeyForRest, Point, Over({}), {KeyForRest}},
        {"but not one to another cell", KeyForRest, Point, Over(There), {{Move, {}, There, By::Pointing}}},
        {"dropped, the pointer counts again", KeyForRest, Drop, Over(Here, A), {HoversA}},

        // Fingers
        {"a finger chooses first", Nothing, Click, Touching(Here, A), {ChoseA}},
        {"a second tap at once is the same one", ChoseA, Click, Touching(Here, A, 10.2), {ChoseA}},
        {"a later one acts", ChoseA, Click, Touching(Here, A, 10.3), {ChoseA, true}},
        {"the same for a step", ChoseHere, Click, Touching(Here, {}, 11), {ChoseHere, true}},
        {"a tap elsewhere chooses anew", ChoseHere, Click, Touching(There, B), {{Thrust, B, There, By::Choice, 10}}},
        {"moving chooses nothing", ChoseA, Point, Touching(There, B), {ChoseA}},
        {"a stone waits, too", ChoseA, Stone(Defend), Touching(Here, A), {{Defend, {}, Here, By::Choice, 10}}},
        {"and acts the second time",
         {Defend, {}, Here, By::Choice, 10},
         Stone(Defend),
         Touching(Here, A, 11),
         {{Defend, {}, Here, By::Choice, 10}, true}},
        {"dropped is dropped", ChoseA, Drop, Touching(Here, A), {Nothing}},

        // Thrust or swing
        {"the switch turns a thrust into a swing",
         ChoseA,
         SwitchTo(Swing),
         Touching(Here, A, 12),
         {{Swing, A, Here, By::Choice, 12}}},
        {"the one that is on acts", ChoseA, SwitchTo(Thrust), Touching(Here, A, 12), {ChoseA, true}},
        {"a step has no switch", ChoseHere, SwitchTo(Swing), Touching(Here), {ChoseHere}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        // Compares the held action and the order together: a row fails if the right action is held
        // but is carried out too early or too late.
        EXPECT_TRUE(c.input(c.held, c.at) == c.next);
    }
}

TEST(HoldRules, FingersIgnoreCellsOutOfReach)
{
    Moment far = Touching(There);
    // The same press is tried twice on a cell out of reach. By touch it neither replaces the
    // choice nor orders anything; by mouse it does become an order.
    far.CanBeReached = false;
    EXPECT_EQ(Press(ChoseA, far, false), Next{ChoseA});
    far.IsTouch = false;
    EXPECT_TRUE(Press(ChoseA, far, false).IsOrder) << "a mouse is told why";
}

TEST(HoldRules, ATurnBeginsWithWhoeverWasStruckLast)
{
    // No cell belongs to this choice, because it comes from the foe struck last and not from a
    // place on the board.
    const HeldAction thrustAtB{Thrust, B, {}, By::Choice, 10};
    EXPECT_EQ(Begin(Nothing, Over({}), B).Held, thrustAtB) << "a spell would go there";
    EXPECT_EQ(Begin(Nothing, Over(Here), B).Held, HoversHere) << "the pointer goes first";
    // A finger has no resting pointer, so the cell it touched last doesn't outrank the foe as it
    // does for a mouse.
    EXPECT_EQ(Begin(Nothing, Touching(Here), B).Held.Foe, B);
    EXPECT_EQ(Begin(Nothing, Over({}), {}).Held, Nothing);
    EXPECT_EQ(Begin(thrustAtB, Over({}), {}).Held, thrustAtB) << "also when the turn goes on";
    // Something merely pointed at is dropped once the pointer is off the board, unlike the real
    // choice in the line before.
    EXPECT_EQ(Begin(HoversA, Over({}), {}).Held, Nothing) << "the pointer has gone";
}

} // namespace Quillmere
