/*
 * Plays presses, moves and touches on a small panel and compares what the elements were told, in
 * order, with an expected line of text. Screen builds the elements; its Tell and TellClicks
 * register handlers that append to one string, and a Hand feeds the input. The big tables give
 * each case a new Screen, so nothing carries over from one to the next. The later tests ask the
 * panel directly: what it picks at a place, who has the focus, why a click does nothing, where a
 * finger aims and how it describes its tree. Places are in panel units, and layout has to be up to
 * date before they mean anything.
 */
#include "engine/ui/Events.hpp"

#include "engine/ui/Panel.hpp"
#include "tests/support/Hand.hpp"
#include "tests/support/LogLines.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using namespace Quillmere::Ui;

namespace {

/// A stage over the whole screen; on it a button of 100 units at (100, 100) with an icon in its middle, and another
/// element at (300, 100). What they are told is written down: "stage.down>" on the way down, "stage.down" on the way
/// up.
struct Screen {
    // Has to be declared before hand, which is built from it.
    Panel panel;
    Hand hand{panel};
    ElementPtr stage, button, icon, other;
    std::string told;
    // Kept so that a case can end the handler again with Off.
    HandlerId clicks = 0; // on the button

    Screen()
    {
        stage = Put(*panel.Open("screen", 0), "stage", {0, 0, 1600, 1200});
        button = Put(*stage, "button", {100, 100, 100, 100});
        icon = Put(*button, "icon", {25, 25, 50, 50});
        other = Put(*stage, "other", {300, 100, 100, 100});
        // Gives the elements their boxes, so that the first move of the hand already meets them.
        panel.Update();
    }

    // The place is relative to the parent: the icon at (25, 25) in the button at (100, 100) covers
    // 125 to 175 both ways. As the last child, the new element lies above its siblings.
    static ElementPtr Put(Element& parent, std::string name, Rect r)
    {
        auto element = std::make_shared<Element>(std::move(name));
        element->Style()
            .Position(Position::Absolute)
            .Left(Px(r.x))
            .Top(Px(r.y))
            .Width(Px(r.width))
            .Height(Px(r.height));
        parent.Add(element);
        return element;
    }

    // Registers a handler that writes its line and then calls the given function, if there is one.
    // The name is read now, so that the handler needs no pointer to its own element, which would
    // be refused.
    template <class E>
    HandlerId Tell(const ElementPtr& element, std::string what, Phase phase = Phase::Up,
                   std::function<void(E&)> then = {})
    {
        std::string line = element->Name() + "." + what + (phase == Phase::Down ? "> " : " ");
        return element->On<E>(
            [this, line, then](E& event) {
                // Written before the function runs, so that the line is there even if that throws.
                told += line;
                if (then)
                    then(event);
            },
            phase);
    }
    // The number after "click" tells how many clicks have followed each other quickly: 1 for a
    // single one, 2 for a double click.
    HandlerId TellClicks(const ElementPtr& element, PointerButton button = PointerButton::Primary)
    {
        return element->OnClick(
            [this, name = element->Name()](Click& e) { told += fmt::format("{}.click{} ", name, e.clicks); }, button);
    }
};

/// The stage follows every press that nobody else wants, as a drag does.
void DragStage(Screen& s)
{
    // On the way down the stage hears of the press before the button does, so it takes the pointer
    // first.
    s.Tell<PointerDown>(s.stage, "down", Phase::Down, [&s](PointerDown& e) { s.stage->Capture(e.pointer); });
    s.Tell<PointerMove>(s.stage, "move");
    s.Tell<CaptureLost>(s.stage, "lost");
}

// OnIcon also lies in the button, the icon's parent. OnButton is in the button's corner, where the
// icon does not reach, and OnStage has nothing but the stage below it.
constexpr Vec2 OnIcon{150, 150}, OnButton{110, 110}, OnOther{350, 150}, OnStage{600, 600};
constexpr Modifiers Shift{.shift = true}, Control{.control = true};

} // namespace

