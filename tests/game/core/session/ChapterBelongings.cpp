#include "game/core/session/ChapterBelongings.hpp"

#include "game/core/saves/IGameStateLoader.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "tests/support/HeadlessGame.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(ChapterBelongings, AFullPackWaitsWhereItWasTaken)
{
    constexpr int prisoner = 1, torch = 84;
    HeadlessGame game;
    game.Finish(game.services.Get<IGameStateLoader>().LoadNewGameAsync());
    GameSession& session = game.services.Get<GameSession>();
    const RuntimeContainerPtr pack = session.Containers.GetActorInventory(prisoner),
                              store = session.Containers.GetRuntimeContainerAt(12, 698400, 696800);
    const auto fill = [&](int things) {
        pack->Items.clear();
        while (std::cmp_less(pack->Items.size(), things))
            pack->Items.push_back(std::make_shared<RuntimeItem>(RuntimeItem{torch, 1}));
    };
    fill(pack->Capacity);
    ChapterBelongings::AfterChapterData(session, 4);
    EXPECT_EQ(std::ssize(store->Items), pack->Capacity);
    EXPECT_LE(std::ssize(store->Items), store->Capacity) << "a save keeps no more";

    store->Capacity = 3;
    fill(4);
    ChapterBelongings::AfterChapterData(session, 4);
    EXPECT_EQ(store->Items.size(), 3u);
    EXPECT_EQ(pack->Items.size(), 2u) << "the torch, and what found no room";
}
