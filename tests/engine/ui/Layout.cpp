/*
 * Checks where layout puts boxes and whom it tells about them. Cases from a JSON file and small
 * trees made by hand give the expected boxes; a random test then compares a tree that was changed
 * step by step with one built at once from the same styles. The tests that build trees change
 * styles or texts, call Panel::Update() and only then read Layout().box. The last two listen to
 * GeometryChanged, which arrives during that same Update(), where a handler may cause another
 * round.
 */
#include "engine/ui/Layout.hpp"

#include "engine/base/Files.hpp"
#include "engine/base/Random.hpp"
#include "engine/ui/style/StyleSheet.hpp"
#include "engine/ui/widgets/Label.hpp"
#include "tests/support/LayoutCases.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/SquareFont.hpp"
#include "tests/support/TestFile.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using namespace Quillmere::Ui;

TEST(UiLayout, PutsEveryBoxWhereABrowserPutsIt)
{
    const Json cases = Json::Parse(ReadText(TestFile("engine/ui/layout-cases.json"), 1 << 20));
    // A case may be off by half a unit before it counts as a failure.
    for (const auto& [name, units, where] : CheckLayout(cases))
        EXPECT_LE(units, 0.5f) << name << ": " << where;
}

/// Letters of half an em: at size 40 each takes 20 units, and a line is 40 high.
struct TextScreen {
    Panel panel;
    ElementPtr root = panel.Open("screen", 0);
    // Not in the tree yet: the tests add it to parents of their own.
    std::shared_ptr<Label> label = std::make_shared<Label>("text");

    TextScreen()
    {
        panel.SetDefaultFont(std::make_shared<const Font>(Font{.regular = SquareFont(Advances("abcdefg ", 500))}));
        label->SetText("aaa bbb ccc"); // 220 units in one line, 60 for the longest word
    }
    std::string Place() const
    {
        const Rect box = label->Layout().box;
        return fmt::format("{} {} {} {}", box.x, box.y, box.width, box.height);
    }
};