TEST(UiEvents, GoWhereTheyShould)
{
    // First prepare registers the handlers, then play gives the input; told is all that may have
    // been written by the end.
    const struct {
        const char* what;
        std::function<void(Screen&)> prepare, play;
        const char* told;
    } cases[] = {
        {"from the root to the target and back",
         [](Screen& s) {
             // The handlers for the way up are registered first, which shows that the phase
             // decides and not the order of registration.
             for (const ElementPtr& e : {s.stage, s.button, s.icon}) {
                 s.Tell<PointerDown>(e, "down", Phase::Up);
                 s.Tell<PointerDown>(e, "down", Phase::Down);
             }
         },
         [](Screen& s) { s.hand.Press(); }, "stage.down> button.down> icon.down> icon.down button.down stage.down "},
        {"stopped, but its element hears all of it",
         [](Screen& s) {
             // After Stop the button's second handler is still called, but the icon is no longer
             // reached. The press is used up as well: the release makes no click.
             s.Tell<PointerDown>(s.button, "stop", Phase::Down, [](PointerDown& e) { e.Stop(); });
             s.Tell<PointerDown>(s.button, "next", Phase::Down);
             s.Tell<PointerDown>(s.icon, "down");
             s.TellClicks(s.button);
         },
         [](Screen& s) {
             s.hand.Press();
             s.hand.Release();
         },
         "button.stop> button.next> "},
        {"the target leaves on the way down",
         [](Screen& s) {
             // The way is fixed when the press begins. The icon is skipped once it has left, while
             // the button above it still hears the event.
             s.Tell<PointerDown>(s.stage, "down", Phase::Down, [&s](PointerDown&) { s.icon->Remove(); });
             s.Tell<PointerDown>(s.icon, "down");
             s.Tell<PointerDown>(s.button, "down");
         },
         [](Screen& s) { s.hand.Press(); }, "stage.down> button.down "},
        {"the parent leaves on the way up",
         [](Screen& s) {
             // The icon goes with its parent, so its own second handler is silent too. The stage
             // is still on the panel and gets the event.
             s.Tell<PointerDown>(s.icon, "first", Phase::Up, [&s](PointerDown&) { s.button->Remove(); });
             s.Tell<PointerDown>(s.icon, "second");
             s.Tell<PointerDown>(s.button, "down");
             s.Tell<PointerDown>(s.stage, "down");
         },
         [](Screen& s) { s.hand.Press(); }, "icon.first stage.down "},
        {"handlers that come and go meanwhile",
         [](Screen& s) {
             // Static because the handler reads it during the press, when prepare has long
             // returned.
             static HandlerId second;
             s.Tell<PointerDown>(s.icon, "first", Phase::Up, [&s](PointerDown&) {
                 // An ended handler is not called any more, even in the event that is under way,
                 // and a new one has to wait for the next event.
                 s.icon->Off(second);
                 s.Tell<PointerDown>(s.icon, "new");
             });
             second = s.Tell<PointerDown>(s.icon, "second");
         },
         [](Screen& s) { s.hand.Press(); }, "icon.first "},
        {"nobody ends the handler of another element",
         [](Screen& s) {
             // The button is given an id of the icon. If each element counted its own ids, both
             // handlers could have the same one and the button would lose its own.
             const HandlerId first = s.Tell<PointerDown>(s.icon, "first");
             s.Tell<PointerDown>(s.button, "first");
             s.button->Off(first);
         },
         [](Screen& s) { s.hand.Press(); }, "icon.first button.first "},
        {"an error ends its handler only",
         [](Screen& s) {
             // The exception does not leave the panel: the icon's next handler is called as if
             // nothing had happened.
             s.Tell<PointerDown>(s.icon, "first", Phase::Up, [](PointerDown&) { throw std::runtime_error("oops"); });
             s.Tell<PointerDown>(s.icon, "second");
         },
         [](Screen& s) { s.hand.Press(); }, "icon.first icon.second "},

        {"a click belongs to the nearest that wants it",
         [](Screen& s) {
             // The icon under the pointer has no click handler, so the search goes up to the
             // button and ends there; the stage hears nothing.
             s.TellClicks(s.button);
             s.TellClicks(s.stage);
         },
         [](Screen& s) {
             s.hand.Press();
             s.hand.Release();
         },
         "button.click1 "},
        {"each button for itself",
         [](Screen& s) {
             // The button wants the primary button alone, so a secondary click passes it by and
             // reaches the stage.
             s.TellClicks(s.button);
             s.TellClicks(s.stage, PointerButton::Secondary);
         },
         [](Screen& s) {
             s.hand.Press(PointerButton::Secondary);
             s.hand.Release(PointerButton::Secondary);
         },
         "stage.click1 "},
        {"a second press soon after is a double click", [](Screen& s) { s.TellClicks(s.button); },
         [](Screen& s) {
             // Each pause follows a click. After 0.4 seconds the count goes on to 2 and 3; after
             // 0.6 it begins again at 1.
             for (const double pause : {0.4, 0.4, 0.6}) {
                 s.hand.Press();
                 s.hand.Release();
                 s.panel.RunTimers(pause);
             }
             s.hand.Press();
             s.hand.Release();
             // No time passes here, but the pointer is now 40 units away in both directions, which
             // is too far for a double click.
             s.hand.Move(OnButton);
             s.hand.Press();
             s.hand.Release();
         },
         "button.click1 button.click2 button.click3 button.click1 button.click1 "},
        {"a finger's second tap lands beside the first", [](Screen& s) { s.TellClicks(s.button); },
         [](Screen& s) {
             Hand finger(s.panel, true);
             // The taps are 20 and 15 units apart, a distance of 25, and still count as two on the
             // same spot.
             for (const Vec2 place : {Vec2{110, 110}, {130, 125}}) {
                 finger.Move(place);
                 finger.Press();
                 finger.Release();
             }
         },
         "button.click1 button.click2 "},
        {"released outside there is no click", [](Screen& s) { s.TellClicks(s.button); },
         [](Screen& s) {
             // The button got the press, but the release falls on the stage, so the two do not
             // make a click.
             s.hand.Press();
             s.hand.Move(OnStage);
             s.hand.Release();
         },
         ""},
        {"shift clicks, control doesn't",
         [](Screen& s) {
             s.TellClicks(s.button);
             s.TellClicks(s.button, PointerButton::Secondary);
         },
         [](Screen& s) {
             // Four combinations are tried and a single click is expected. The secondary button
             // would add a second one if shift or control let it through.
             for (const PointerButton button : {PointerButton::Primary, PointerButton::Secondary}) {
                 for (const Modifiers modifiers : {Shift, Control}) {
                     s.hand.Press(button, modifiers);
                     s.hand.Release(button, modifiers);
                 }
             }
         },
         "button.click1 "},
        {"a disabled one swallows the press",
         [](Screen& s) {
             // The button still hears the press itself. Its click is lost, and it does not pass on
             // to the stage either.
             s.TellClicks(s.button);
             s.TellClicks(s.stage);
             s.Tell<PointerDown>(s.button, "down");
             s.button->SetEnabled(false);
         },
         [](Screen& s) {
             s.hand.Press();
             s.hand.Release();
         },
         "button.down "},

        {"the stage's drag and a button on it",
         [](Screen& s) {
             DragStage(s);
             s.TellClicks(s.button);
         },
         [](Screen& s) {
             // The stage has captured the pointer on the way down, yet it loses it and the button
             // gets its click.
             s.hand.Press();
             s.hand.Release();
             // The other element wants no clicks, so this time the stage keeps the pointer and
             // hears the move until the release.
             s.hand.Move(OnOther);
             s.hand.Press();
             s.hand.Move(OnStage);
             s.hand.Release();
         },
         "stage.down> stage.lost button.click1 stage.move stage.down> stage.move stage.lost "},
        {"who takes the pointer inside something to click keeps it",
         [](Screen& s) {
             s.TellClicks(s.button);
             // Unlike the stage above, this holder stands inside the button. It keeps the pointer,
             // as its move far outside of the icon shows, and the button gets no click.
             s.Tell<PointerDown>(s.icon, "down", Phase::Up, [&s](PointerDown& e) { s.icon->Capture(e.pointer); });
             s.Tell<PointerMove>(s.icon, "move");
         },
         [](Screen& s) {
             s.hand.Press();
             s.hand.Move(OnStage);
             s.hand.Release();
         },
         "icon.down icon.move "},
        {"a holder that leaves has lost it",
         [](Screen& s) {
             DragStage(s);
             s.Tell<CaptureLost>(s.icon, "lost");
         },
         [](Screen& s) {
             // The mouse is pointer 0. Code may capture it without a press.
             s.icon->Capture(0);
             // The icon leaves together with its parent and is told of its loss; giving up the
             // pointer by Release is told in the same way.
             s.button->Remove();
             EXPECT_FALSE(s.icon->HasCapture(0));
             s.stage->Capture(0);
             s.stage->Release(0);
         },
         "icon.lost stage.lost "},
        {"a click on what was covered meanwhile is swallowed", [](Screen& s) { s.TellClicks(s.button); },
         [](Screen& s) {
             s.hand.Press();
             // A document with a higher order lies on top. It has to be told to take the pointer,
             // since documents let it through otherwise.
             s.panel.Open("fight", 10)->SetPicking(Picking::Position);
             s.hand.Release();
         },
         ""},
        {"of two clicks in one frame the second meets what the first has opened",
         [](Screen& s) {
             s.TellClicks(s.button);
             s.button->OnClick([&s](Click&) { s.panel.Open("dialog", 10)->SetPicking(Picking::Position); });
         },
         [](Screen& s) {
             // There is no Update between the two clicks. The second press must nevertheless meet
             // the dialog, or the button would be clicked twice.
             for (int i = 0; i < 2; i++) {
                 s.hand.Press();
                 s.hand.Release();
             }
         },
         "button.click1 "},
        {"a drag that begins late ends with its button",
         [](Screen& s) {
             // The capture begins with the move, when the primary button alone is still down. It
             // has to end with that button's release, although the secondary one was pressed last.
             s.Tell<PointerMove>(s.stage, "move", Phase::Up, [&s](PointerMove& e) { s.stage->Capture(e.pointer); });
             s.Tell<CaptureLost>(s.stage, "lost");
         },
         [](Screen& s) {
             s.hand.Press();
             s.hand.Press(PointerButton::Secondary);
             s.hand.Release(PointerButton::Secondary);
             s.hand.Move(OnOther);
             s.hand.Release();
         },
         "stage.move stage.lost "},
        {"another button's release ends nothing", DragStage,
         [](Screen& s) {
             // Both presses reach the stage, which captures each time, but the pointer is lost
             // only once, when the primary button is released.
             s.hand.Press();
             s.hand.Press(PointerButton::Secondary);
             s.hand.Release(PointerButton::Secondary);
             EXPECT_TRUE(s.stage->HasCapture(0));
             s.hand.Release();
         },
         "stage.down> stage.down> stage.lost "},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        LogLines log;
        Screen s;
        // Done before prepare, so that this first move is never written down.
        s.hand.Move(OnIcon);
        c.prepare(s);
        c.play(s);
        EXPECT_EQ(s.told, c.told);
    }
}

