/*
 * Checks what the board of a fight tells those who draw it: the figures and where they look, the
 * props and the links between them, and the marks for what the acting member can reach. The tests
 * change the state of the fight directly and then ask the board again, without running the fight
 * in between. So they rely on the answers being worked out from the present state at each call.
 */
#include "game/combat/board/FightBoard.hpp"

#include "game/combat/board/TurnMarks.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "tests/game/combat/fight/FightScene.hpp"
#include "tests/support/Boards.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

struct FightBoardTest : testing::Test, FightScene {
    // The inner parentheses make this the comma operator: Open() runs first, and then Fight alone
    // is passed on. Without them the board would be given two arguments.
    std::shared_ptr<FightBoard> Ground = std::make_shared<FightBoard>((Open(), Fight));
};

TEST_F(FightBoardTest, FightersStandAndLookAsThePartySeesThem)
{
    GameSession& game = *Session;
    EXPECT_EQ(Ground->Fighters().size(), 2u) << "no file says what the members look like";
    for (const CombatantPtr& member : Fight->State.Encounter.Party)
        member->Creature = 1;
    // The expected facing is 0x4000 + heading + octant * 0x2000, cut to 16 bits. For the second
    // case that is 16384 + 60000 + 57344 = 133728, less 2 * 65536, which leaves 2656.
    const struct {
        int heading, octant, facing;
    } cases[] = {{0, 0, 0x4000}, {60000, 7, 2656}, {0x4000, 4, 0x0000}};
    for (const auto& [heading, octant, facing] : cases) {
        // 60000 doesn't fit into 16 signed bits and wraps to -5536, which is the same angle.
        game.Place.Rotation = static_cast<std::int16_t>(heading);
        Member(0).FacingOctant = octant;
        const FightBoard::Fighter seen = Ground->Fighters().front();
        EXPECT_EQ(seen.Facing, facing);
        EXPECT_EQ(seen.Place, Ground->Placement().CentreOf(Member(0).Cell));
        EXPECT_EQ(Ground->CellAt(Ground->PlaceOf(Member(0).Cell)), Member(0).Cell);
        EXPECT_EQ(Ground->Find(seen.Identity).get(), &Member(0));
    }
    const std::size_t all = Ground->Fighters().size();
    Fight->Harm.Kill(Enemy(0), CombatEncounter::Fall::Shown);
    EXPECT_TRUE(Ground->Fighters().at(3).IsDown);
    // Being removed isn't enough to leave the list. The figure stays until its death has been
    // shown as well.
    Enemy(0).Death = DeathOutcome::RemovedFromField;
    EXPECT_EQ(Ground->Fighters().size(), all) << "one still sees it go";
    Enemy(0).Staging.DeathShown = true;
    EXPECT_EQ(Ground->Fighters().size(), all - 1);
}

TEST_F(FightBoardTest, CannonsAimAndCrystalsStandInLine)
{
    Fight->State.Board = Quillmere::Board(R"(
........
........
........
........
........
........
........
........
..R..R..
........
........
........
........)");
    Session->Place.Rotation = 0x4000;
    EXPECT_EQ(Ground->CrystalRunThrough({4, 4}).size(), 4u);
    const auto links = Ground->Outline();
    // Two crystals in line are joined by one link, not by one from each end.
    EXPECT_EQ(std::ranges::count(links, ArenaOverlayKind::Link, &FightBoard::Line::Kind), 1);
    ASSERT_EQ(Ground->Props().size(), 2u);
    Fight->State.Board.Elements[0].ElementId = TrapElementIds::Cannon;
    // The same terrain is given for whichever cell is asked about, so the facing follows from this
    // answer and not from the drawing. A quarter turn is 0x4000, counted from east through north.
    const auto facing = [&](CombatTerrain aims) { return Ground->Props([=](BoardCell) { return aims; })[0].Facing; };
    EXPECT_EQ(facing(CombatTerrain::CannonNorth), 0x4000);
    EXPECT_EQ(facing(CombatTerrain::CannonSouth), 0xC000);
    EXPECT_EQ(facing(CombatTerrain::CannonEast), 0);
}

TEST_F(FightBoardTest, MarksShowWhatATurnCanReach)
{
    using enum ArenaOverlayKind;
    TurnMarks& marks = *Ground->Marks;
    // Kinds without a shape are missing from the map, and indexing it then gives 0.
    const auto kinds = [&] {
        std::map<ArenaOverlayKind, int> count;
        for (const TurnMarks::Shape& shape : marks.Shapes(0.4f))
            count[shape.Kind]++;
        return count;
    };
    Put(Member(0), {3, 1});
    Put(Enemy(0), {3, 2});
    Put(Enemy(1), {0, 12});
    Give(Enemy(0));
    EXPECT_TRUE(kinds().empty()) << "it isn't the party's turn";
    Give(Member(0));
    // With Speed 4 he gets to {5, 1}, two columns away, but not to {0, 0}, three columns away. {3,
    // 2} is taken by the foe.
    Member(0).Speed = 4;
    Member(0).Health = 1;
    // Health 1 and Stamina 0 still allow a thrust but no swing; one point of Stamina more brings
    // the swing back.
    Member(0).Stamina = 0;
    EXPECT_TRUE(marks.Marks().Reach.contains({5, 1}));
    EXPECT_FALSE(marks.Marks().Reach.contains({0, 0}) || marks.Marks().Reach.contains({3, 2}));
    EXPECT_EQ(marks.Marks().ThrustTargets, std::set{EnemyIndex(0)});
    EXPECT_TRUE(marks.Marks().SwingTargets.empty()) << "too weak";
    Member(0).Stamina = 1;
    EXPECT_EQ(marks.Marks().SwingTargets, std::set{EnemyIndex(0)});

    marks.Cursor = BoardCell{5, 1};
    EXPECT_EQ(kinds()[Path], 1);
    EXPECT_TRUE(marks.Plates().empty());
    // Once armed, the cursor picks a foe instead of a way, so the path goes and a plate comes.
    marks.IsArmed = true;
    EXPECT_EQ(kinds()[Path], 0);
    marks.Cursor = Enemy(0).Cell;
    EXPECT_EQ(marks.Plates(), std::vector{EnemyIndex(0)});

    Member(0).Clear(CombatantFlags::Ready);
    EXPECT_TRUE(kinds().empty()) << "he is on his way";
    // The turn is given back first; otherwise the next check would pass because he isn't ready,
    // and not because the fight was left.
    Give(Member(0));
    Fight->Leave();
    EXPECT_TRUE(kinds().empty()) << "those who have fallen walk out of it, but not here";
}

} // namespace Quillmere
