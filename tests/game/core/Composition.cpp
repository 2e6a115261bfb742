/*
 * Composes the game's services on a temporary folder and the sample game, then checks that they
 * can be made one at a time and that together they load a new game. The fixture composes but
 * builds nothing, so a test that wants the whole set calls Build itself.
 */
#include "game/core/Composition.hpp"

#include "engine/assets/Assets.hpp"
#include "engine/platform/Folders.hpp"
#include "engine/services/Services.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/assets/ResourceManagementInitializer.hpp"
#include "game/core/saves/IGameStateLoader.hpp"
#include "game/core/session/GameSession.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/TestFolder.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

class Composition : public testing::Test, public HeadlessGame {
protected:
    Composition()
    {
        OrvResourceSettings::SetGamePath(SampleGame().string());
        Compose(services, Folders::Under(folder));
    }

    // Declared before the services, so it is destroyed after them and its files outlast whatever
    // still uses them.
    TestFolder folder;
    Services services;
};

TEST_F(Composition, MakesEachServiceByItself)
{
    // A fresh set for each type keeps a service from leaning on one that an earlier turn of the
    // loop has made.
    for (const TypeInfo* type : services.Types()) {
        Services alone;
        Compose(alone, Folders::Under(folder));
        EXPECT_TRUE(alone.Shared(*type)) << type->name;
    }
}

TEST_F(Composition, LoadsAGame)
{
    services.Build();
    ResourceManagementInitializer::InitializeResourceManagement(services.Get<Assets>());
    EXPECT_TRUE(Finish(services.Get<IGameStateLoader>().LoadNewGameAsync()));
    EXPECT_EQ(services.Get<GameSession>().Party.ActivePartyMemberNames().size(), 3u);
}

} // namespace Quillmere