TEST(UiEvents, ATouchMayAskFirst)
{
    Screen s;
    Hand finger(s.panel, true);
    bool hasAsked = false;
    // Registered without Tell, so that the string stays empty until there is a click.
    s.stage->On<PointerDown>(
        [&](PointerDown& e) {
            // The exchange returns false for the first touch alone, which is stopped; later ones
            // pass.
            if (e.kind == PointerKind::Touch && !std::exchange(hasAsked, true))
                e.Stop();
        },
        Phase::Down);
    s.TellClicks(s.button);
    finger.Click("#button");
    EXPECT_EQ(s.told, "");
    finger.Click("#button");
    // The stopped tap made no click, but it still counts towards the double click.
    EXPECT_EQ(s.told, "button.click2 ");
}

TEST(UiEvents, EnterAndLeaveComeInPairs)
{
    // The stage gets no handlers, so its own coming and going does not appear in the expected
    // lines.
    const auto prepare = [](Screen& s) {
        for (const ElementPtr& e : {s.button, s.icon, s.other}) {
            s.Tell<PointerEnter>(e, "enter");
            s.Tell<PointerLeave>(e, "leave");
        }
    };
    const struct {
        const char* what;
        std::function<void(Screen&)> play;
        const char* told;
    } cases[] = {
        {"parents first, and last",
         [](Screen& s) {
             // Moving from the icon to the button's corner leaves the icon alone, as the pointer
             // is still within the button.
             s.hand.Move(OnIcon);
             s.hand.Move(OnButton);
             s.hand.Move(OnOther);
         },
         "button.enter icon.enter icon.leave button.leave other.enter "},
        {"only the holder comes and goes during a capture",
         [](Screen& s) {
             // While the button holds the pointer, the icon is not told that it was left, nor the
             // other element that it was entered. Both are made up for at the release.
             s.hand.Move(OnIcon);
             s.button->Capture(0);
             s.hand.Press();
             s.hand.Move(OnOther);
             s.hand.Move(OnButton);
             s.hand.Move(OnOther);
             s.hand.Release();
         },
         "button.enter icon.enter button.leave button.enter button.leave icon.leave other.enter "},
        {"a finger leaves when it is lifted",
         [](Screen& s) {
             // A finger that is lifted is nowhere any more, so even the elements below its last
             // place are left.
             Hand finger(s.panel, true);
             finger.Move(OnIcon);
             finger.Press();
             finger.Release();
         },
         "button.enter icon.enter icon.leave button.leave "},
        {"a finger takes the mouse away until it moves",
         [](Screen& s) {
             s.hand.Move(OnOther);
             // Feed takes places on the screen, so the units have to be converted. The touch has
             // another number than the mouse, which is 0.
             for (const auto kind : {PointerInput::Down, PointerInput::Up})
                 s.panel.Feed({.kind = kind, .pointer = 1, .touch = true, .position = s.panel.ToScreen(OnButton)});
             s.other->Style().Left(Px(301)); // which still lies under the mouse
             s.panel.Update();
             s.hand.Move(OnOther);
         },
         "other.enter other.leave button.enter button.leave other.enter "},
        {"code speaks until the pointer moves",
         [](Screen& s) {
             // The second SendEnter writes nothing, as the button is already entered. The next
             // real move puts the pointer's own view back in force: the button is left and the
             // other element entered.
             s.hand.Move(OnOther);
             s.panel.SendLeave(s.other);
             s.panel.SendEnter(s.button);
             s.panel.SendEnter(s.button);
             s.other->Style().Left(Px(301)); // a layout alone changes nothing
             s.panel.Update();
             s.hand.Move(OnOther);
         },
         "other.enter other.leave button.enter button.leave other.enter "},
        {"what a page covers is left, though code has spoken",
         [](Screen& s) {
             s.hand.Move(OnOther);
             // The page covers both elements, but only the other one was entered by the pointer
             // and is left. The button was entered by code and stays so.
             const ElementPtr page = Screen::Put(*s.stage, "page", {0, 0, 400, 400});
             s.panel.SendEnter(s.button);
             s.panel.Update();
         },
         "other.enter button.enter other.leave "},
        {"code and pointer agree",
         [](Screen& s) {
             // Code has entered the button already, so the pointer's arrival tells nothing new,
             // and a single SendLeave ends it.
             s.panel.SendEnter(s.button);
             s.hand.Move(OnButton);
             s.panel.SendLeave(s.button);
         },
         "button.enter button.leave "},
        {"what is hidden is left",
         [](Screen& s) {
             // The mouse stays where it is in this case and the next ones; Update alone has to
             // notice that something else lies below it now.
             s.hand.Move(OnOther);
             s.other->Style().Visibility(Visibility::Hidden);
             s.panel.Update();
         },
         "other.enter other.leave "},
        {"what moves away is left",
         [](Screen& s) {
             s.hand.Move(OnOther);
             // The layout box stays where it was. What counts is the place where the element is
             // drawn.
             s.other->Style().Translate(Px(500), Px(0));
             s.panel.Update();
         },
         "other.enter other.leave "},
        {"what ignores the pointer now is left",
         [](Screen& s) {
             s.hand.Move(OnOther);
             s.other->SetPicking(Picking::Ignore);
             s.panel.Update();
         },
         "other.enter other.leave "},
        {"what code has entered is left when it goes",
         [](Screen& s) {
             // The pointer was never there, yet the pair is completed once the element is no
             // longer displayed.
             s.panel.SendEnter(s.other);
             s.other->Style().Display(Display::None);
             s.panel.Update();
         },
         "other.enter other.leave "},
        {"what lies there when a cover has gone",
         [](Screen& s) {
             // Works the other way round as well: once the cover is gone, Update enters what lies
             // below the resting mouse.
             const ElementPtr cover = Screen::Put(*s.stage, "cover", {0, 0, 400, 400});
             s.hand.Move(OnOther);
             cover->Style().Display(Display::None);
             s.panel.Update();
         },
         "other.enter "},
        {"what comes to lie under the pointer",
         [](Screen& s) {
             s.hand.Move(OnOther);
             s.other->Style().Left(Px(500));
             s.panel.Update();
             // The button now covers 300 to 400 and its icon 325 to 375, so the resting mouse at
             // (350, 150) enters both.
             s.button->Style().Left(Px(300));
             s.panel.Update();
             // No Update follows: removed elements are left at once.
             s.button->Remove();
         },
         "other.enter other.leave button.enter icon.enter icon.leave button.leave "},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        Screen s;
        prepare(s);
        c.play(s);
        EXPECT_EQ(s.told, c.told);
    }
}

