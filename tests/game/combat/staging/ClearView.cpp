/*
 * Starts a fight at chosen places in the world and checks which scenery stays visible: a house
 * goes while a newt is behind it, for instance, but the bridge under a fight stays. FightAt moves
 * the party and shows the arena, after which IsSeen looks in the scene for an active object at a
 * known spot. The tests run once for each value of the Enhanced option.
 */
#include "game/combat/fight/FightFiles.hpp"
#include "game/options/GameOptions.hpp"
#include "game/world/fights/FightGround.hpp"
#include "tests/game/combat/staging/NewtsAtTheQuarry.hpp"

namespace Quillmere {

/// A fight anywhere in the land, in either look.
struct AFightInTheLand : testing::TestWithParam<bool> {
    NewtsAtTheQuarry quarry{[](Services&) { GameOptions::Enhanced.Set(GetParam()); }, 800, 600};

    void FightAt(int x, int y)
    {
        quarry.Meet();
        SessionPlace& place = quarry.session.Place;
        std::tie(place.PositionX, place.PositionY, place.Rotation) = std::tuple(x, y, 0x4000);
        quarry.world.Party()->SyncToCamera(); // the land there appears
        quarry.game.Finish(quarry.arena.ShowArenaAsync(quarry.fights.Current->Board));
    }
    bool IsSeen(Vec3 thing) const
    {
        // An object that is switched off doesn't count, so hidden scenery and scenery that isn't
        // there read alike.
        return std::ranges::any_of(WorldEntity::On(quarry.world.Scene()->Root->In()), [&](const WorldEntity* each) {
            return each->Object().IsActive() && Length(each->Object().World().place - thing) < 1;
        });
    }
};

TEST_P(AFightInTheLand, KeepsAHouseThatClosesItsCellsWhileNobodyIsBehindIt)
{
    FightAt(799398, 1000547);
    const FightServices& game = *quarry.fights.Current->Game;
    CombatGrid grid;
    game.Ground->LayOut(grid, *game.Files);
    ASSERT_TRUE(grid.IsBlocked({1, 5})) << "the boat house stands there";
    // In column 1 the newt is behind the house, in column 6 he isn't; one frame is enough for the
    // view to follow him.
    for (const BoardCell cell : {BoardCell{1, 8}, BoardCell{6, 8}}) {
        quarry.fights.Current->Encounter().Enemies.back()->Cell = cell;
        quarry.game.Frames(1);
        EXPECT_EQ(IsSeen({7944, 0, 9992}), cell.Column == 6);
    }
}

TEST_P(AFightInTheLand, KeepsATreeWhenANewtIsSeenBesideItsTrunk)
{
    FightAt(744800, 1000800);
    quarry.game.Frames(1);
    EXPECT_TRUE(IsSeen({7398, 0, 9992}));
}

TEST_P(AFightInTheLand, HidesTreesBeforeTheMiddleOfItsFirstRow)
{
    FightAt(826404, 1020774);
    EXPECT_FALSE(IsSeen({8232, 0, 10216}));
}

TEST_P(AFightInTheLand, KeepsTheBridgeOnWhichItBegins)
{
    FightAt(693600, 992800);
    EXPECT_TRUE(IsSeen({6904, 0, 9928}));
    for (const WorldEntity* const thing : WorldEntity::On(quarry.world.Scene()->Root->In())) {
        // The length of the y axis is the scale in height, so nearly 0 means flattened.
        if (thing->Type() == WorldEntityType::Bridge)
            EXPECT_LT(Length(thing->Object().World().y), 0.01f) << "it is level, also when it is arched";
    }
}

INSTANTIATE_TEST_SUITE_P(Looks, AFightInTheLand, testing::Bool());

} // namespace Quillmere
