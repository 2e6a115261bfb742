/*
 * Plays one fight without a window up to a member's turn, inspects an enemy and reads the page
 * that results. Scripted pages, arena and menu stand in for the real ones, and the test keeps hold
 * of the pages and the menu to drive and read them. The order matters: the zone is built before
 * the hotspot is stepped on, and the command comes before the click that picks its target.
 */
#include "game/core/saves/IGameStateLoader.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/world/fights/FightInView.hpp"
#include "game/world/play/WorldRuntime.hpp"
#include "game/world/triggers/IHotspotService.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/ScriptedArena.hpp"
#include "tests/support/ScriptedFightMenus.hpp"
#include "tests/support/ScriptedPages.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

/// The entry that says who looks at whom leads on to the one that has the text.
TEST(InspectionPage, NamesWhoLooksAndAtWhom)
{
    const auto pages = std::make_shared<ScriptedPages>();
    const auto menu = std::make_shared<ScriptedCombatMenu>();
    HeadlessGame game{[&](Services& s) {
                          s.Put<IDialogPages>(pages);
                          s.Put<IArena>(std::make_shared<ScriptedArena>());
                          s.Put<ICombatMenu>(menu);
                      },
                      400, 300};
    GameSession& session = game.services.Get<GameSession>();
    game.services.Get<IGameStateLoader>().LoadNewGame();
    StandAt(session, "1/12,15:20,20");
    game.Finish(game.services.Get<WorldRuntime>().BuildAsync());
    StandAt(session, "1/12,15:22,20");
    game.services.Get<IHotspotService>().ActivateAtPartyPosition(session.Place.PositionX, session.Place.PositionY);
    auto& fights = game.services.Get<FightInView>();
    game.PlayUntil([&] { return fights.Current && fights.Current->Hand->Acting(); });
    game.Frames(1);
    // Pages from the start of the fight would otherwise be at the front, where the sentence is
    // looked for.
    pages->shown.clear();
    menu->CommandIssued.Raise(CombatCommand::Inspect);
    game.Frames(2);
    fights.ClickCombatant({0, false}, true);
    game.Play(1);
    // Stops here when nothing was shown, as front() needs an element.
    ASSERT_FALSE(pages->shown.empty());
    EXPECT_NE(pages->shown.front().find(" looks closely at the brine newt."), std::string::npos)
        << pages->shown.front();
}

} // namespace Quillmere
