/*
 * Throws 500 random key presses and clicks at a running game and expects no error in its log. The
 * log is opened before the game, so it also catches what goes wrong at the start.
 */
#include "engine/base/Random.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/menus/MainMenu.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/LogLines.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

/// Somebody small has found the keyboard. What goes wrong stands in the log, or ends the test.
TEST(AnyKey, IsNoFault)
{
    constexpr int width = 800, height = 600, actions = 500;
    constexpr const char* keys[] = {
        "w", "a", "s", "d", "m",      "c",     "e",     "f",       "b",         "1",         "2",          "3",
        "i", "y", "n", "k", "escape", "enter", "space", "upArrow", "downArrow", "leftArrow", "rightArrow", "pageUp"};
    LogLines log;
    HeadlessGame game({}, width, height);
    auto& flow = game.services.Get<IGameFlow>();
    Forget(flow.StartNewGame(false));
    game.Play(5);
    // The fixed seed gives the same rolls in each run, so a failure can be repeated.
    Random random(14);
    const Dice roll = random.AsDice();
    for (int i = 0; i < actions; i++) {
        // Half of the actions are keys, the other half clicks anywhere in the window.
        if (roll(2) == 0) {
            game.Tap(fmt::format("<Keyboard>/{}", keys[roll(std::size(keys))]));
        } else {
            game.hand.Move({static_cast<float>(roll(width)), static_cast<float>(roll(height))});
            game.hand.Press();
            game.hand.Release();
        }
        game.Frames(roll(40));
        // Whoever lands in the main menu starts anew, or the remaining actions might never leave
        // it.
        if (game.services.Get<ScreenNavigator>().Current() == game.services.Share<MainMenu>())
            Forget(flow.StartNewGame(false));
    }
    EXPECT_EQ(log.Text().find("Error "), std::string::npos) << log.Text();
}

} // namespace Quillmere
