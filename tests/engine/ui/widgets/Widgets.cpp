/*
 * Drives a slider and a scroll view through a Hand, which plays a mouse or, when given true, a
 * finger, and reads the outcome from values, offsets and clicked rows. Changes to the tree or to
 * styles reach the layout at the panel's next Update, so that call stands between a change and
 * what relies on its places. ListScreen is the common ground of the scroll tests: ten buttons that
 * write their numbers to one string.
 */
#include "engine/ui/widgets/Button.hpp"
#include "engine/ui/widgets/ScrollView.hpp"
#include "engine/ui/widgets/Slider.hpp"
#include "tests/support/Hand.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using namespace Quillmere::Ui;

TEST(Slider, FollowsThePointerAndTellsEachNewValue)
{
    Panel panel;
    Hand hand(panel);
    const auto slider = std::make_shared<Slider>("volume");
    std::string told;
    slider->OnChange([&](float value) { told += fmt::format("{:.2f} ", value); });
    slider->On<CaptureLost>([&](CaptureLost&) { told += "done "; });
    slider->Style().Position(Position::Absolute).Left(Px(100)).Width(Px(220)).Height(Px(20));
    panel.Open("screen", 0)->Add(slider);
    panel.Update();

    // The slider already stands at 0, so this tells nothing.
    slider->SetValue(0); // as it is
    slider->SetValue(0.3f);
    // The knob's middle runs from 110 to 310. The slider's own middle at 210 therefore gives 0.50,
    // and 160 gives (160 - 110) / 200 = 0.25. The pointer's height plays no part during the drag.
    hand.PointAt("#volume");
    hand.Press(PointerButton::Secondary); // and is held
    hand.Press();
    hand.Move({310, 500}); // the knob's middle is at the end
    // Beyond the end the value stays at 1, so it isn't told a second time.
    hand.Move({900, 10});
    hand.Move({160, 10});
    hand.Release();
    hand.Move({200, 10});
    EXPECT_EQ(told, "0.30 0.50 1.00 0.25 done ");

    slider->SetEnabled(false);
    hand.Press();
    hand.Release();
    EXPECT_EQ(slider->Value(), 0.25f);
}

// The click handlers of the rows keep a pointer to this object, so it must stay where it was built
// and not be copied.
struct ListScreen {
    Panel panel;
    std::shared_ptr<ScrollView> view = std::make_shared<ScrollView>("list");
    std::string clicked;

    /// Ten rows of 100 units in a view of 300, with room for a bar at the right.
    ListScreen()
    {
        view->Style().Width(Px(400)).Height(Px(300)).PaddingRight(Px(20));
        for (int i = 0; i < 10; ++i) {
            const auto row = std::make_shared<Button>(fmt::format("row{}", i));
            row->Style().Height(Px(100));
            row->OnClick([this, i](Click&) { clicked += std::to_string(i); });
            view->Add(row);
        }
        panel.Open("screen", 0)->Add(view);
        panel.Update();
    }
    const Element& Row(int i) const { return *view->Children().at(static_cast<std::size_t>(i)); }
};

TEST(ScrollView, HasRoomForAllAndShowsAPart)
{
    ListScreen s;
    Hand hand(s.panel);
    EXPECT_EQ(s.Row(9).Layout().box, (Rect{0, 900, 380, 100})); // not shrunk
    // The rows need 1000 and the view shows 300, which leaves 700 as the greatest offset.
    s.view->SetOffset(9999);
    EXPECT_EQ(s.view->Offset(), 700);
    s.view->ScrollTo(s.Row(5)); // from below: to the top
    EXPECT_EQ(s.view->Offset(), 500);
    s.view->ScrollTo(s.Row(6));
    EXPECT_EQ(s.view->Offset(), 500); // in view already
    // Row 8 ends at 900, so 900 - 300 = 600 is the smallest move that shows it whole.
    s.view->ScrollTo(s.Row(8));
    EXPECT_EQ(s.view->Offset(), 600);

    EXPECT_EQ(s.panel.WhyNoClick(s.Row(3)), "Button #row3 lies outside of ScrollView #list, which cuts it off");
    hand.Click("#row7");
    EXPECT_EQ(s.clicked, "7");
    // Two notches back take 240 off the offset, 120 each.
    hand.Wheel(-2);
    EXPECT_EQ(s.view->Offset(), 360);

    // Four rows need 400, so the offset of 360 lies beyond the new end of 100 and Update has to
    // pull it back.
    while (s.view->Children().size() > 4) // what is left needs less room
        s.view->Children().back()->Remove();
    s.panel.Update();
    EXPECT_EQ(s.view->Offset(), 100);
}

