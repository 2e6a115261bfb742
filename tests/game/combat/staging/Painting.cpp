/*
 * Starts a fight that is staged before a painted backdrop and checks that the zone's terrain is
 * switched off for it and comes back afterwards. The backdrop is measured by drawing the view with
 * and without it.
 */
#include "engine/graphics/MeshRenderer.hpp"
#include "engine/graphics/Renderer.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "tests/game/combat/staging/NewtsAtTheQuarry.hpp"

namespace Quillmere {

TEST(FightBeforeAPainting, HasNoZoneAroundIt)
{
    NewtsAtTheQuarry party;
    party.session.Progress.Chapter = 8;
    // The party's constructor has built the zone once already; it is built again now that the
    // chapter has changed.
    party.game.Finish(party.world.BuildAsync());
    party.StepTo("1/11,14:36,17");
    party.PlayToNextTurn();
    EXPECT_GT(party.Figures().size(), 3u);
    EXPECT_FALSE(party.world.Scene()->Terrain->IsActiveSelf());

    WorldCamera& camera = *party.world.Camera();
    camera.target = std::make_shared<Target>("view", 200, 150, Target::For::World);
    const auto picture = [&] {
        party.game.services.Get<Renderer>().DrawView(camera);
        return camera.target->Read().pixels;
    };
    const auto drawn = MeshRenderer::On(party.world.Scene()->Root->In());
    const auto painting =
        std::ranges::find(drawn, "ArenaBackdrop", [](const auto* each) { return each->Object().name; });
    ASSERT_NE(painting, drawn.end());
    const auto with = picture();
    (*painting)->Object().SetActive(false);
    const auto without = picture();
    // Of 200 * 150 = 30000 pixels, more than 22500 have to change when the painting is taken away.
    std::size_t covered = 0;
    for (std::size_t i = 0; i < with.size(); i++)
        covered += with[i] != without[i];
    EXPECT_GT(covered, with.size() * 3 / 4); // fighters stand before the rest

    party.game.Finish(party.arena.ShowArenaAsync(nullptr));
    EXPECT_TRUE(party.world.Scene()->Terrain->IsActiveSelf());
}

} // namespace Quillmere
