#include "game/core/session/SessionContainers.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/items/RuntimeItem.hpp"
#include "game/ui/inventory/InventoryMenu.hpp"
#include "game/ui/menus/MainMenu.hpp"
#include "tests/game/core/flow/StoryPlayer.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

TEST(GroundPileFlow, OffersWhatWasLeftBehind)
{
    constexpr std::uint8_t rations = 72;
    StoryPlayer player;
    player.Load(1);
    const auto current = [&] { return player.game.services.Get<IScreenNavigator>().Current(); };
    const auto leave = [&] {
        const auto pile = player.session.Containers.GroundPile();
        pile->Items.push_back(std::make_shared<RuntimeItem>(RuntimeItem{rations, 3}));
        pile->MarkDirty();
        player.WaitUntil([&] { return player.IsSpokenTo(); }, "word of the goods");
    };
    leave();
    player.Read();
    player.Wait(1);
    EXPECT_TRUE(std::dynamic_pointer_cast<InventoryMenu>(current())) << "the bag is open";
    player.game.Tap("<Keyboard>/escape");
    player.Wait(0.5);
    player.WaitUntil([&] { return player.Travels(); }, "land");

    leave();
    player.game.Finish(player.flow.ShowMainMenu());
    player.Wait(2);
    EXPECT_TRUE(std::dynamic_pointer_cast<MainMenu>(current())) << "nobody is there to look into the bag";
}

} // namespace Quillmere
