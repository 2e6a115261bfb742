/*
 * Checks how interface elements come by their places: the stage fitted into the window, layout
 * hints turned into styles, elements lent to another parent and put back, and the reports on
 * overlapping texts and drawing order. Most tests share a fixture with one open document in a wide
 * window. Where laid out boxes matter, the panel is updated first, because bounds come from that
 * pass; plain style values are read back without it. For input that can't be honoured, the tests
 * compare the number or the text of the captured log lines.
 */
#include "engine/ui/Inert.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/widgets/Label.hpp"
#include "game/ui/framework/CanonicalStage.hpp"
#include "game/ui/framework/LayoutApplier.hpp"
#include "game/ui/framework/MovedElements.hpp"
#include "game/ui/framework/SpriteBackground.hpp"
#include "game/ui/framework/TextOverflowReport.hpp"
#include "game/ui/framework/UiDiagnostics.hpp"
#include "game/ui/framework/UiSortTier.hpp"
#include "game/ui/framework/input/InputLayerStack.hpp"
#include "tests/support/LogLines.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {
Ui::ElementPtr Make(std::string name, Ui::ElementPtr parent)
{
    const auto element = std::make_shared<Ui::Element>(std::move(name));
    parent->Add(element);
    return element;
}

// The label is taken out of the flow and gets its left edge and width by hand, so that overlaps
// can be worked out on paper: left 100 and width 50.5 end at 150.5.
Ui::ElementPtr Say(std::string text, float left, float width, const Ui::ElementPtr& parent)
{
    const auto label = std::make_shared<Ui::Label>();
    label->SetText(std::move(text));
    label->SetClass("req-label");
    label->Style().Position(Ui::Position::Absolute).Left(Ui::Px(left)).Width(Ui::Px(width)).Height(Ui::Px(40));
    parent->Add(label);
    return label;
}

// The window is much wider than 4:3, so the free room beside the stage shows up in the numbers.
// `root` is opened from `panel`, which therefore has to stay declared before it.
class Stage : public testing::Test {
protected:
    Stage() { panel.SetWindow(2000, 600); }

    Ui::Panel panel;
    const Ui::ElementPtr root = panel.Open("screen", 0);
};
} // namespace

TEST_F(Stage, LiesInTheMiddleAndTakesTheFirstFrameThatIsKnown)
{
    LogLines log;
    const Ui::ElementPtr stage = CanonicalStage::GetOrCreate(root);
    // Nothing has been laid out yet, so there is no rectangle to give.
    EXPECT_FALSE(CanonicalStage::ScreenRect(*stage));
    panel.Update();
    // A 4:3 frame 600 high is 600 * 4 / 3 = 800 wide, which leaves (2000 - 800) / 2 = 600 on
    // either side.
    EXPECT_EQ(CanonicalStage::ScreenRect(*stage), (Rect{600, 0, 800, 600}));
    EXPECT_EQ(CanonicalStage::ContainedRect({2000, 600}), (Rect{600, 0, 800, 600}));
    EXPECT_EQ(log.Text(), "");

    // The stage was made without a frame, so the first one named is adopted and the later 1600 by
    // 1200 is not. Asking again gives the same stage instead of nesting a second one.
    EXPECT_EQ(CanonicalStage::GetOrCreate(root, DesignFrame{1280, 960}), stage);
    EXPECT_EQ(CanonicalStage::GetOrCreate(root, DesignFrame{1600, 1200}), stage);
    EXPECT_EQ(CanonicalStage::TryGetFrame(*stage)->Frame, (DesignFrame{1280, 960}));
    EXPECT_EQ(CanonicalStage::Find(Make("inside", stage)), stage);
    EXPECT_EQ(log.All().size(), 2u) << log.Text();

    const Ui::ElementPtr other = panel.Open("other", 1);
    CanonicalStage::GetOrCreate(other, DesignFrame{.Fit = LayoutFit::Fill});
    panel.Update();
    EXPECT_EQ(CanonicalStage::ScreenRect(*CanonicalStage::Find(other)), (Rect{0, 0, 2000, 600}));
}

