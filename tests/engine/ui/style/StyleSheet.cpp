/*
 * Parses style sheets and checks what elements on a panel make of them. A resolved value comes
 * from the element's own style, else from the strongest matching rule, else from the parent if it
 * is inherited, else from the default. Since selectors look at classes, states and ancestors,
 * changes to any of these must reach the elements below, and the tests read Resolved() again after
 * each change. The rest covers the forms of values, the messages for mistakes and the sheets the
 * program brings along.
 */
#include "engine/ui/style/StyleSheet.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/widgets/Button.hpp"
#include "tests/support/Hand.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using namespace Quillmere::Ui;

/// What a screen with a "box" of classes a and b sees; widths tell which rule has won.
TEST(StyleSheet, TheStrongerRuleWins)
{
    const struct {
        const char* what;
        const char* sheet;
        float width;
    } cases[] = {
        {"nothing said", "Label { width: 1px }", -1},
        {"kind", "Element { width: 1px }", 1},
        {"class over kind", ".a { width: 2px } Element { width: 1px }", 2},
        {"name over class", "#box { width: 3px } .a { width: 2px }", 3},
        {"the later of two classes", ".b { width: 1px } .a { width: 2px }", 2},
        {"one of several selectors", "Label, #other, .a { width: 1px } Element { width: 2px }", 1},
        {"a state counts as a class", "Element:disabled { width: 2px } .a { width: 1px }", 2},
        {"a state that isn't", ".a:hover { width: 2px } .b:focus { width: 3px } Element { width: 1px }", 1},
        {"what it stands in counts, too", "Element .a { width: 2px } .a { width: 1px }", 2},
        {"what it doesn't stand in", "#other .a { width: 1px } #screen:hover .a { width: 2px } .a { width: 3px }", 3},
        {"a state of what it stands in", "#screen:disabled .a { width: 3px } .a .a { width: 2px }", 3},
        {"a name over a class with a state", "#box { width: 1px } .a:disabled { width: 2px }", 1},
    };
    // Names count before classes and states, and these before kinds, with the parts of both
    // selectors added up: "Element .a" beats a later ".a" by its kind. The order in the sheet
    // decides only between equals.
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        Panel panel;
        panel.AddSheet(StyleSheet::Parse(c.sheet, "test.css"));
        const auto parent = panel.Open("screen", 0);
        const auto box = std::make_shared<Element>("box");
        box->SetClass("b");
        box->SetClass("a");
        parent->SetEnabled(false); // holds for all in it
        parent->Add(box);
        const Ui::Length width = box->Resolved().width;
        // -1 stands for auto in the table, that is, for no rule that matched.
        EXPECT_EQ(width.IsAuto() ? -1 : width.value, c.width);
    }
}

TEST(StyleSheet, StylesFollowWhatChanges)
{
    Panel panel;
    panel.AddSheet(StyleSheet::Parse(".row { color: #ff0000; font-size: 20px; width: 7px; left: 5px }"
                                     ".big { font-size: 200% }"
                                     ".big:disabled { opacity: 0.5 }",
                                     "first.css"));
    const auto row = std::make_shared<Element>("row");
    const auto text = std::make_shared<Element>("text");
    row->SetClass("row");
    row->Add(text);
    // The default size. It equals the 200% of 20px below only by chance, so the later change to
    // 30px is what proves the link to the parent.
    EXPECT_EQ(text->Resolved().fontSize, Px(40)); // off the panel there are no sheets
    panel.Open("screen", 0)->Add(row);

    EXPECT_EQ(text->Resolved().color, (Rgba{1, 0, 0, 1})); // inherited
    EXPECT_EQ(text->Resolved().width, Auto);               // not inherited
    text->SetClass("big");
    EXPECT_EQ(text->Resolved().fontSize, Px(40)); // of the parent's
    row->Style().FontSize(Px(30));
    // 200% of the parent's new 30px, though nothing was set on the text itself.
    EXPECT_EQ(text->Resolved().fontSize, Px(60));
    // The text counts as disabled, too, so its own rule with a state starts to match.
    row->SetEnabled(false);
    EXPECT_EQ(text->Resolved().opacity, 0.5f);

    row->Style().Left(Auto);
    EXPECT_EQ(row->Resolved().left, Auto); // a value like any other
    // Holds a set Auto, which isn't the same as an empty optional; putting it back must hide the
    // sheet's 5px again.
    const auto was = row->Style().Left();
    row->Style().Left(Px(1)).Left(was);
    EXPECT_EQ(row->Resolved().left, Auto);
    row->Style().Left(Unset);
    EXPECT_EQ(row->Resolved().left, Px(5)); // the sheet's again
    EXPECT_EQ(row->Style().Left(), std::nullopt);

    row->SetEnabled(true);
    // Both rules look at the row but style the text, so the text must be resolved again when only
    // its ancestor changes.
    panel.AddSheet(StyleSheet::Parse(".row--off #text { left: 8px } .row:hover #text { left: 9px }", "state.css"));
    EXPECT_EQ(text->Resolved().left, Auto);
    row->SetClass("row--off");
    EXPECT_EQ(text->Resolved().left, Px(8));
    panel.SendEnter(row);
    // Both rules match now; the second wins by its state, as class, state and name outweigh class
    // and name.
    EXPECT_EQ(text->Resolved().left, Px(9));
    // Away from the row neither rule matches, though the row still has its class and the pointer.
    text->Remove();
    panel.Root().Add(text);
    EXPECT_EQ(text->Resolved().left, Auto);

    panel.AddSheet(StyleSheet::Parse(".row { left: 6px }", "later.css"));
    // Equally strong rules go by the order of the sheets. This shows only because the row's own
    // left was unset above.
    EXPECT_EQ(row->Resolved().left, Px(6));
}

