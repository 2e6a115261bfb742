/*
 * Checks that the start chooser marks the state chosen last time when it is asked again.
 */
#include "game/core/start/StartChooser.hpp"

#include "game/core/start/StartStates.hpp"
#include "tests/support/HeadlessGame.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(StartChooser, RemembersWhatWasChosen)
{
    HeadlessGame game;
    const auto choose = [&](std::string_view state) {
        const auto asked = StartChooser::AskAsync(game.services.Share<Ui::Panel>());
        game.Frames(1);
        game.hand.Click(state);
        return game.Finish(asked)->Id;
    };
    EXPECT_EQ(choose("     Main Menu"), "MainMenuState");
    // The arrow now stands in the label, so the click finds its row only if the first choice was
    // remembered.
    EXPECT_EQ(choose("▶  Main Menu"), "MainMenuState");
    EXPECT_FALSE(game.hand.Sees("Select start state"));
}
