#pragma once

#include "game/options/GameOptions.hpp"
#include "tests/support/HeadlessGame.hpp"

#include <gtest/gtest.h>

/// Tests for all screens that the enhanced look turns into marble. `open` shows the screen, `leave` closes it.
namespace Quillmere::MarbleScreen {

/// Plays frames of the panel alone, in a window of this size.
inline void PlayAt(Ui::Panel& panel, int width, int height, int frames)
{
    panel.SetWindow(width, height);
    for (int i = 0; i < frames; i++) {
        panel.RunTimers(0.02);
        panel.Update();
    }
}

void ExpectOldOneBack(HeadlessGame& game, const auto& open, const auto& leave)
{
    const auto look = [&] {
        game.hand.Move({0, 0});
        open();
        auto seen = std::pair(game.panel.Describe(), game.Picture().pixels);
        leave();
        return seen;
    };
    GameOptions::Enhanced.Set(false);
    const auto before = look();
    GameOptions::Enhanced.Set(true);
    EXPECT_NE(look().first, before.first);
    GameOptions::Enhanced.Set(false);
    const auto after = look();
    EXPECT_EQ(after.first, before.first);
    EXPECT_TRUE(after.second == before.second);
}

void ExpectQuietFrames(HeadlessGame& game, const auto& open, const auto& leave)
{
    for (const auto& [width, height] : {std::pair(1600, 1200), std::pair(1920, 1080), std::pair(2340, 1080)}) {
        open();
        PlayAt(game.panel, width, height, 4);
        const std::uint64_t before = game.panel.Looks();
        PlayAt(game.panel, width, height, 20);
        EXPECT_EQ(game.panel.Looks(), before) << width;
        leave();
    }
}

} // namespace Quillmere::MarbleScreen
