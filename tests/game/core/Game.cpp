/*
 * Tests the composed Game: its services can be made singly, a ticking service notices a key press
 * in the right frame, a new game loads, and a test can put in a service of its own. The last three
 * go through HeadlessGame, whose callback receives the services before the test uses them.
 */
#include "game/core/Game.hpp"

#include "engine/input/Devices.hpp"
#include "engine/platform/Folders.hpp"
#include "engine/platform/HiddenWindow.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "game/core/saves/IGameStateLoader.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "tests/support/HeadlessGame.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {
/// Writes down in which of its ticks a key goes down.
struct KeyWatcher final : ITick {
    explicit KeyWatcher(const Devices& devices) : devices(devices) {}
    void Tick() override
    {
        ++ticks;
        // Stores the tick's number and not the key, so a press that is seen in two ticks would
        // leave two entries.
        if (!devices.AllWentDown().empty())
            pressedIn.push_back(ticks);
    }

    const Devices& devices;
    int ticks = 0;
    std::vector<int> pressedIn;
};

// Refuses every load, so a false answer shows that this loader was asked and not the game's own.
struct NothingLoads final : IGameStateLoader {
    bool LoadNewGame() override { return false; }
    bool ApplyChapterStart(int) override { return false; }
    bool LoadFromSave(const std::string&) override { return false; }
    bool LoadFromFile(const std::string&) override { return false; }
};
} // namespace

TEST(Game, MakesEachServiceByItself)
{
    const TestFolder folder;
    const auto compose = [&] {
        return std::make_unique<Game>(Folders::Under(folder), std::make_shared<HiddenWindow>(160, 120));
    };
    for (const TypeInfo* key : compose()->services.Keys())
        EXPECT_TRUE(compose()->services.Shared(*key)) << key->name;
}

TEST(Game, AServiceSeesAKeyInTheFrameInWhichItIsPressed)
{
    std::shared_ptr<KeyWatcher> keys;
    // The test keeps a share of the watcher so that it can read the notes afterwards.
    HeadlessGame game([&](Services& s) { s.Put(keys = std::make_shared<KeyWatcher>(s.Get<Devices>())); });
    game.Frames(1);
    game.Tap("<Keyboard>/space");
    // The first frame passes without a key and the tap falls into the second. A list of {1}, {3}
    // or {2, 3} would mean a press seen early, late or twice.
    EXPECT_EQ(keys->pressedIn, std::vector{2});
}

TEST(Game, LoadsTheOldOne)
{
    HeadlessGame game;
    EXPECT_TRUE(game.services.Get<IGameStateLoader>().LoadNewGame());
    EXPECT_EQ(game.services.Get<GameSession>().Party.ActivePartyMemberNames().size(), 3u);
}

TEST(Game, TakesATestsOwnService)
{
    HeadlessGame game([](Services& s) { s.Put<IGameStateLoader>(std::make_shared<NothingLoads>()); });
    EXPECT_FALSE(game.services.Get<IGameStateLoader>().LoadNewGame());
}
