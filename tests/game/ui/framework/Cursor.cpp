/*
 * Checks which picture and hot spot the hidden window ends up with after the game has asked the
 * cursor manager for a cursor, and where the cursor stands. A request is followed by a few frames,
 * after which the test reads the window, the manager or the looks of the panel. Pictures are
 * compared by their pixels, so the tests need no knowledge of how one is stored.
 */
#include "engine/platform/HiddenWindow.hpp"
#include "game/options/GameOptions.hpp"
#include "game/ui/framework/CanonicalStage.hpp"
#include "game/ui/framework/ICursorManager.hpp"
#include "tests/support/HeadlessGame.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(Cursor, HasAPictureForEachMeaning)
{
    HeadlessGame game;
    auto& cursor = game.services.Get<ICursorManager>();
    const auto picture = [&] {
        game.Frames(2);
        return game.window.cursor;
    };
    // Each row names the set and index whose picture a meaning must show, and the hot spot as a
    // share of the picture's size. For a picture of 32 by 32, {0.5, 0.5} would mean {16, 16}, and
    // {} is the corner {0, 0}.
    constexpr std::tuple<GameCursor, const char*, int, Vec2> cases[] = {
        {GameCursor::Wait, "POINTERG", 2, {0.5f, 0.5f}}, // points with its middle
        {GameCursor::Examine, "POINTERG", 3, {0.5f, 0.5f}},
        {GameCursor::Arrow, "POINTER", 0, {}}, // with its tip
    };
    for (const auto& [meaning, set, index, point] : cases) {
        cursor.SelectSet(set);
        cursor.SetByIndex(index);
        const Image wanted = picture();
        // Another picture goes in between, else the last check could pass on the one left over. It
        // also leaves a different set selected, so Set has to find both set and index by itself.
        cursor.SelectSet("POINTER");
        cursor.SetByIndex(1);
        EXPECT_NE(picture().pixels, wanted.pixels);
        cursor.Set(meaning);
        EXPECT_EQ(picture().pixels, wanted.pixels) << set << index;
        const Vec2 size{static_cast<float>(wanted.width), static_cast<float>(wanted.height)};
        EXPECT_EQ(game.window.hotSpot, point * size);
    }
}

TEST(Cursor, IsAFinerSwordInTheEnhancedPresentation)
{
    HeadlessGame game;
    const auto shown = [&](int index) {
        game.services.Get<ICursorManager>().SetByIndex(index);
        game.Frames(2);
        return game.window.cursor;
    };
    const Image old = shown(0), other = shown(1);
    GameOptions::Enhanced.Set(true);
    const Image sword = shown(0);
    EXPECT_NE(sword.pixels, old.pixels);
    EXPECT_EQ(std::pair(sword.width, sword.height), std::pair(old.width, old.height));
    EXPECT_EQ(shown(1).pixels, other.pixels);
}

TEST(Cursor, StandsWhereAScreenWasOpenedByAClick) // the arrow keys go on from there
{
    HeadlessGame game;
    const Ui::ElementPtr chest = game.panel.Open("chest", 9);
    chest->SetPicking(Ui::Picking::Position);
    chest->OnClick([&](Ui::Click&) { CanonicalStage::GetOrCreate(game.panel.Open("question", 9)); });
    game.Frames(2);
    game.hand.Move({300, 200});
    game.Frames(1);
    game.hand.Press();
    game.hand.Release();
    game.Frames(2);
    ASSERT_TRUE(game.hand.Sees("#question"));
    EXPECT_EQ(game.services.Get<ICursorManager>().CanonicalPosition(), (Vec2{300, 200}));
}

TEST(Cursor, MovesWithoutDrawingTheScreenAnew)
{
    HeadlessGame game;
    game.services.Get<ICursorManager>().Set(GameCursor::Arrow);
    game.hand.Move({300, 200});
    game.Frames(2);
    const auto looks = game.panel.Looks();
    game.hand.Move({400, 100});
    game.Frames(2);
    EXPECT_EQ(game.panel.Looks(), looks);
}