TEST(UiLayout, TextsTakeTheHeightThatTheirWidthNeeds)
{
    // At 150 units "aaa bbb" (140) fits and "ccc" wraps, which makes two lines of 40; the box then
    // takes the full 150, not the 140 of its longest line. At 50 even one word is too wide, so the
    // box stays at 60 with three lines, and centring puts it at (50 - 60) / 2 = -5.
    const struct {
        const char* what;
        FlexDirection direction;
        float width;
        Align align;
        const char* place;
    } cases[] = {
        {"a column has room", FlexDirection::Column, 400, Align::FlexStart, "0 0 220 40"},
        {"a narrow column", FlexDirection::Column, 150, Align::FlexStart, "0 0 150 80"},
        {"stretched in a column", FlexDirection::Column, 150, Align::Stretch, "0 0 150 80"},
        {"a column narrower than a word", FlexDirection::Column, 50, Align::Center, "-5 0 60 120"},
        {"a row has room", FlexDirection::Row, 400, Align::FlexStart, "0 0 220 40"},
        {"shrunk in a row", FlexDirection::Row, 150, Align::FlexStart, "0 0 150 80"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        // A new screen for each case, so that no style or size is left over from the case before.
        TextScreen s;
        s.root->Add(std::make_shared<Element>("parent"));
        s.root->Children()[0]->Style().Width(Px(c.width)).FlexDirection(c.direction).AlignItems(c.align);
        s.root->Children()[0]->Add(s.label);
        s.panel.Update();
        EXPECT_EQ(s.Place(), c.place);
    }
}

TEST(UiLayout, FollowsWhatChangesInsideATree)
{
    TextScreen s;
    const auto row = std::make_shared<Element>("row"), rest = std::make_shared<Element>("rest");
    // FlexStart keeps the row as wide as its content; a stretched row would hide the changes of
    // width below.
    row->Style().FlexDirection(FlexDirection::Row).AlignSelf(Align::FlexStart);
    rest->Style().Width(Px(10)).Height(Px(10));
    row->Add(s.label);
    row->Add(rest);
    s.root->Add(row);
    s.panel.Update();
    // 11 letters of 20 units and the 10 of "rest".
    EXPECT_EQ(row->Layout().box, (Rect{0, 0, 230, 40}));
    s.label->SetText("aa");
    s.panel.Update();
    // 2 * 20 + 10.
    EXPECT_EQ(row->Layout().box, (Rect{0, 0, 50, 40}));
    s.root->Style().FontSize(Px(20)); // inherited
    s.panel.Update();
    // At size 20 a letter takes 10 units: 2 * 10 + 10 wide, and one line of 20 high.
    EXPECT_EQ(row->Layout().box, (Rect{0, 0, 30, 20}));
    rest->Style().Display(Display::None);
    s.panel.Update();
    EXPECT_EQ(row->Layout().box, (Rect{0, 0, 20, 20}));
    // What is not displayed has NaN as its width, not 0, and NaN equals nothing, so it needs
    // isnan.
    EXPECT_TRUE(std::isnan(rest->Layout().box.width));
    rest->Remove();
    s.label->Remove();
    s.panel.Update();
    EXPECT_EQ(row->Layout().box, (Rect{}));
}

TEST(UiLayout, AChangedTreeLooksLikeANewOne)
{
    // A value that is listed twice is drawn more often: "display" gets "flex" in three of four
    // draws, so that "none" does not hide the tree too much of the time.
    const std::vector<std::pair<std::string, std::vector<std::string>>> properties = {
        {"width", {"auto", "50px", "170px", "50%"}},
        {"height", {"auto", "40px", "110px", "50%"}},
        {"min-width", {"0", "60px", "30%"}},
        {"max-height", {"none", "90px", "60%"}},
        {"aspect-ratio", {"none", "none", "1.5"}},
        {"margin", {"0", "5px", "5%"}},
        {"padding", {"0", "3px 9px", "5%"}},
        {"flex-direction", {"column", "row"}},
        {"flex-wrap", {"nowrap", "wrap"}},
        {"justify-content", {"flex-start", "center", "space-between"}},
        {"align-items", {"stretch", "center", "flex-end"}},
        {"flex-grow", {"0", "1", "0.3"}},
        {"flex-shrink", {"1", "0", "3"}},
        {"position", {"relative", "relative", "absolute"}},
        {"display", {"flex", "flex", "flex", "none"}},
        {"left", {"auto", "5px", "10%"}},
        {"bottom", {"auto", "5px", "10%"}},
        {"font-size", {"20px", "12px", "150%"}},
        {"white-space", {"normal", "nowrap"}},
    };
    using Styles = std::map<std::string, std::string>;
    // One property may come back from ReadStyle as several parts, as with the padding of "3px
    // 9px", so the parts are set one by one.
    const auto set = [](Element& element, const std::string& property, const std::string& text) {
        for (const auto& [part, value] : ReadStyle(property, text))
            element.Style().Set(part, value);
    };
    // Builds a binary tree in the order of the styles: the first label goes to the screen, and
    // label i to label (i - 1) / 2, so 1 and 2 lie in 0, 3 and 4 in 1, and 11 in 5. Both trees of
    // a comparison need this same order, as their boxes are compared by position.
    const auto make = [&](Panel& panel, std::span<const Styles> all) {
        std::vector<ElementPtr> made;
        for (const Styles& styles : all) {
            const auto label = std::make_shared<Label>();
            label->SetText("some words to wrap");
            for (const auto& [property, text] : styles)
                set(*label, property, text);
            (made.empty() ? panel.Open("screen", 0) : made[(made.size() - 1) / 2])->Add(label);
            made.push_back(label);
        }
        return made;
    };
    const auto boxesOf = [](Panel& panel, const std::vector<ElementPtr>& elements) {
        panel.Update();
        std::string boxes;
        for (const ElementPtr& element : elements) {
            const Rect& box = element->Layout().box;
            // Rounding to a tenth keeps tiny differences of float sums out of the comparison. As
            // text, the NaN of a hidden box also matches another NaN, which it would not as a
            // number.
            boxes += fmt::format("[{:.1f} {:.1f} {:.1f} {:.1f}]\n", box.x, box.y, box.width, box.height);
        }
        return boxes;
    };

    const Dice dice = EngineRandom().AsDice();
    for (int tree = 0; tree < 10; tree++) {
        std::array<Styles, 12> styles;
        Panel panel;
        const auto elements = make(panel, styles);
        for (int change = 0; change < 40; change++) {
            const int which = dice(12);
            const auto& [property, values] = properties[dice(static_cast<int>(properties.size()))];
            const std::string& value = values[dice(static_cast<int>(values.size()))];
            // Only the last value of a property is kept, so the fresh tree knows nothing of the
            // values before it, while the old one has gone through them all.
            styles[which][property] = value;
            set(*elements[which], property, value);
            Panel fresh;
            for (Panel* const one : {&panel, &fresh})
                one->SetWindow(1200 + 400 * (change % 3), 1200);
            // Stops at the first difference, since later changes build on the same tree and would
            // only repeat it.
            ASSERT_EQ(boxesOf(panel, elements), boxesOf(fresh, make(fresh, styles)))
                << fmt::format("tree {}, change {}: element {} got {}: {}", tree, change, which, property, value);
        }
    }
}

TEST(UiLayout, TellsWhoseGeometryIsAnother)
{
    Panel panel;
    std::string told;
    const auto outer = std::make_shared<Element>("outer"), inner = std::make_shared<Element>("inner");
    // The inner one subscribes first, so "outer" can't lead the text below merely because of the
    // order of subscribing.
    for (const ElementPtr& element : {inner, outer}) {
        element->On<GeometryChanged>([&told](GeometryChanged& e) {
            told += fmt::format("{} {}>{} ", e.target->Name(), e.before.width, e.after.width);
        });
    }
    outer->Style().Width(Px(100));
    outer->Add(inner);
    const auto screen = panel.Open("screen", 0);
    const auto after = [&](const std::function<void()>& change) {
        change();
        panel.Update();
        // Empties the text as well, so that a step sees its own events only.
        return std::exchange(told, "");
    };
    EXPECT_EQ(after([&] { screen->Add(outer); }), "outer 0>100 inner 0>100 "); // parents first
    EXPECT_EQ(after([&] { outer->Style().Width(Px(100)); }), "");
    // The 0.005 is kept back here but not lost: the next event of "outer" goes from 100, the width
    // last told, to 100.005.
    EXPECT_EQ(after([&] { outer->Style().Width(Px(100.005f)); }), ""); // nobody sees that
    EXPECT_EQ(after([&] { inner->Style().Width(Px(50)); }), "inner 100>50 ");
    // The padding lies within the 50 units, so the width stays and the event comes all the same.
    EXPECT_EQ(after([&] { inner->Style().Padding(Px(5)); }),
              "outer 100>100.005 inner 50>50 "); // other content boxes
    EXPECT_EQ(after([&] { outer->Style().Display(Display::None); }), "");
    // Hiding was silent, and coming back counts from 0 as on the first day.
    EXPECT_EQ(after([&] { outer->Style().Display(Unset); }), "outer 0>100.005 inner 0>50 ");
    EXPECT_EQ(after([&] {
                  outer->Remove();
                  screen->Add(outer);
              }),
              "outer 0>100.005 inner 0>50 "); // always after coming to the panel
}

TEST(UiLayout, HandlersThatNeverSettleWaitForTheNextFrame)
{
    LogLines log;
    Panel panel;
    const auto element = std::make_shared<Element>("restless");
    int rounds = 0;
    // Each round needs a height that differs from the last one; the same height again would let
    // the layout settle.
    element->On<GeometryChanged>([&](GeometryChanged&) { element->Style().Height(Px(static_cast<float>(++rounds))); });
    panel.Open("screen", 0)->Add(element);
    panel.Update();
    EXPECT_EQ(rounds, 16);
    panel.Update();
    // The second Update() goes on where the first one stopped and does 16 more rounds, yet the
    // warning below stands in the log once.
    EXPECT_EQ(rounds, 32);
    EXPECT_EQ(log.Text(), "Warning: Element #restless still changes after 16 rounds of layout; the next frame goes on");
}