TEST(UiPanel, PicksWhatIsSeenOnTop)
{
    Screen s;
    // Asks for the topmost element that takes the pointer at this place; none at all is a valid
    // answer.
    const auto nameAt = [&](Vec2 place) {
        const auto found = s.panel.Pick(place);
        return found ? found->Name() : "nothing";
    };
    EXPECT_EQ(nameAt(OnIcon), "icon");
    s.icon->SetPicking(Picking::Ignore);
    EXPECT_EQ(nameAt(OnIcon), "button");
    s.button->SetPicking(Picking::Ignore);
    s.icon->SetPicking(Picking::Position); // children are asked all the same
    EXPECT_EQ(nameAt(OnIcon), "icon");
    // Being hidden passes on to the icon, so the stage behind is found. A child that sets itself
    // visible is found again, even in a hidden parent.
    s.button->Style().Visibility(Visibility::Hidden);
    EXPECT_EQ(nameAt(OnIcon), "stage");
    s.icon->Style().Visibility(Visibility::Visible);
    EXPECT_EQ(nameAt(OnIcon), "icon");

    // The move puts the button exactly where the other element stands, with its middle at (350,
    // 150).
    s.button->Style().Translate(Px(200), Px(0)).Rotate(45);
    EXPECT_EQ(nameAt({350, 150}), "other"); // covers what comes before it
    // Siblings that come later lie on top, and 9 is past the end, so the button becomes the last.
    s.button->MoveTo(9);
    EXPECT_EQ(nameAt({350, 150}), "icon");
    // The icon's half side of 25 gives a half diagonal of 35.4. Turned, it reaches down to 185,
    // while upright it would end at 175.
    EXPECT_EQ(nameAt({350, 183}), "icon"); // a corner of the turned square
    s.button->Style().Overflow(Overflow::Hidden).Scale(0.5f, 0.1f);
    s.icon->Style().Top(Px(60));
    EXPECT_EQ(nameAt({350, 157}), "other");
    s.stage->SetPicking(Picking::Ignore);
    EXPECT_EQ(nameAt(OnStage), "nothing"); // the world is there
}

