#include "engine/tasks/OwnsFlows.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/saves/IGameStateLoader.hpp"
#include "game/core/saves/ISaveGameDirectoryService.hpp"
#include "game/core/saves/SaveGameService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/IScreenNavigator.hpp"
#include "game/ui/menus/LoadGameMenu.hpp"
#include "game/ui/menus/MainMenu.hpp"
#include "game/ui/menus/SaveGameMenu.hpp"
#include "tests/support/HeadlessGame.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

struct NothingLoads final : IGameStateLoader, OwnsFlows {
    Task<bool> LoadNewGameAsync() override { co_return false; }
    Task<bool> ApplyChapterStartAsync(int) override { co_return false; }
    Task<bool> LoadFromSaveAsync(std::string) override { co_return false; }
    Task<bool> LoadFromFileAsync(std::string) override { co_return false; }
};

struct SavedGames : testing::Test {
    HeadlessGame game;
    ISaveGameDirectoryService& saves = game.services.Get<ISaveGameDirectoryService>();
    const std::string folder = saves.EnsureDefaultDirectory();

    SavedGames() { game.Finish(game.services.Get<IGameStateLoader>().LoadNewGameAsync()); }

    bool Save(int slot, const char* name)
    {
        return game.Finish(game.services.Get<SaveGameService>().SaveAsync(folder, slot, name));
    }
    template <class T>
    void Show()
    {
        game.Finish(game.services.Get<IScreenNavigator>().ResetTo(game.services.Share<T>()));
        game.Frames(2);
    }
    void ClickSave()
    {
        bool isSaved = false;
        const Connection saved = game.services.Get<SaveGameMenu>().Saved.Connect([&] { isSaved = true; });
        game.hand.Click("#button_193");
        game.PlayUntil([&] { return isSaved; });
    }
    std::string Listed()
    {
        std::string listed;
        for (const SaveSlotInfo& slot : saves.ListSlots(folder))
            listed += fmt::format("{}: {}, chapter {}; ", slot.SlotIndex, slot.DisplayName, slot.ChapterNumber);
        return listed;
    }
};

/// Whether a page begins with these words.
bool Says(HeadlessGame& game, std::string_view key)
{
    const std::string words = UiTemplates::Format(key).substr(0, 20);
    return !game.panel.Root().FindAll([&](const Ui::Element& one) { return one.Text().starts_with(words); }).empty();
}

} // namespace

TEST_F(SavedGames, ASaveIsNotPutWhereTheNextBookmarkGoes)
{
    ASSERT_TRUE(Save(1, "Chapter 1") && Save(0, "Copied Bookmark"));
    game.services.Get<GameSession>().Progress.Chapter = 2;
    SaveLoadMenuBase::ForgetLastGame();
    Show<SaveGameMenu>();
    ClickSave();
    EXPECT_EQ(Listed(), "0: Bookmark, chapter 1; 1: Chapter 1, chapter 1; 2: Chapter 2, chapter 2; ");
}

TEST_F(SavedGames, WhatAnotherProgramHasSavedMeanwhileStays)
{
    ASSERT_TRUE(Save(1, "Soup"));
    Show<SaveGameMenu>();
    ASSERT_TRUE(game.hand.Sees("Soup"));
    ASSERT_TRUE(Save(1, "Bread"));
    ClickSave();
    EXPECT_EQ(Listed(), "1: Bread, chapter 1; 2: Soup, chapter 1; ");
}

TEST_F(SavedGames, TheListSaysWhenOneCantBeRestored)
{
    ASSERT_TRUE(Save(1, "Soup") && Save(2, "Bread"));
    Show<LoadGameMenu>();
    std::filesystem::remove(*saves.SlotFullPath(folder, 1));
    game.hand.Click("#button_193");
    game.Play(1);
    EXPECT_TRUE(Says(game, UiTemplates::RestoreFailed));
    game.Tap("<Keyboard>/enter");
    game.Play(1);
    EXPECT_FALSE(Says(game, UiTemplates::RestoreFailed));
    EXPECT_FALSE(game.hand.Sees("Soup"));
    EXPECT_TRUE(game.hand.Sees("Bread"));
}

TEST_F(SavedGames, AFingerPullsTheListAlong)
{
    for (int slot = 1; slot <= 9; slot++)
        ASSERT_TRUE(Save(slot, fmt::format("Supper {}", slot).c_str()));
    Show<LoadGameMenu>();
    ASSERT_FALSE(game.finger.Sees("Supper 9"));
    const Vec2 from = game.finger.Find("Supper 5")->Bound().Centre();
    game.finger.Move(from);
    game.finger.Press();
    for (float way = 40; way <= 400; way += 40)
        game.finger.Move(from - Vec2{0, way});
    game.finger.Release();
    EXPECT_TRUE(game.finger.Sees("Supper 9"));
}

TEST(NewGames, TheTitleSaysWhyOneDoesNotBegin)
{
    HeadlessGame game([](Services& s) { s.Put<IGameStateLoader>(std::make_shared<NothingLoads>()); });
    game.Finish(game.services.Get<IGameFlow>().StartNewGame(false));
    game.Play(1);
    EXPECT_TRUE(Says(game, UiTemplates::GameStopped));
    game.Tap("<Keyboard>/enter");
    game.Play(1);
    EXPECT_FALSE(Says(game, UiTemplates::GameStopped));
    EXPECT_EQ(game.services.Get<IScreenNavigator>().Current(), game.services.Share<MainMenu>());
}
