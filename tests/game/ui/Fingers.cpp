/*
 * Walks through the game's screens by touch, in old and enhanced mode, each with an upright and a
 * wide window. After loading a game, the test opens a screen, lets it settle, has its picture
 * taken and leaves it before going on to the next. The steps depend on each other, because they
 * all run in one session and a screen left open would lie over those that follow. What is checked
 * is mainly that taps and drags reach their target and that each screen can be left.
 */
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/cutscenes/book/ContentsMenu.hpp"
#include "game/locations/ICampMenu.hpp"
#include "game/locations/ILocationScenePlayer.hpp"
#include "game/locations/IPuzzleService.hpp"
#include "game/locations/flights/TeleportScreen.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/ui/framework/files/FileDialog.hpp"
#include "game/ui/inventory/IPackVisits.hpp"
#include "game/ui/menus/InGameMenu.hpp"
#include "game/ui/menus/LoadGameMenu.hpp"
#include "game/ui/menus/MainMenu.hpp"
#include "game/ui/menus/PreferencesMenu.hpp"
#include "game/ui/menus/SaveGameMenu.hpp"
#include "game/ui/menus/mods/ModsScreen.hpp"
#include "game/ui/menus/settings/EnhancedSettingsScreen.hpp"
#include "game/ui/party/IPartyScreens.hpp"
#include "game/ui/spells/ISpellScreens.hpp"
#include "game/ui/travel/map/FullMapView.hpp"
#include "game/ui/travel/map/OverheadMapScreen.hpp"
#include "tests/game/core/flow/StoryPlayer.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {

// One run of the test. The name goes into both the test's name and the player's part, which keeps
// the runs apart.
struct Phone {
    const char* name;
    bool isEnhanced;
    StoryWindow window;
};

/// Each screen on a phone, as far as the story doesn't come there. QUILLMERE_STATIONS has their pictures.
class Fingers : public testing::TestWithParam<Phone> {
protected:
    void Look(std::string_view screen)
    {
        // The wait comes before the picture, so that a screen opened just before has time to
        // appear.
        player.Wait(1);
        player.Show(screen);
    }
    template <class T>
    void Visit(std::string_view screen)
    {
        // Finishes the push before looking. Close then fetches the same service by its type, so no
        // handle to the screen has to be kept.
        player.game.Finish(player.game.services.Get<IScreenNavigator>().Push(player.game.services.Share<T>()));
        Look(screen);
        Close<T>();
    }
    template <class T>
    void Close()
    {
        player.game.Finish(player.game.services.Get<IScreenNavigator>().Close(player.game.services.Get<T>()));
    }

    StoryPlayer player{ByFinger, GetParam().isEnhanced, 20, GetParam().window};
    // Refers into player, which therefore has to be declared first.
    Services& services = player.game.services;
};

} // namespace

