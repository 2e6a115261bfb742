/*
 * Follows goods that lie in the ground pile: the party is told of them, the bag opens, and what
 * does not fit waits for room. The tests put items straight into the session's containers and call
 * Changed where the game should take notice at once. Then they play on through StoryPlayer until
 * the party is spoken to. Positions come from the session's place, so a bag is looked up where the
 * party stands.
 */
#include "engine/scene/SceneObject.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/items/RuntimeItem.hpp"
#include "game/ui/inventory/InventoryMenu.hpp"
#include "game/ui/menus/MainMenu.hpp"
#include "game/world/model/scene/WorldEntity.hpp"
#include "game/world/model/scene/ZoneScene.hpp"
#include "game/world/play/GroundBagService.hpp"
#include "tests/game/core/flow/StoryPlayer.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

TEST(GroundPileFlow, OffersWhatWasLeftBehind)
{
    constexpr std::uint8_t rations = 72;
    StoryPlayer player;
    player.Load(1);
    const auto current = [&] { return player.game.services.Get<ScreenNavigator>().Current(); };
    // Puts three rations on the pile and plays until the message about them is up.
    const auto leave = [&] {
        const auto pile = player.session.Containers.GroundPile();
        pile->Items.push_back(std::make_shared<RuntimeItem>(RuntimeItem{rations, 3}));
        pile->Changed();
        player.WaitUntil([&] { return player.IsSpokenTo(); }, "word of the goods");
    };
    leave();
    player.Read();
    player.Wait(1);
    EXPECT_TRUE(std::dynamic_pointer_cast<InventoryMenu>(current())) << "the bag is open";
    player.game.Tap("<Keyboard>/escape");
    player.Wait(0.5);
    player.WaitUntil([&] { return player.Travels(); }, "land");

    // The second time the message is left unread and the player goes to the main menu. The flow
    // that waits behind it must then give up and not open the inventory over the menu.
    leave();
    player.game.Finish(player.flow.ShowMainMenu());
    player.Wait(2);
    EXPECT_TRUE(std::dynamic_pointer_cast<MainMenu>(current())) << "nobody is there to look into the bag";
}

TEST(GroundPileFlow, TakesABagFromElsewhereWhenNoneIsLeft)
{
    constexpr std::uint8_t rations = 72;
    // An upper bound that keeps the loop finite. It ends earlier, at the first recycled bag.
    constexpr int more = 100; // than there are
    StoryPlayer player;
    player.Load(1);
    SessionContainers& goods = player.session.Containers;
    const SessionPlace& place = player.session.Place;
    const auto put = [&](const RuntimeContainerPtr& into) {
        into->Items.push_back(std::make_shared<RuntimeItem>(RuntimeItem{rations, 1}));
        into->Changed();
    };
    for (int away = 1; away <= more; away++) {
        // Each turn asks 3000 units further east of the party, at 3000, 6000, 9000 and so on, so
        // that no bag is offered twice for being near.
        const auto ground =
            goods.ResolveGroundDropTarget(place.CurrentZone, place.PositionX + 3000 * away, place.PositionY);
        // Nothing is claimed on this turn, so the bags stay as they are until the pile needs one.
        if (ground.Recycled)
            break;
        const auto bag = goods.Claim(ground);
        put(bag);
        // Gives the bag its thing in the world. Without it there would be nothing to move when the
        // bag is taken for another place.
        player.game.services.Get<GroundBagService>().Spawn(bag);
    }
    put(goods.GroundPile());
    player.WaitUntil([&] { return player.IsSpokenTo(); }, "word of the goods");
    const auto bag = goods.GetLiveContainerAt(place.CurrentZone, place.PositionX, place.PositionY);
    ASSERT_TRUE(bag);
    // The session counts in the old game's units and the scene in its own, so the bag's place is
    // converted before the two are compared.
    const Vec3 here = OrvCoordinateConverter::ConvertPosition(bag->X, bag->Y, 0);
    const auto things = player.world.Scene()->Root->FindAll<WorldEntity>(true);
    // Exactly one: none would mean that the bag was moved in the data alone, two that its old
    // thing was left standing beside a new one.
    EXPECT_EQ(std::ranges::count_if(things,
                                    [&](const WorldEntity* thing) {
                                        return thing->Type() == WorldEntityType::Bag &&
                                               Length(thing->Object().Position() - here) < 0.1f;
                                    }),
              1);
}