TEST(UiPanel, FocusFollowsPressesAndEndsWithItsElement)
{
    Screen s;
    s.button->SetFocusable(true);
    s.other->SetFocusable(true);
    // Hears the focus of any element below the stage, so its single line later proves that nothing
    // was focused a second time.
    s.Tell<FocusIn>(s.stage, "focus");
    s.hand.Move(OnIcon);
    // The icon can't have the focus, so it goes to the nearest parent that can.
    s.hand.Press();
    EXPECT_EQ(s.panel.Focused(), s.button);
    s.hand.Move(OnStage);
    s.hand.Press();
    EXPECT_EQ(s.panel.Focused(), s.button); // a press elsewhere leaves it
    s.panel.Focus(s.icon);                  // can't have it
    EXPECT_EQ(s.panel.Focused(), s.button);
    EXPECT_EQ(s.told, "stage.focus ");

    // Three of the four change the stage and not the focused element itself: the focus also ends
    // when something above it is switched off.
    const struct {
        const char* what;
        std::function<void()> end, undo;
    } ends[] = {
        {"disabled", [&] { s.stage->SetEnabled(false); }, [&] { s.stage->SetEnabled(true); }},
        {"hidden", [&] { s.stage->Style().Visibility(Visibility::Hidden); },
         [&] { s.stage->Style().Visibility(Unset); }},
        {"not displayed", [&] { s.stage->Style().Display(Display::None); }, [&] { s.stage->Style().Display(Unset); }},
        {"removed", [&] { s.other->Remove(); }, [&] { s.stage->Add(s.other); }},
    };
    for (const auto& c : ends) {
        SCOPED_TRACE(c.what);
        s.panel.Focus(s.other);
        EXPECT_EQ(s.panel.Focused(), s.other);
        c.end();
        // Asked before Update, as the focus has to be gone at once.
        EXPECT_EQ(s.panel.Focused(), nullptr);
        s.panel.Update();
        c.undo();
        // Undoing the change does not give the focus back.
        EXPECT_EQ(s.panel.Focused(), nullptr);
    }
}