TEST_P(Fingers, HitWhatTheyMean)
{
    player.part = GetParam().name;
    player.Load(8);
    Look("travel");
    Visit<MainMenu>("title");
    Visit<InGameMenu>("menu");
    Visit<LoadGameMenu>("restore");
    Visit<SaveGameMenu>("save");
    Visit<PreferencesMenu>("preferences");
    Visit<ModsScreen>("mods");
    // Not finished as in Visit. The task is kept while the pages are turned and the screen is
    // closed further down.
    const Task<> book = services.Get<IScreenNavigator>().Push(services.Share<EnhancedSettingsScreen>());
    player.Wait(1);
    for (const char* const page : {"gameplay", "display", "audio", "combat", "controls", "game-files"}) {
        // Which pages there are may differ between the runs, so one whose bookmark isn't in sight
        // is passed over without failing.
        if (!player.game.hand.Sees(fmt::format("#bookmark-{}", page)))
            continue;
        player.game.finger.Click(fmt::format("#bookmark-{}", page));
        Look(fmt::format("book {}", page));
    }
    Close<EnhancedSettingsScreen>();
    player.Wait(1);
    Visit<OverheadMapScreen>("map");
    Visit<FullMapView>("full map");
    // A reference into the running session. The late chapter is only for the table of contents and
    // is set back afterwards, so that the later screens see the chapter of the loaded game.
    int& chapter = services.Get<GameSession>().Progress.Chapter;
    const int now = chapter;
    chapter = 10;
    const Task<> contents = services.Get<IScreenNavigator>().Push(services.Share<ContentsMenu>());
    Look("contents");
    // Drags the page from its centre to y = 0, for example from (180, 390) to (180, 0), to bring
    // the end of the contents into view. The finger must be pressed between the two moves, or
    // nothing is dragged.
    const Vec2 middle = player.game.panel.Root().Bound().Centre();
    player.game.finger.Move(middle);
    player.game.finger.Press();
    player.game.finger.Move(middle - Vec2{0, middle.y});
    player.game.finger.Release();
    Look("end of contents");
    player.Choose("#imagebutton_1"); // which a wide window has below
    // The tap after the drag must have hit its picture: if it had missed, the contents would still
    // be the current screen.
    EXPECT_NE(services.Get<IScreenNavigator>().Current(), ScreenPtr(services.Share<ContentsMenu>()));
    chapter = now;

    // Shows the screen that a task has opened and then leaves it with Escape. Up to five taps are
    // allowed, since something may lie over the screen and take the first ones. The task must be
    // done afterwards, so a screen that can't be left fails here under its own name.
    const auto during = [&](std::string_view screen, Task<> task) {
        Look(screen);
        for (int i = 0; i < 5 && !task.IsDone(); i++) {
            player.game.Tap("<Keyboard>/escape");
            player.Wait(1);
        }
        EXPECT_TRUE(task.IsDone()) << screen;
    };
    during("camp", services.Get<ICampMenu>().OpenAsync());
    during("spells", services.Get<ISpellScreens>().CastInWorldAsync());
    // Gives a Task<int> rather than the Task<> that the helper above takes, so this screen is
    // shown and closed by hand. The same goes for the riddle below.
    const Task<int> flight =
        services.Get<TeleportScreen>().AskAsync({.From = 1, .To = {2, 3}, .BaseFare = 100, .FarePerUnit = 10});
    Look("flight");
    player.game.Tap("<Keyboard>/escape");
    player.game.Finish(services.Get<TeleportScreen>().CloseAsync());
    const Task<DarknessPtr> riddle = services.Get<IPuzzleService>().RunAsync(1);
    player.Wait(1);
    player.Read();
    Look("riddle");
    player.game.Tap("<Keyboard>/escape");
    // Waits for the riddle to end before anything else opens.
    player.game.Finish(riddle);
    player.Wait(1);
    services.Get<FileDialog>().PickFolder("/", "Folder", [](const Path&) {});
    Look("files");
    services.Get<FileDialog>().Cancel();
    during("sheet", services.Get<IPartyScreens>().ShowSheetAsync(0));
    // Makes the first active member sick, so that the healers have something to treat.
    player.session.Party.ConditionsOf(player.session.Marching.ActivePartyIndices[0])->Set(ActorCondition::Sick, 30);
    during("healers", services.Get<IPartyScreens>().HealAsync(100, 0));
    Task<> pack = services.Get<IPackVisits>().OpenMemberAsync(0);
    Look("pack");
    // The object id of the item to look for in the first active member's pack.
    constexpr int quarrels = 36;
    const auto& goods = player.session.Containers.ActivePartyPacks().front()->Items;
    const auto some = std::ranges::find(goods, quarrels, [](const RuntimeItemPtr& item) { return item->ObjectId; });
    ASSERT_NE(some, goods.end());
    // The item's position in the pack is also the number of its slot: the item at index 4 is
    // "#item_slot_4". Dropping it on the other spot brings up the question of how many to hand
    // over.
    player.Bring(fmt::format("#item_slot_{}", some - goods.begin()), "#hotspot_3");
    // The question lies over the pack, and the task ends only when the pack is left as well, so
    // Escape has to work for both. The helper takes the task by value, hence the move.
    during("how many", std::move(pack));
}

// The same phone held both ways, with width and height exchanged.
static constexpr StoryWindow Upright{360, 780, 140}, Wide{780, 360, 140};

// GoogleTest accepts only letters, digits and underscores in these names, and no two may be the
// same.
INSTANTIATE_TEST_SUITE_P(, Fingers,
                         testing::Values(Phone{"Old_Upright", false, Upright}, Phone{"Old_Wide", false, Wide},
                                         Phone{"Enhanced_Upright", true, Upright}, Phone{"Enhanced_Wide", true, Wide}),
                         [](const auto& phone) { return phone.param.name; });

} // namespace Quillmere
