/*
 * Loads a save, walks into a town's inn with a gamepad and checks that the south button acts on
 * what the pointer lies on, even though the focus is elsewhere.
 */
#include "tests/game/core/flow/StoryPlayer.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

TEST(PadInATown, MeansWhatThePointerLiesOn)
{
    StoryPlayer player(ByPad, true, 60);
    auto& game = player.game;
    player.Load(3);
    player.WalkTo("1/11,15:16,22");
    player.Answer("Yes");
    player.ChooseIn("Fennel Cross", 128);
    player.WaitUntil([&] { return game.hand.Sees("The Copper Pot"); }, "inn");
    player.Wait(1);
    // Right and down take turns; the assertion afterwards catches a focus that never arrived in
    // nine taps.
    for (int taps = 0; taps < 9 && game.panel.Focused() != game.hand.Find("#hotspot_130"); taps++) { // the lute
        game.Tap(taps % 2 == 0 ? "<Gamepad>/dpad/right" : "<Gamepad>/dpad/down");
        player.Wait(0.3);
    }
    ASSERT_EQ(game.panel.Focused(), game.hand.Find("#hotspot_130"));
    player.hands.PointAt(game.hand.Find("#hotspot_128")->Bound().Centre()); // "Talk"
    player.Wait(0.3);
    game.Tap("<Gamepad>/buttonSouth");
    player.Wait(1);
    EXPECT_TRUE(game.hand.Sees("Caraway"));
}

} // namespace Quillmere
