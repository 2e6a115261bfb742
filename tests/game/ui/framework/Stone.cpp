/*
 * Checks the stone art on a headless screen: the frame drawn around a panel with its straps, the
 * plate under a button, and the arithmetic for joining rectangles and darkening stone. The frame
 * is drawn first and strapped after, and both steps are repeated to see that pieces are kept and
 * spare straps vanish.
 */
#include "game/ui/framework/stone/EnhancedArt.hpp"
#include "game/ui/framework/stone/EnhancedSheet.hpp"
#include "game/ui/framework/stone/StoneButton.hpp"
#include "game/ui/framework/stone/StoneFrame.hpp"
#include "game/ui/framework/templates/StonePlate.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/LogLines.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

struct Stone : testing::Test {
    HeadlessGame game;
    const std::shared_ptr<EnhancedArt> art = game.services.Share<EnhancedArt>();
    const Ui::ElementPtr screen = game.panel.Open("screen", 0);

    int ShownStraps()
    {
        // Display is resolved in a frame, so one has to run before the straps are counted. Hidden
        // ones may still be among the elements, hence the look at display.
        game.Frames(1);
        return static_cast<int>(screen
                                    ->FindAll([](const Ui::Element& element) {
                                        return element.HasClass("enhanced-strap") &&
                                               element.Resolved().display != Ui::Display::None;
                                    })
                                    .size());
    }
};

} // namespace

TEST_F(Stone, FramesAPartOfAScreen)
{
    const auto panel = std::make_shared<Ui::Element>("panel");
    screen->Add(panel);
    StoneFrame frame(art, screen, panel);
    const Rect outer{100, 100, 400, 300};
    frame.Draw(outer, 20);
    game.Frames(1);
    const Ui::ElementPtr picture = game.hand.Find("#enhanced_stone_frame");
    // The picture reaches 32 beyond the outer edge on every side: 100 - 32 is 68, 400 + 64 is 464
    // and 300 + 64 is 364.
    EXPECT_EQ(picture->Bound(), (Rect{68, 68, 464, 364}));
    EXPECT_EQ(screen->Children().back(), panel) << "it lies beneath the panel";
    const Ui::ElementPtr piece = picture->Children().front();
    frame.Draw(outer, 20);
    EXPECT_EQ(picture->Children().front(), piece) << "it is painted once";

    // Places count from the corner of the picture at 68, so y 42 is 110 on the screen, in the
    // middle of the 20 wide border. Image rows count up from the bottom of a piece, hence Bottom()
    // - y.
    const auto at = [&](int x, int y) {
        for (const Ui::ElementPtr& each : picture->Children()) {
            const Rect& box = each->Layout().box;
            const Vec2 place{static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f};
            const Image& image = each->Style().BackgroundImage()->Find().texture->Pixels();
            if (box.Contains(place))
                return image.pixels[static_cast<std::size_t>(box.Bottom() - place.y) * image.width +
                                    static_cast<std::size_t>(place.x - box.x)];
        }
        return Pixel();
    };
    EXPECT_EQ(at(200, 42).a, 255) << "stone";
    EXPECT_EQ(at(200, 150).a, 0) << "the panel shows";
    EXPECT_GT(at(200, 340).a, at(200, 28).a) << "its shadow falls down";

    std::vector<StoneFrame::Spot> spots;
    StoneFrame::AddSides(spots, outer, 20, {});
    StoneFrame::AddMiddle(spots, outer, {300, 20});
    ASSERT_EQ(spots.size(), 10u);
    // 110 is the top edge at 100 and half the border of 20.
    EXPECT_EQ(spots.front(), (StoneFrame::Spot{{160, 110}, true}));
    frame.Strap(spots, 20);
    EXPECT_EQ(ShownStraps(), 10);
    spots.resize(4);
    frame.Strap(spots, 20);
    EXPECT_EQ(ShownStraps(), 4);
    // Takes away the picture and the straps alike, so the panel is the one child left.
    frame.Release();
    EXPECT_EQ(screen->Children().size(), 1u);
}

TEST_F(Stone, LiesUnderAButtonUntilItIsTakenAway)
{
    const auto button = std::make_shared<Ui::Element>("button");
    screen->Add(button);
    EXPECT_EQ(StoneButton::Dress(*button, *art)->Parent(), button.get());
    StoneButton::Undress(*button);
    EXPECT_TRUE(button->Children().empty());
}

TEST_F(Stone, ArtThatIsMissingIsSaidOnce)
{
    LogLines log;
    EXPECT_FALSE(art->Find("cheese"));
    EXPECT_FALSE(art->Find("cheese"));
    EXPECT_EQ(log.All().size(), 1u) << log.Text();
}

TEST(EnhancedSheet, JoinsRectangles)
{
    // An empty rectangle must not count: joined like any other it would stretch the result to {0,
    // 0, 15, 15}.
    EXPECT_EQ(EnhancedSheet::Union({}, {5, 5, 10, 10}), (Rect{5, 5, 10, 10}));
    EXPECT_EQ(EnhancedSheet::Union({0, 0, 10, 10}, {5, 5, 10, 10}), (Rect{0, 0, 15, 15}));
}

TEST(StonePlate, LettersCanBeReadOnTheStoneOfAnyCopy)
{
    const auto plateOf = [](std::uint8_t grey) {
        const Image button{20, 20, std::vector<Pixel>(400, Pixel{grey, grey, grey, 255})};
        return StonePlate::Cut(button, 2, 2).pixels.front().r;
    };
    // Bright stone is darkened far more than dull stone: 250 falls to 104, but 100 only to 64.
    EXPECT_EQ(plateOf(250), 104);
    EXPECT_EQ(plateOf(100), 64);
}