TEST(ScrollView, BringsARowIntoViewOnceItHasItsPlace)
{
    ListScreen s;
    const ElementPtr list = s.view;
    for (int i = 0; i < 5; ++i) { // above it
        const auto row = std::make_shared<Element>("new");
        row->Style().Height(Px(100));
        list->Insert(0, row);
    }
    // The new rows have no layout yet, so the wish has to wait for Update. Row 14 then ends at
    // 1500, and 1500 - 300 = 1200.
    s.view->ScrollTo(s.Row(14));
    s.panel.Update();
    EXPECT_EQ(s.view->Offset(), 1200);

    list->Style().Display(Display::None);
    s.panel.Update();
    // While the list isn't displayed, its rows have no place to scroll to. None of these calls may
    // leave an offset that spoils the list when it comes back.
    s.view->ScrollTo(s.Row(0));
    s.view->SetOffset(Geometry::None); // the place of a row that has none
    s.view->ScrollTo(s.Row(0));
    s.panel.Update();
    list->Style().Display(Display::Flex);
    s.panel.Update();
    EXPECT_EQ(s.view->Offset(), 0);
}

TEST(ScrollView, ARowInThePaddingIsClickedThoughItComesIntoViewWithTheFocus)
{
    ListScreen s;
    s.view->Style().Padding(Px(20));
    for (const ElementPtr& row : s.view->Children())
        row->On<FocusIn>([&s, row = row.get()](FocusIn&) { s.view->ScrollTo(*row); });
    s.panel.Update();
    Hand hand(s.panel);
    // With the padding the rows start at 20, so row 2 reaches from 220 to 320 and is cut off at
    // 300. The focus scrolls it between press and release, and the click must still go to row 2.
    hand.Move({100, 290}); // on the last row in view
    hand.Press();
    hand.Release();
    EXPECT_EQ(s.clicked, "2");
}

TEST(ScrollView, AFingerMovesASliderSideways)
{
    ListScreen s;
    const auto slider = std::make_shared<Slider>("volume");
    slider->Style().Height(Px(60));
    s.view->Insert(0, slider);
    s.panel.Update();
    Hand finger(s.panel, true);
    finger.Move({30, 30});
    finger.Press();
    // The way is 320 sideways against 15 down, so the slider takes it and the list stays.
    finger.Move({350, 45});
    EXPECT_EQ(slider->Value(), 1);
    finger.Release();

    finger.Move({190, 50});
    // A press at the middle must not cost the slider its value: once the finger turns out to
    // scroll, it has to stand at 1.
    finger.Press();
    finger.Move({190, 10}); // scrolls, and the slider stands as before
    finger.Release();
    EXPECT_EQ(slider->Value(), 1);
    EXPECT_EQ(s.view->Offset(), 40);
}

TEST(ScrollView, AFingerScrollsOrTaps)
{
    ListScreen s;
    Hand finger(s.panel, true);
    finger.Move({100, 250});
    finger.Press();
    // 9 units are still a slip of the finger, so the release counts as a click.
    finger.Move({100, 241});
    finger.Release();
    EXPECT_EQ(s.clicked, "2");
    EXPECT_EQ(s.view->Offset(), 0);
    s.panel.SetWindow(1600, 1200, 400); // a phone's glass: 25 pixels slip as easily
    finger.Move({100, 250});
    finger.Press();
    finger.Move({100, 230});
    finger.Release();
    EXPECT_EQ(s.clicked, "22");
    s.panel.SetWindow(1600, 1200);

    finger.Move({100, 250});
    finger.Press();
    finger.Move({100, 200});
    finger.Move({100, 130});
    finger.Release();
    EXPECT_EQ(s.clicked, "22");
    EXPECT_EQ(s.view->Offset(), 120);
}

TEST(ScrollView, TheBarIsDragged)
{
    ListScreen s;
    Hand hand(s.panel);
    hand.Move({390, 10}); // the knob is 90 high, on a way of 210
    hand.Press();
    hand.Move({390, 900});
    EXPECT_FLOAT_EQ(s.view->Offset(), 700);
    hand.Move({390, 800}); // still beyond the end
    EXPECT_FLOAT_EQ(s.view->Offset(), 700);
    // The knob was grabbed 10 below its top, so its top is now at 105. That is half of its way of
    // 210, and half of 700 is 350.
    hand.Move({390, 115});
    EXPECT_FLOAT_EQ(s.view->Offset(), 350);
    hand.Release();
    hand.Move({390, 10});
    EXPECT_FLOAT_EQ(s.view->Offset(), 350);
    // At offset 350 the knob covers 105 to 195, so a press at 10 misses it.
    hand.Press(); // beside the knob: it comes
    hand.Release();
    EXPECT_EQ(s.view->Offset(), 0);
}
