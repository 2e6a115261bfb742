/*
 * Fills a character's pack to the brim and moves the game to chapter 4, to see that goods which
 * don't fit into the store stay in the pack. A second move, to chapter 5, must leave the first
 * character's pack as it is.
 */
#include "game/core/session/ChapterBelongings.hpp"

#include "game/core/saves/IGameStateLoader.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "tests/support/HeadlessGame.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(ChapterBelongings, NothingIsLost)
{
    constexpr int prisoner = 1, torch = 84;
    HeadlessGame game;
    game.services.Get<IGameStateLoader>().LoadNewGame();
    GameSession& session = game.services.Get<GameSession>();
    const RuntimeContainerPtr pack = session.Containers.GetActorInventory(prisoner),
                              store = session.Containers.GetRuntimeContainerAt(12, 698400, 696800);
    pack->Items.clear();
    while (std::cmp_less(pack->Items.size(), pack->Capacity))
        pack->Items.push_back(std::make_shared<RuntimeItem>(RuntimeItem{torch, 1}));
    // Without this the store could take everything and the overflow would go untested.
    ASSERT_GT(pack->Capacity, store->Capacity);
    ChapterBelongings::AfterChapterData(session, 4);
    EXPECT_EQ(std::ssize(store->Items), store->Capacity) << "a save keeps no more";
    // With 20 places in the pack and 12 in the store, for example, 20 - 12 + 1 = 9 items would
    // remain.
    EXPECT_EQ(std::ssize(pack->Items), pack->Capacity - store->Capacity + 1) << "the rest, and a torch";

    const auto goods = session.Containers.GetActorInventory(0)->Items;
    ChapterBelongings::AfterChapterData(session, 5);
    EXPECT_EQ(session.Containers.GetActorInventory(0)->Items, goods) << "nothing waits for him";
}
