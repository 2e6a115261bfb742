/*
 * Checks the touch buttons beside the picture: where they lie, when they hide and what a press on
 * them gives. The view stands on a bare panel with no game behind it. A test sets the mouse, the
 * touch state or the window, calls Show() to refresh and lay out, and then looks or presses with a
 * finger. Arrow presses and the grid toggle are read back from the shared touch state, while blows
 * and moves come as signals of the view.
 */
#include "game/ui/travel/TouchControlsView.hpp"

#include "engine/ui/Panel.hpp"
#include "engine/ui/style/StyleSheet.hpp"
#include "engine/ui/widgets/Label.hpp"
#include "game/ui/framework/CanonicalStage.hpp"
#include "game/ui/framework/IPointer.hpp"
#include "game/ui/travel/pieces/PortraitRingView.hpp"
#include "tests/support/Hand.hpp"
#include "tests/support/ScriptedDialogs.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {

class Fingers final : public IPointer {
public:
    // Pointing stays possible throughout. Only the presence of a mouse changes, and that alone
    // hides the arrows.
    PointerState Now() const override { return {.IsPresent = hasMouse, .CanPoint = true}; }

    bool hasMouse = false;
};

/// A panel of 1600 by 1200 with a bar of 300 on each side.
class TouchControls : public testing::Test {
protected:
    TouchControls()
    {
        // The members, the controls among them, are built before this body runs, so the window
        // gets its size after them.
        panel.SetWindow(2200, 1200);
        panel.AddSheet(Ui::StyleSheet::Load("base.css"));
        panel.Update();
    }

    Rect PlaceOf(std::string_view name) const { return finger.Find(name)->Bound(); }
    // Refresh chooses and places the buttons, and the update lays them out. Bounds read between
    // the two would be stale.
    void Show(TouchControlsView::Around around)
    {
        controls.Refresh(around);
        panel.Update();
    }

    Ui::Panel panel;
    Hand finger{panel, true};
    std::shared_ptr<Fingers> pointer = std::make_shared<Fingers>();
    std::shared_ptr<TouchInputState> touch = std::make_shared<TouchInputState>();
    Ui::ElementPtr root = panel.Open("screen", 0), stage = CanonicalStage::GetOrCreate(root);
    // Members are built in the order they are declared, so this has to stay below the touch state,
    // the pointer, the root and the stage it is given.
    TouchControlsView controls{{touch, pointer, std::make_shared<ScriptedDialogs>()}, root, stage};
};

} // namespace

TEST_F(TouchControls, StandBesideTheOldScreen)
{
    Show({});
    // The right bar runs from 1900 to 2200, and 2010 plus half of 80 is its middle, 2050. On the
    // left the pair at 30 and 190 lies evenly about 150.
    EXPECT_EQ(PlaceOf("#touchpad_72"), (Rect{2010, 540, 80, 80}));
    EXPECT_EQ(PlaceOf("#touchpad_80"), (Rect{2010, 700, 80, 80}));
    EXPECT_EQ(PlaceOf("#touchpad_75"), (Rect{30, 620, 80, 80}));
    EXPECT_EQ(PlaceOf("#touchpad_77"), (Rect{190, 620, 80, 80}));
    EXPECT_FALSE(finger.Sees("#touch-grid"));

    Show({.BandTop = 0.75f});
    EXPECT_FALSE(controls.ShowsArrows()) << "the old ones are larger there";
    panel.SetWindow(2600, 1200); // bars of 500
    panel.Update();
    Show({.BandTop = 0.75f}); // all together below on the left
    // The middle of a bar of 500 is 250, which is 190 plus half of 120. The lower row ends at
    // 1170, 30 above the edge of the window.
    EXPECT_EQ(PlaceOf("#touchpad_72"), (Rect{190, 930, 120, 120}));
    EXPECT_EQ(PlaceOf("#touchpad_77"), (Rect{310, 1050, 120, 120}));

    pointer->hasMouse = true;
    Show({});
    EXPECT_FALSE(finger.Sees("#touchpad_72"));
    EXPECT_FALSE(controls.ShowsArrows());
    pointer->hasMouse = false;
    panel.SetWindow(1800, 1200); // bars of 100
    panel.Update();
    Show({});
    EXPECT_FALSE(finger.Sees("#touchpad_72"));
}

