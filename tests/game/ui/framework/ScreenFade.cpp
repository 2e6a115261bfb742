/*
 * Lays the fade over a headless game and reads single pixels of its picture to see what is
 * covered. A test starts a fade, a cut or a wipe as a task, moves time on by frames or seconds,
 * and checks colours on the way and at the end. One picture element plays both screens: repainting
 * it is the change that a cut or wipe has to hide.
 */
#include "game/ui/framework/ScreenFade.hpp"

#include "engine/base/Errors.hpp"
#include "engine/ui/Panel.hpp"
#include "tests/support/HeadlessGame.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {
constexpr Pixel Red{255, 0, 0, 255}, Blue{0, 0, 255, 255}, Dark{0, 0, 0, 255};

/// A window of 240 by 108 pixels that is all red. The old screen lies from 48 to 192 in it.
class Covered : public testing::Test {
protected:
    Covered() { Paint({1, 0, 0, 1}); }
    void Paint(Rgba color) { picture->Style().BackgroundColor(color); }
    Pixel At(int x, int y)
    {
        const Image screen = game.Picture();
        return screen.pixels[y * screen.width + x];
    }
    // The change waits three updates before it paints, so a cut or wipe has a stretch in which the
    // old picture must stay.
    IScreenFade::Change PaintBlue()
    {
        return [this]() -> Task<> {
            co_await NextUpdate(3);
            Paint({0, 0, 1, 1});
        };
    }

    HeadlessGame game{{}, 240, 108};
    const Ui::ElementPtr picture = game.panel.Open("picture", 0);
    IScreenFade& fade = game.services.Get<IScreenFade>();
};
} // namespace

TEST_F(Covered, GoesDarkAndComesBack)
{
    const double start = FrameLoop::Current().Now().realSeconds;
    const DarknessPtr dark = game.Finish(fade.FadeOutAsync({}, 0.5f));
    // 33 frames of a sixtieth are 0.55 seconds: the half second asked for and a little more for
    // the frames around it.
    EXPECT_NEAR(FrameLoop::Current().Now().realSeconds - start, 33.0 / 60, 0.05);
    game.Frames(1);
    EXPECT_EQ(At(120, 50), Dark);

    const Task<> back = dark->LiftAsync();
    game.Play(0.25);
    EXPECT_NEAR(At(120, 50).r, 128, 10);
    game.Finish(back);
    game.Frames(1);
    EXPECT_EQ(At(120, 50), Red);
}

TEST_F(Covered, GoesDarkInTheSameTimeWhereFewFramesAreDrawn)
{
    // The frames differ but the time hardly does: 34 at 60 are 0.57 seconds, 18 at 30 are 0.6 and
    // 8 at 12 are 0.67.
    for (const auto& [framesASecond, most] : {std::pair(60, 34), {30, 18}, {12, 8}}) {
        SCOPED_TRACE(framesASecond);
        const Task<DarknessPtr> dark = fade.FadeOutAsync({}, 0.f);
        int frames = 0;
        for (; !dark.IsDone(); frames++)
            game.Frames(1, 1.0 / framesASecond);
        EXPECT_LE(frames, most);
        EXPECT_GE(frames, most - 1);
    }
}

TEST_F(Covered, NoTimeIsNoFrame)
{
    // A zero is not the same as {}: both tasks are done within the call, before a frame has run.
    const Task<DarknessPtr> out = fade.FadeOutAsync(0.f, 0.f);
    ASSERT_TRUE(out.IsDone());
    EXPECT_TRUE(out.Result()->LiftAsync().IsDone());
}

TEST_F(Covered, ADarknessLiftsWhenNobodyKeepsIt)
{
    const auto fails = [this]() -> Task<> {
        // The coroutine holds the one reference, so the throw that unwinds it also gives up the
        // darkness.
        const DarknessPtr dark = co_await fade.FadeOutAsync();
        co_await NextUpdate();
        throw Errors::NotFound("No such picture.");
    };
    EXPECT_THROW(game.Finish(Start(fails)), Errors::NotFound);
    game.Play(1);
    EXPECT_EQ(At(120, 50), Red);

    // Whoever comes later takes it over.
    DarknessPtr first = game.Finish(fade.FadeOutAsync()), second = game.Finish(fade.FadeOutAsync());
    first = nullptr;
    game.Play(1);
    EXPECT_EQ(At(120, 50), Dark);
    second = nullptr;
    game.Play(0.2);
    const DarknessPtr third = game.Finish(fade.FadeOutAsync()); // while that one still lifts
    game.Play(1);
    EXPECT_EQ(At(120, 50), Dark);
}

TEST_F(Covered, ACutKeepsTheOldPictureUntilTheChangeIsMade)
{
    const Task<> cut = fade.CutAsync(PaintBlue());
    game.Frames(1);
    Paint({0, 1, 0, 1}); // half-way through the change
    game.Frames(2);
    EXPECT_EQ(At(120, 50), Red);
    game.Finish(cut);
    game.Frames(1);
    EXPECT_EQ(At(120, 50), Blue);

    const auto fails = []() -> Task<> { throw Errors::NotFound("No such picture."); };
    EXPECT_THROW(game.Finish(fade.CutAsync([=] { return Start(fails); })), Errors::NotFound);
    game.Frames(1);
    EXPECT_EQ(At(120, 50), Blue);
}

TEST_F(Covered, AStripeOpensFromItsMiddle)
{
    // 1200 units on 108 pixels make a scale of 0.09, so 1600 units are 144 pixels wide and leave
    // 48 at either side.
    const Task<> wipe = fade.StripeWipeAsync(PaintBlue(), [] { return Rect{0, 0, 1600, 1200}; });
    game.Frames(2);
    EXPECT_EQ(At(5, 50), Red);
    while (At(5, 50) != Blue) // outside of the old screen, as soon as the change is made
        game.Frames(1);
    EXPECT_EQ(At(100, 50), Red);
    game.Play(ScreenFade::StripeWipeSeconds / 2);
    EXPECT_EQ(At(120, 50), Blue);
    EXPECT_EQ(At(51, 50), Red);
    EXPECT_EQ(At(188, 50), Red);
    game.Finish(wipe);
    game.Frames(1);
    EXPECT_EQ(At(51, 50), Blue);
}

TEST_F(Covered, AStripeOpensWhereTheNewScreenLies)
{
    const Ui::ElementPtr screen = std::make_shared<Ui::Element>();
    screen->Style().Width(Ui::Px(300));
    float width = 0;
    const auto change = [&] { return Start([&] { picture->Add(screen); }); };
    // The area is asked for after the change and its layout; asked before, the width would not yet
    // be 300.
    game.Finish(fade.StripeWipeAsync(change, [&] {
        width = screen->Bound().width;
        return Rect{0, 0, width, 1200};
    }));
    EXPECT_EQ(width, 300);
}
