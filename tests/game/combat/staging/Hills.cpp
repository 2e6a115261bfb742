/*
 * Checks that a slope hides neither the miners who wait on it nor the fighters and the board of a
 * fight there. Visibility is measured by drawing the camera's view with and without an object and
 * counting the pixels that differ. Both tests run with the enhanced option off and on, and the
 * second also checks that leaving the fight puts the land back as it was.
 */
#include "engine/graphics/MeshRenderer.hpp"
#include "engine/graphics/Renderer.hpp"
#include "game/options/GameOptions.hpp"
#include "game/world/fights/RoamingActor.hpp"
#include "tests/game/combat/staging/NewtsAtTheQuarry.hpp"

namespace Quillmere {

/// Old miners wait on a hill in the wood.
struct AHill : testing::TestWithParam<bool> {
    NewtsAtTheQuarry party{[](Services&) { GameOptions::Enhanced.Set(GetParam()); }, 800, 600};

    AHill()
    {
        // The party has already been placed elsewhere by its own constructor, so it is moved here
        // and the camera synced afterwards. 0x4000 is a quarter of the 65536 steps of a full turn.
        party.StandAt("1/10,14:24,20");
        party.session.Place.Rotation = 0x4000;
        party.world.Party()->SyncToCamera();
    }

    /// How many pixels of the land an object covers.
    int PixelsOf(SceneObject& object) const
    {
        WorldCamera& camera = *party.world.Camera();
        const auto picture = [&] {
            party.game.services.Get<Renderer>().DrawView(camera);
            return camera.target->Read().pixels;
        };
        if (!camera.target)
            camera.target = std::make_shared<Target>("view", 400, 300, Target::For::World);
        const auto with = picture();
        // The object has to be active beforehand, because it is switched on again whatever it was.
        object.SetActive(false);
        const auto without = picture();
        object.SetActive(true);
        int count = 0;
        for (std::size_t i = 0; i < with.size(); i++)
            count += with[i] != without[i];
        return count;
    }
    std::vector<Vec3> Places() const
    {
        std::vector<Vec3> places;
        for (const WorldEntity* const thing : party.world.Scene()->Root->FindAll<WorldEntity>(true))
            places.push_back(thing->Object().World().place);
        return places;
    }
};

TEST_P(AHill, HidesNobodyWhoWaitsOnIt)
{
    const auto waiting = [&] { return party.world.Scene()->Root->FindAll<RoamingActor>(); };
    party.game.PlayUntil([&] { return waiting().size() == 3; });
    for (const RoamingActor* const miner : waiting())
        EXPECT_GT(PixelsOf(miner->Object()), 5) << miner->Object().name; // of one, only the helmet shows
}

TEST_P(AHill, HidesNeitherFightersNorTheirBoard)
{
    // Taken before the fight starts, to be compared once the arena is closed.
    const auto before = Places();
    party.StepTo("1/10,14:21,20");
    party.PlayToNextTurn();
    EXPECT_GT(party.Figures().size(), 3u);
    for (const CreatureFigure* const fighter : party.Figures())
        EXPECT_GT(PixelsOf(fighter->Object()), 50) << fighter->Object().name;
    const auto drawn = party.world.Scene()->Root->FindAll<MeshRenderer>();
    const auto reach = std::ranges::find(drawn, "ReachFill", [](const auto* each) { return each->Object().name; });
    // The fill is there only in the enhanced look, and this check also guards the dereference
    // below.
    ASSERT_EQ(reach != drawn.end(), GetParam());
    if (GetParam())
        EXPECT_GT(PixelsOf((*reach)->Object()), 500);

    party.game.Finish(party.arena.ShowArenaAsync(nullptr));
    const auto after = Places();
    // Places are compared by index, so the entities must come back in the same number and order.
    ASSERT_EQ(after.size(), before.size());
    for (std::size_t i = 0; i < after.size(); i++)
        EXPECT_LT(Length(after[i] - before[i]), 0.001f);
    EXPECT_EQ(party.world.Scene()->Terrain->Scale(), (Vec3{1, 1, 1}));
}

INSTANTIATE_TEST_SUITE_P(Looks, AHill, testing::Bool());

} // namespace Quillmere
