/*
 * Draws a place in the running game and hands the picture to ExpectPicture under a name. Each test
 * runs twice, with false for the classic look and true for the enhanced one, so "village" gives
 * classic-village and enhanced-village.
 */
#include "game/core/IGameFlow.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/options/GameOptions.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "game/world/play/WorldRuntime.hpp"
#include "game/world/triggers/IHotspotService.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/Pictures.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/ScriptedDialogs.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

/// All that the player sees at a place, in the classic look and in the enhanced one.
class Looks : public testing::TestWithParam<bool> {
protected:
    void ExpectPictureOf(std::string_view name, std::string_view place)
    {
        // Set before the game is made, so that it starts in the look it is drawn in.
        GameOptions::Enhanced.Set(GetParam());
        HeadlessGame game([](Services& s) { s.Put<IDialogManager>(std::make_shared<ScriptedDialogs>()); }, 800, 600);
        game.Finish(game.services.Get<IGameFlow>().LoadSave(SampleSave(2).string()));
        GameSession& session = game.services.Get<GameSession>();
        StandAt(session, place);
        game.services.Get<WorldRuntime>().Party()->SyncToCamera();
        // The party is set down here and hasn't walked in, so the hotspots of the place are set
        // off by hand.
        game.services.Get<IHotspotService>().ActivateAtPartyPosition(session.Place.PositionX, session.Place.PositionY);
        game.Play(6); // a fight has begun by then
        ExpectPicture(game.Picture(), fmt::format("{}-{}", GetParam() ? "enhanced" : "classic", name));
    }
};
INSTANTIATE_TEST_SUITE_P(Both, Looks, testing::Bool());

TEST_P(Looks, FennelCross)
{
    ExpectPictureOf("village", "1/11,15:16,20");
}

TEST_P(Looks, AFight)
{
    ExpectPictureOf("fight", "1/10,14:20,20");
}