TEST(StyleSheet, PressedIsFromPressToReleaseWhileThePointerIsInside)
{
    Panel panel;
    // The left edge serves as a sign that can be read back, and the shift down lets the button
    // slip away from a pointer near its top.
    panel.AddSheet(StyleSheet::Parse("Button { width: 100px; height: 100px } "
                                     "Button:pressed { left: 1px; translate: 0 2px }",
                                     "test.css"));
    const auto button = std::make_shared<Button>("button");
    panel.Open("screen", 0)->Add(button);
    // The button needs a place before the hand can hit it.
    panel.Update();
    for (const bool touches : {false, true}) {
        SCOPED_TRACE(touches);
        Hand hand(panel, touches);
        const auto isPressed = [&] { return button->Resolved().left == Px(1); };
        hand.Move({50, 50});
        hand.Press();
        EXPECT_FALSE(isPressed()); // there is nothing to click yet
        hand.Release();
        // A click handler is what makes the button pressable.
        const HandlerId clicks = button->OnClick([](Click&) {});
        hand.Press();
        EXPECT_TRUE(isPressed());
        // Outside the button, which is 100 wide. The press itself goes on, so coming back shows it
        // again without a new one.
        hand.Move({500, 50});
        EXPECT_FALSE(isPressed());
        hand.Move({50, 50});
        EXPECT_TRUE(isPressed());
        hand.Release();
        EXPECT_FALSE(isPressed());
        hand.Move({50, 1});
        hand.Press(); // the button moves away from under the pointer
        // Pressed, the button begins at y = 2 and the pointer stays at 1. If that counted as
        // leaving, the button would jump back and forth with each update, so two are needed to see
        // it.
        panel.Update();
        panel.Update();
        EXPECT_TRUE(isPressed());
        hand.Release();
        // The second round, by touch, has to start without a handler again.
        button->Off(clicks);
    }
}