TEST(UiPanel, SaysWhyAClickDoesNothing)
{
    // Each case spoils one thing about a button that works, and the first spoils nothing and
    // expects no reason. In the case that cuts off, the stage ends at 120, so the button shows
    // from 100 to 120 but its middle at 150 is gone.
    const struct {
        std::function<void(Screen&)> spoil;
        const char* reason;
    } cases[] = {
        {[](Screen&) {}, ""},
        {[](Screen& s) { Screen::Put(*s.stage, "veil", {0, 0, 400, 400})->SetClass("dark"); },
         "Element #button is covered by Element #veil .dark"},
        {[](Screen& s) { s.button->SetPicking(Picking::Ignore); }, "Element #button ignores the pointer"},
        {[](Screen& s) { s.button->Style().Visibility(Visibility::Hidden); }, "Element #button is hidden"},
        {[](Screen& s) { s.button->Style().Display(Display::None); }, "Element #button is not displayed"},
        {[](Screen& s) { s.stage->Style().Display(Display::None); },
         "Element #button stands in Element #stage, which is not displayed"},
        {[](Screen& s) { s.stage->SetEnabled(false); }, "Element #button is disabled"},
        {[](Screen& s) { s.stage->Style().Overflow(Overflow::Hidden).Width(Px(120)); },
         "Element #button lies outside of Element #stage, which cuts it off"},
        {[](Screen& s) { s.button->Style().Left(Px(-200)); }, "Element #button lies outside of the window"},
        {[](Screen& s) { s.button->Style().Width(Px(0)); }, "Element #button has no size"},
        {[](Screen& s) { s.button->Off(s.clicks); }, "Element #button has no click handler"},
        {[](Screen& s) { s.button->Remove(); }, "Element #button is not on the panel"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.reason);
        Screen s;
        s.clicks = s.TellClicks(s.button);
        // A press on the icon would reach the button even while the button itself ignores the
        // pointer, so the icon has to go.
        s.icon->Remove();
        c.spoil(s);
        s.panel.Update();
        EXPECT_EQ(s.panel.WhyNoClick(*s.button), c.reason);
    }
}