TEST_F(TouchControls, ATapCountsAndAHoldLasts)
{
    Show({});
    finger.Click("#touchpad_72");
    // The finger is already up when the action is asked for. The tap is kept for one reading and
    // then gone, whereas a held button answers at every reading.
    EXPECT_EQ(touch->TakeTouchAction(), 72);
    EXPECT_EQ(touch->TakeTouchAction(), -1);
    finger.PointAt("#touchpad_75");
    finger.Press();
    EXPECT_EQ(touch->TakeTouchAction(), 75);
    EXPECT_EQ(touch->TakeTouchAction(), 75);
    finger.Release();
    EXPECT_EQ(touch->TakeTouchAction(), -1);
}

TEST_F(TouchControls, OldFightsGetWhatTheyCanUse)
{
    std::string heard;
    // The handlers stay connected for as long as this array lives.
    const Connection handlers[] = {
        controls.MeleeRequested.Connect([&](bool thrusts) { heard += thrusts ? "thrust " : "swing "; }),
        controls.MoveRequested.Connect([&] { heard += "move "; })};
    Show({.InFight = true});
    EXPECT_FALSE(finger.Sees("#touch-thrust"));
    touch->CursorContext = TouchInputState::Context::Target;
    Show({.InFight = true});
    finger.Click("Thrust");
    finger.Click("Swing");
    // An armed action takes the place of both blows on one button, and pressing it is heard as a
    // thrust. That is the third word in the list below.
    touch->ArmedAction = "Shoot";
    touch->IsAccepted = true;
    Show({.InFight = true});
    EXPECT_FALSE(finger.Sees("Swing"));
    finger.Click("Shoot");
    touch->CursorContext = TouchInputState::Context::Ground;
    touch->ArmedAction.clear();
    Show({.InFight = true});
    finger.Click("Move");
    EXPECT_EQ(heard, "thrust swing thrust move ");
    finger.Click("#touch-grid");
    EXPECT_TRUE(touch->TakeGridToggle());
    Show({.InFight = true, .IsEnhancedFight = true});
    EXPECT_FALSE(finger.Sees("Move"));
    EXPECT_FALSE(finger.Sees("#touchpad_72"));
}

TEST_F(TouchControls, LongWordsStayOnTheirButtons)
{
    touch->CursorContext = TouchInputState::Context::Target;
    touch->IsAccepted = true;
    for (const char* word : {"Use", "Throw it over one of them"}) {
        touch->ArmedAction = word;
        Show({.InFight = true});
        // The cast is not checked, so this id has to stay on a label.
        const auto& button = static_cast<const Ui::Label&>(*finger.Find("#touch-thrust"));
        EXPECT_LE(button.Width(word), button.Content().width);
    }
}

TEST_F(TouchControls, ALongPressStaysWhereItIs)
{
    EnhancedTouchHold hold(0.5, 8);
    EXPECT_FALSE(hold.Tick({.Serial = 1, .IsDown = true}, 0));
    // Both limits still count: half a second is long enough and a slip of 8 is allowed.
    EXPECT_TRUE(hold.Tick({.Serial = 1, .IsDown = true, .Position = {8, 0}}, 0.5));
    EXPECT_FALSE(hold.Tick({.Serial = 2, .IsDown = true}, 0.6)) << "a new press begins anew";
    // Held for 0.6 seconds, which would do, so it is the slip of 9 that refuses it.
    EXPECT_FALSE(hold.Tick({.Serial = 2, .IsDown = true, .Position = {9, 0}}, 1.2)) << "it has slipped";
}

TEST_F(TouchControls, CoinsRepaintWhatHasChanged)
{
    const auto head = std::make_shared<Ui::Element>("head");
    root->Add(head);
    const Ui::ElementPtr ring = PortraitRingView::Coin(*head);
    EXPECT_EQ(head->Children().front(), ring);
    PortraitRingView::SetCoin(*head, {.Stamina = 0.5, .Health = 0.25}, RingVariant::Acted);
    panel.Update();
    EXPECT_TRUE(head->HasClass("enhanced-ring--acted"));
    // Taken after the layout has settled. Setting the same values again must leave this unchanged,
    // or the coins would be repainted without need.
    const auto looks = panel.Looks();
    PortraitRingView::SetCoin(*head, {.Stamina = 0.5, .Health = 0.25}, RingVariant::Acted);
    panel.Update();
    EXPECT_EQ(panel.Looks(), looks);
    PortraitRingView::SetCoin(*head, {.Stamina = 0.5}, RingVariant::Down);
    EXPECT_FALSE(head->HasClass("enhanced-ring--acted"));
    EXPECT_NE(panel.Looks(), looks);
}

} // namespace Quillmere
