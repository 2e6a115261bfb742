/*
 * Plays a small screen through HeadlessGame's hand and finger, with a fade lying over a button. A
 * click must fail while the fade covers its target and work once the fade is gone, and the picture
 * must show the same change.
 */
#include "tests/support/HeadlessGame.hpp"

#include "engine/base/Errors.hpp"
#include "engine/ui/widgets/Button.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using namespace std::chrono_literals;

TEST(HeadlessGame, IsPlayedByHand)
{
    HeadlessGame game({}, 160, 120);
    int clicks = 0;
    const auto button = std::make_shared<Ui::Button>("quit");
    button->SetText("Quit");
    button->OnClick([&](Ui::Click&) { ++clicks; });
    game.panel.Open("menu", 0)->Add(button);
    // Opened at 10000 against the menu's 0, and pickable, so it takes the clicks meant for the
    // button.
    const auto fade = game.panel.Open("fade", 10000);
    fade->SetPicking(Ui::Picking::Position);
    fade->Style().BackgroundColor(Rgba{1, 0, 0, 1});
    fade->After(500ms, [&] { fade->Remove(); });

    try {
        game.hand.Click("Quit");
        ADD_FAILURE() << "The player clicked through the fade.";
    } catch (const Errors::InvalidOperation& error) {
        EXPECT_EQ(error.what(), std::string("Button #quit is covered by Element #fade"));
    }
    game.Frames(1);
    EXPECT_EQ(game.Picture().pixels[0], (Pixel{255, 0, 0, 255}));

    // Longer than the 500 ms after which the fade removes itself.
    game.Play(0.6);
    game.hand.Click("#quit");
    game.finger.Click("#quit");
    EXPECT_EQ(clicks, 2);
    EXPECT_EQ(game.Picture().pixels[0], (Pixel{0, 0, 0, 255}));
    EXPECT_FALSE(game.hand.Sees("Options"));
    EXPECT_THROW(game.hand.Click("Options"), Errors::NotFound);
}
