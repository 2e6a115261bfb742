#include "game/assets/IResourceProviderService.hpp"
#include "game/combat/staging/ArenaSteps.hpp"
#include "game/world/play/WorldViewport.hpp"
#include "tests/game/combat/staging/NewtsAtTheQuarry.hpp"

namespace Quillmere {

TEST(FightBeforeAPainting, HasNoZoneAroundIt)
{
    NewtsAtTheQuarry fight;
    fight.Meet();
    Services& services = fight.game.services;
    const auto painting =
        fight.game.Finish(services.Get<IResourceProviderService>().LoadAssetAsync<const Sprite>("TITLE.SCX"));
    const ArenaSteps::Ground ground{services.Share<WorldRuntime>(), services.Share<WorldViewport>(), {}, {}};
    Connection hung = ArenaSteps::HangPainting(ground, *painting);
    EXPECT_FALSE(fight.world.Scene()->Terrain->IsActiveSelf());
    EXPECT_GT(fight.Figures().size(), 3u);
    hung.End();
    EXPECT_TRUE(fight.world.Scene()->Terrain->IsActiveSelf());
}

} // namespace Quillmere