TEST(StyleSheet, ReadsEveryFormOfValue)
{
    Panel panel;
    panel.AddSheet(StyleSheet::Parse(R"(
        /* a comment; { with: marks } */
        Element {
            margin: 1px 2px 3px; padding: 4px 5%; padding-left: 0; border-radius: 1px 2px 3px 4px;
            background-size: contain; background-position: center bottom; background-color: #80ff0080;
            translate: -5px 50%; scale: -1 1.5; rotate: -90deg; aspect-ratio: 1.5; max-width: none;
            text-anchor: middle justify; text-shadow: 2px -2px 4px #000000; font-family: book hand;
            align-self: flex-end; opacity: .5 /* the last one needs no mark */
        })",
                                     "test.css"));
    const ResolvedStyle& s = panel.Open("screen", 0)->Resolved();
    // Three values are top, both sides and bottom.
    EXPECT_EQ((std::array{s.marginTop, s.marginRight, s.marginBottom, s.marginLeft}),
              (std::array{Px(1), Px(2), Px(3), Px(2)}));
    // Two values are top with bottom, and the sides. The single padding-left comes after them and
    // replaces the left one; a zero needs no unit.
    EXPECT_EQ((std::array{s.paddingTop, s.paddingRight, s.paddingBottom, s.paddingLeft}),
              (std::array{Px(4), Percent(5), Px(4), Px(0)}));
    // Four values go clockwise from the top left.
    EXPECT_EQ((std::array{s.borderTopLeftRadius, s.borderTopRightRadius, s.borderBottomRightRadius,
                          s.borderBottomLeftRadius}),
              (std::array{Px(1), Px(2), Px(3), Px(4)}));
    EXPECT_EQ(s.backgroundSize, BackgroundSize::Contain);
    // Words become shares of the room: center is 50%, bottom is 100%.
    EXPECT_EQ(s.backgroundPosition, (Lengths{Percent(50), Percent(100)}));
    // 80 in hexadecimal is 128 of 255.
    EXPECT_EQ(s.backgroundColor, (Rgba{128 / 255.f, 1, 0, 128 / 255.f}));
    EXPECT_EQ(s.translate, (Lengths{Px(-5), Percent(50)}));
    EXPECT_EQ(s.scale, (Vec2{-1, 1.5f}));
    EXPECT_EQ(s.rotate, -90);
    EXPECT_EQ(s.aspectRatio, 1.5f);
    // "none" is read as no limit, which is stored as Auto.
    EXPECT_EQ(s.maxWidth, Auto);
    EXPECT_EQ(s.textAnchor, (TextAnchor{TextAnchor::Down::Middle, TextAnchor::Across::Justify}));
    EXPECT_EQ(s.textShadow, (TextShadow{{2, -2}, 4, Black}));
    EXPECT_EQ(s.fontFamily, "book hand");
    EXPECT_EQ(s.alignSelf, Align::FlexEnd);
    EXPECT_EQ(s.opacity, 0.5f);
}

TEST(StyleSheet, SaysWhereAMistakeIsAndWhatIsExpected)
{
    const struct {
        const char* sheet;
        const char* error;
    } cases[] = {
        {".a {\n  hight: 5px\n}", R"(2: unknown property "hight"; did you mean "height"?)"},
        {".a { frobnicate: 5px }", R"(1: unknown property "frobnicate")"},
        {".a { width: 5em }", R"(1: "width" can't be "5em"; it takes auto, px from 0, % from 0)"},
        {".a { width: -5px }", R"(1: "width" can't be "-5px"; it takes auto, px from 0, % from 0)"},
        {".a { width: 5 }", R"(1: "width" can't be "5"; it takes auto, px from 0, % from 0)"},
        {".a { left: 99999999px }", R"(1: "left" can't be "99999999px"; it takes auto, px, %)"},
        {".a { display:\n\n block }", R"(1: "display" can't be "block"; it takes flex, none)"},
        {".a { color: #fff }", R"(1: "color" can't be "#fff"; it takes #rrggbb, #rrggbbaa, transparent)"},
        {".a { margin: 1px 2px 3px 4px 5px }",
         R"(1: "margin" can't be "1px 2px 3px 4px 5px"; it takes one to four of px from 0, % from 0)"},
        {".a { opacity: 1; opacity: 0 }", R"(1: "opacity" is set twice)"},
        {".a { left: 0; \n left: 0 }", R"(2: "left" is set twice)"},
        {".a { margin-top: 1px; margin: 0 }", R"(1: "margin" is set twice)"},
        {".a .b .c { left: 0 }", R"(1: a selector names one thing, or one in another, found ".c")"},
        {".a.b { left: 0 }", R"(1: a selector names one thing, or one in another, found ".b")"},
        {".a:hovered { left: 0 }", R"(1: unknown state ":hovered"; did you mean "hover"?)"},
        {"* { left: 0 }", R"(1: expected a kind, .class or #name, found "*")"},
        {".a { left 0 }", R"(1: expected ":", found "0")"},
        {".a { left: 0", R"(1: expected ";", the sheet ends)"},
        {".a { left: 0;\n", R"(2: expected a property, the sheet ends)"},
        {".a { }\n/* no end", R"(2: the comment doesn't end)"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.sheet);
        try {
            StyleSheet::Parse(c.sheet, "menu.css");
            ADD_FAILURE() << "was read";
        } catch (const Errors::InvalidData& error) {
            // The whole message is compared, from the sheet's name to the hint.
            EXPECT_EQ(error.what(), std::string("menu.css:") + c.error);
        }
    }
}

TEST(StyleSheet, AllOfTheProgramsOwnLoad)
{
    // Only the part behind the last slash is passed on. Without a slash, npos + 1 wraps round to 0
    // and the whole name is kept.
    for (const std::string_view name : EmbeddedNames("styles"))
        EXPECT_NO_THROW(StyleSheet::Load(name.substr(name.rfind('/') + 1))) << name;
}
