/*
 * Plays a small menu from code alone: a button lies under an opaque fade that takes the pointer,
 * and a hand clicks by text or by name. The click has to fail with the name of what covers the
 * button, and to succeed once the fade's own timer has removed it.
 */
#include "tests/support/HeadlessScreen.hpp"

#include "engine/base/Errors.hpp"
#include "engine/ui/Button.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using namespace std::chrono_literals;

TEST(HeadlessScreen, IsPlayedByHand)
{
    HeadlessScreen screen(160, 120);
    int clicks = 0;
    const auto button = std::make_shared<Ui::Button>("quit");
    button->SetText("Quit");
    button->OnClick([&](Ui::Click&) { ++clicks; });
    screen.panel.Open("menu", 0)->Add(button);
    const auto fade = screen.panel.Open("fade", 10000);
    fade->SetPicking(Ui::Picking::Position);
    fade->Style().BackgroundColor(Rgba{1, 0, 0, 1});
    fade->After(500ms, [&] { fade->Remove(); });

    try {
        screen.hand.Click("Quit");
        ADD_FAILURE() << "The player clicked through the fade.";
    } catch (const Errors::InvalidOperation& error) {
        EXPECT_EQ(error.what(), std::string("Button #quit is covered by Element #fade"));
    }
    EXPECT_EQ(screen.Picture().pixels[0], (Pixel{255, 0, 0, 255}));

    // 0.6 s is past the 500 ms timer, so the fade is gone before the next click.
    screen.Play(0.6);
    screen.hand.Click("#quit");
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(screen.Picture().pixels[0], (Pixel{0, 0, 0, 255}));
    EXPECT_FALSE(screen.hand.Sees("Options"));
    EXPECT_THROW(screen.hand.Click("Options"), Errors::NotFound);
}