// The expected boxes are in panel units, in which the stage measures 1600 by 1200 though it covers
// 800 by 600 pixels. Centred, a width of 200 starts at (1600 - 200) / 2 = 700, and at the far
// corner at 1600 - 200 = 1400. Between a left inset of 100 and a right one of 50 percent, 1600 -
// 100 - 800 = 700 remain.
TEST_F(Stage, HintsBecomePlaces)
{
    using enum LayoutAnchor;
    constexpr auto px = LayoutLength::Px;
    const Ui::ElementPtr stage = CanonicalStage::GetOrCreate(root);
    const struct {
        const char* what;
        LayoutHint hint;
        Rect box;
    } cases[] = {
        {"a plain rectangle", LayoutHint::PxRect(10, 20, 300, 40), {10, 20, 300, 40}},
        {"in the middle", {.Anchor = Center, .Width = px(200), .Height = px(100)}, {700, 550, 200, 100}},
        {"an inset wins on its own axis",
         {.Anchor = Center, .Width = px(200), .Height = px(100), .Left = px(10)},
         {10, 550, 200, 100}},
        {"at the far corner", {.Anchor = BottomRight, .Width = px(200), .Height = px(100)}, {1400, 1100, 200, 100}},
        {"between two insets",
         {.Height = px(50), .Left = px(100), .Right = LayoutLength::Percent(50)},
         {100, 0, 700, 50}},
        {"by its ratio", {.Width = px(200), .AspectRatio = LayoutAspectRatio(2, 1)}, {0, 0, 200, 100}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        LogLines log;
        const Ui::ElementPtr element = Make("element", stage);
        LayoutApplier::Apply(*element, c.hint);
        panel.Update();
        const Rect bound = element->Bound();
        // Only x is made relative to the stage, which begins at y = 0 in this wide window.
        EXPECT_EQ((Rect{bound.x - stage->Bound().x, bound.y, bound.width, bound.height}), c.box);
        EXPECT_EQ(log.Text(), "");
    }
}

TEST_F(Stage, WhatCannotBeHonouredIsTold)
{
    LogLines log;
    const Ui::ElementPtr element = Make("cell", root);
    LayoutApplier::Apply(
        *element,
        {.Width = LayoutLength::Px(1), .Height = LayoutLength::Px(1), .AspectRatio = LayoutAspectRatio(2, 1)});
    LayoutApplier::Apply(*element, {.Position = LayoutPosition::InFlow, .Top = LayoutLength::Px(5)});
    LayoutApplier::Apply(*element, {.Slice = {4, 4, 4, 4}, .Flow = LayoutFlow{.Gap = LayoutLength::Px(-4)}});
    LayoutApplier::ApplyGridPlacement(*element, {.CellWidth = LayoutLength::Px(9)}, {});
    EXPECT_EQ(log.All().size(), 5u) << log.Text();

    // An unset length falls back to the 2 passed in, while a percentage goes through as it is. The
    // two percentage calls share `warned` and so add one line between them; the point that can't
    // be resolved adds another, which makes 5 + 2 = 7.
    bool warned = false;
    EXPECT_EQ(LayoutApplier::ShadowInset({}, 2, "Shadow", "no shadow", warned), Ui::Px(2));
    for (int i = 0; i < 2; ++i)
        EXPECT_EQ(LayoutApplier::ShadowInset(LayoutLength::Percent(10), 2, "Shadow", "no shadow", warned),
                  Ui::Percent(10));
    // A missing inset counts as 0, but a percentage can't be turned into a point.
    EXPECT_EQ(LayoutApplier::TryResolvePoint({.Left = LayoutLength::Px(12)}, "Money", "none"), (Vec2{12, 0}));
    EXPECT_FALSE(LayoutApplier::TryResolvePoint({.Top = LayoutLength::Percent(1)}, "Money", "none"));
    EXPECT_EQ(log.All().size(), 7u) << log.Text();
}

TEST_F(Stage, CellsOfAGrid)
{
    const Ui::ElementPtr element = Make("cell", root);
    // Columns and rows count from 0: column 2 starts at 2 * 40 = 80 pixels, row 3 at 3 * 25 = 75
    // percent. Two columns are 80 wide, and the row span left out counts as one.
    LayoutApplier::ApplyGridPlacement(*element,
                                      {.CellWidth = LayoutLength::Px(40), .CellHeight = LayoutLength::Percent(25)},
                                      {.Column = 2, .Row = 3, .ColumnSpan = 2});
    EXPECT_EQ(element->Style().Left(), Ui::Px(80));
    EXPECT_EQ(element->Style().Top(), Ui::Percent(75));
    EXPECT_EQ(element->Style().Width(), Ui::Px(80));
    EXPECT_EQ(element->Style().Height(), Ui::Percent(25));
}

TEST_F(Stage, MovedElementsGoBackWhereTheyWere)
{
    const Ui::ElementPtr old = Make("old", root);
    const Ui::ElementPtr box = Ui::Box("enhanced");
    root->Add(box);
    std::vector<Ui::ElementPtr> elements;
    for (const char* name : {"a", "b", "c", "d"}) {
        elements.push_back(Make(name, old));
        elements.back()->Style().Left(Ui::Px(5)).Width(Ui::Px(7));
    }
    MovedElements moved;
    // The order matters. By the time d leaves, a and b are gone and its index is 1. Putting
    // elements back at such indices in the order of moving would give a, d, c, b; going backwards
    // gives a, b, c, d. The last argument decides whether the width is cleared as well as the left
    // inset.
    moved.Move(elements[1], box, "button", false);
    moved.Move(elements[0], box, "button", true);
    moved.Move(elements[3], box, "button", true);
    EXPECT_EQ(elements[1]->Style().Left(), Ui::Unset);
    EXPECT_EQ(elements[1]->Style().Width(), Ui::Px(7));
    EXPECT_EQ(elements[0]->Style().Width(), Ui::Unset);
    // Restoring brings back the styles from before the move, so what was set in between has to
    // vanish.
    elements[1]->Style().Translate(Ui::Px(1), Ui::Px(1));

    moved.RestoreAll();
    EXPECT_EQ(std::vector(old->Children().begin(), old->Children().end()), elements);
    EXPECT_FALSE(elements[1]->HasClass("button"));
    EXPECT_EQ(elements[1]->Style().Translate(), Ui::Unset);
    EXPECT_EQ(elements[0]->Style().Width(), Ui::Px(7));
}

TEST_F(Stage, MovedElementsWithoutAWayBackAreDropped)
{
    const Ui::ElementPtr box = Ui::Box("enhanced");
    MovedElements moved;
    {
        // The test's only pointer to the old parent ends with this block, so there is no place to
        // return to and the element just leaves the box.
        const auto old = std::make_shared<Ui::Element>();
        moved.Move(Make("a", old), box, "button", false);
    }
    moved.RestoreAll();
    EXPECT_TRUE(box->Children().empty());
}

TEST_F(Stage, ThingsLieAboveTheMiddleOfTheirCellsAndNeverAboveTheCell)
{
    const Sprite thing{.texture = std::make_shared<Texture>("thing", Image{10, 60, std::vector<Pixel>(600)})};
    // The picture is 60 high. In a cell of 100, centring would put its top at 20, and it is
    // expected higher, at 10. In a cell of 40, centring would give -10, so the top stops at 0.
    for (const auto& [cellHeight, top] : {std::pair(100.f, 10.f), {40.f, 0.f}}) {
        Ui::Element cell;
        SpriteBackground::SetNativeSizeRaised(cell, thing, cellHeight);
        EXPECT_EQ(cell.Style().BackgroundPosition(), Ui::Lengths(Ui::Percent(50), Ui::Px(top))) << cellHeight;
    }
}

TEST(UiSortTier, TellsWhichDocumentsShareAnOrder)
{
    const std::vector<UiSortTier::Layer> layers{{"A", 0}, {"", 1}, {"C", 0}, {"B", 1}, {"D", 2}};
    EXPECT_EQ(
        UiSortTier::FindConflicts(layers),
        (std::vector<std::string>{"sortingOrder 0 is shared by A, C", "sortingOrder 1 is shared by <unnamed>, B"}));
}

TEST(UiDiagnostics, ListsWhatIsDrawnOnTopOfWhat)
{
    Ui::Panel panel;
    EXPECT_TRUE(UiDiagnostics::Describe({}, panel).ends_with("DRAWING (topmost last)\n  (nothing enabled)\n"));
    // Opened in the opposite order to the one expected, so the listing has to follow the sort
    // number and not the time of opening.
    panel.Open("menu", 2);
    panel.Open("road", -1);
    panel.Open("hidden", 0)->Style().Display(Ui::Display::None);
    EXPECT_TRUE(UiDiagnostics::Describe({}, panel).ends_with("  document   road                           sort -1\n"
                                                             "  document   menu                           sort 2\n"));
}

TEST_F(Stage, TextsThatOverlapAreToldOnce)
{
    // Entries outlive a single test, so the list is emptied first.
    TextOverflowReport::Clear();
    LogLines log;
    Say("Bread", 0, 103, root);
    Say("and", 100, 50.5f, root);
    Say("soup\nand more", 150, 50, root);
    const Ui::ElementPtr button = Make("button", root);
    button->Style().Position(Ui::Position::Absolute).Left(Ui::Px(190)).Width(Ui::Px(50)).Height(Ui::Px(50));
    // Each check is asked for twice, before any layout exists. The findings come only after the
    // update and the timers, and each is listed once.
    for (int i = 0; i < 2; ++i) {
        TextOverflowReport::CheckRows(root, false);
        TextOverflowReport::CheckRightEdge(root, 198, "req-label");
        TextOverflowReport::CheckLabelsAgainstSiblings(root, "req-label");
    }
    panel.Update();
    panel.RunTimers(0.11);

    std::string found;
    for (const TextOverflowReport::Entry& entry : TextOverflowReport::Entries())
        found += entry.Kind + ": " + entry.Text + ": " + entry.Detail + "\n";
    // Bread ends at 103 and the next text starts at 100: 3 px. The half pixel between 150.5 and
    // 150 isn't told. The soup ends at 150 + 50 = 200, beyond 198, and reaches 10 px into the
    // button at 190. The button itself ends at 240 but lacks the class that the edge check looks
    // for.
    EXPECT_EQ(found, "collision: Bread | and: overlaps by 3 px\n"
                     "line: soup\nand more: ends at 200, the panel at 198\n"
                     "collision: soup\nand more | button: overlaps by 10 px\n");
    // The entry keeps the real line break, while the log writes it as a backslash and an n.
    EXPECT_NE(log.Text().find("\"soup\\nand more\""), std::string::npos);
}