TEST(GroundPileFlow, BringsTheRestWhenThereIsRoom)
{
    // As swords do not stack, each one put down takes a slot of its own, and the sums below can
    // count items as slots.
    constexpr std::uint8_t sword = 1; // nobody stacks them
    constexpr int more = 100, tooMany = 2;
    StoryPlayer player;
    player.Load(1);
    SessionContainers& goods = player.session.Containers;
    const SessionPlace& place = player.session.Place;
    const auto put = [&](const RuntimeContainerPtr& into) {
        into->Items.push_back(std::make_shared<RuntimeItem>(RuntimeItem{sword, 50}));
        into->Changed();
    };
    for (int away = 1; away <= more; away++) { // until no bag of the zone is free
        const auto ground =
            goods.ResolveGroundDropTarget(place.CurrentZone, place.PositionX + 3000 * away, place.PositionY);
        if (ground.Recycled)
            break;
        put(goods.Claim(ground));
    }
    // Only asks, without claiming, to learn which bag the pile will get and how much it holds.
    const auto next = goods.ResolveGroundDropTarget(place.CurrentZone, place.PositionX, place.PositionY);
    ASSERT_TRUE(next.Recycled);
    // Two more than the bag can hold. With room for 10, say, 12 swords go on the pile, 10 move
    // into the bag and 2 stay behind.
    for (int i = 0; i < next.Container->Capacity + tooMany; i++)
        put(goods.GroundPile());
    player.WaitUntil([&] { return player.IsSpokenTo(); }, "word of the goods");
    player.Read();
    player.Wait(1);
    player.game.Tap("<Keyboard>/escape");
    player.WaitUntil([&] { return player.Travels(); }, "land");
    player.Wait(1);
    // The overflow must still be on the pile and not be lost when the bag is full.
    ASSERT_EQ(std::ssize(goods.GroundPile()->Items), tooMany);
    const auto bag = goods.GetLiveContainerAt(place.CurrentZone, place.PositionX, place.PositionY);
    ASSERT_TRUE(bag);
    // Leaves one sword, so the bag stays in use but has room for the two that wait.
    bag->Items.resize(1); // the party takes nearly all of it
    bag->Changed();
    // Nobody touches the pile here. The change to the bag and some time must be enough to bring
    // the rest over.
    player.Wait(3);
    EXPECT_TRUE(goods.GroundPile()->Items.empty());
}

TEST(GroundPileFlow, LeavesTimeToMakeRoomBeforeAChapterEnds)
{
    constexpr std::uint8_t sword = 1;
    StoryPlayer player;
    player.Load(1);
    SessionContainers& goods = player.session.Containers;
    // Does not call Changed, unlike in the tests above; the flow finds the goods when the chapter
    // is about to end.
    const auto put = [&](RuntimeContainer& into) {
        into.Items.push_back(std::make_shared<RuntimeItem>(RuntimeItem{sword, 50}));
    };
    // Fills each pack to its last slot, so that nothing from the bag can be taken.
    for (const RuntimeContainerPtr& pack : goods.ActivePartyPacks()) {
        while (std::cmp_less(pack->Items.size(), pack->Capacity))
            put(*pack);
    }
    put(*goods.GroundPile());
    // Set after the goods are on the pile, so the chapter wants to end while they still lie there.
    player.session.Progress.ChapterTransitionPending = 1;
    player.WaitUntil([&] { return player.IsSpokenTo(); }, "word of the goods");
    player.Read();
    player.Wait(1);
    // Tries to hand the first item over to a full pack.
    player.Bring("#item_slot_0", "#hotspot_2");
    player.Wait(1);
    EXPECT_EQ(player.Read(), "There is no room. ");
    player.Wait(1);
    // The refusal must not close the inventory or let the chapter end. The player still has time
    // to drop something.
    EXPECT_TRUE(std::dynamic_pointer_cast<InventoryMenu>(player.game.services.Get<ScreenNavigator>().Current()));
}

} // namespace Quillmere