TEST(UiPanel, AFingerMeansTheSmallThingBesideIt)
{
    Screen s; // 44 units are a finger here
    s.icon->Remove();
    s.TellClicks(s.button); // large
    // Two low strips with a gap from 120 to 140 between them. They are smaller than a finger in
    // height but not in width, so they gain room above and below and none at the sides.
    const ElementPtr upper = Screen::Put(*s.stage, "upper", {600, 100, 100, 20}),
                     lower = Screen::Put(*s.stage, "lower", {600, 140, 100, 20});
    s.TellClicks(upper);
    s.TellClicks(lower);
    // Covers the lowest 5 units of the lower strip, so a finger meant for that strip must not be
    // sent there.
    Screen::Put(*s.stage, "veil", {500, 155, 400, 100});
    s.panel.Update();
    // Half a finger, 22 units, is the reach: 78 is 22 above the upper strip, and 74 is 26 above
    // it. At 129 the upper strip is 9 away and the lower one 11; at 131 it is the reverse.
    const struct {
        const char* what;
        Vec2 touched;
        ElementPtr meant;
    } cases[] = {
        {"above", {650, 78}, upper},
        {"too far above", {650, 74}, s.stage},
        {"nearer to the upper one", {650, 129}, upper},
        {"nearer to the lower one", {650, 131}, lower},
        {"beside it: it is wide enough", {705, 110}, s.stage},
        {"beside a large one", {150, 95}, s.stage},
        {"on the lower one", {650, 150}, lower},
    };
    // AimOfFinger gives a place and not an element; picking there has to find the one that was
    // meant.
    for (const auto& c : cases)
        EXPECT_EQ(s.panel.Pick(s.panel.AimOfFinger(c.touched)), c.meant) << c.what;
    EXPECT_EQ(s.panel.AimOfFinger({150, 150}), (Vec2{150, 150})) << "it is not moved without need";
}

TEST(UiPanel, DescribesItsTree)
{
    Screen s;
    s.button->SetClass("text-button");
    s.button->SetEnabled(false);
    s.icon->Style().Visibility(Visibility::Hidden);
    s.other->Style().Display(Display::None);
    // Must not appear in the text: what is not displayed is named without a box, and its children
    // are left out.
    s.other->Add(std::make_shared<Element>("below"));
    // Boxes count from the panel's corner, so the icon stands at 100 + 25 = 125. It is disabled
    // through its parent.
    EXPECT_EQ(s.panel.Describe(), "Element #panel [0 0 1600 1200]\n"
                                  "  Element #screen [0 0 1600 1200]\n"
                                  "    Element #stage [0 0 1600 1200]\n"
                                  "      Element #button .text-button [100 100 100 100] (disabled)\n"
                                  "        Element #icon [125 125 50 50] (hidden) (disabled)\n"
                                  "      Element #other (none)\n");
    // Described from the button down, the boxes count from the button's corner instead, and the
    // indent begins anew.
    EXPECT_EQ(s.panel.Describe(s.button.get()), "Element #button .text-button [0 0 100 100] (disabled)\n"
                                                "  Element #icon [25 25 50 50] (hidden) (disabled)\n");
}
