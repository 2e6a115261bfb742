/*
 * Checks what the player can see of a fight while the camera turns, tilts and zooms or the window
 * changes its shape. The tests put the party or the fighters at chosen places, let a few frames go
 * by so that the view catches up, and then test the scene with rays, planes or pixels. Most set
 * the enhanced option before the game is built. Changes to a fighter's cell or creature are made
 * directly in the fight's state, and the arena is left to follow them.
 */
#include "engine/graphics/LineRenderer.hpp"
#include "engine/graphics/MeshRenderer.hpp"
#include "engine/graphics/Ray.hpp"
#include "engine/platform/HiddenWindow.hpp"
#include "game/combat/staging/BoardFigures.hpp"
#include "game/combat/staging/Telling.hpp"
#include "game/options/GameOptions.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/travel/InGameScreen.hpp"
#include "game/world/model/scene/BillboardSprite.hpp"
#include "tests/game/combat/staging/NewtsAtTheQuarry.hpp"

namespace Quillmere {

TEST(ABoardSeenAnew, KeepsTheTreesThatCloseItsCells)
{
    GameOptions::Enhanced.Set(true);
    NewtsAtTheQuarry crab({}, 800, 600);
    crab.session.Place.Rotation = std::numeric_limits<std::int16_t>::min(); // half a turn
    crab.StepTo("1/12,16:34,6");
    crab.PlayToNextTurn();
    const FightBoard& board = *crab.fights.Current->Board;
    // Finds a sprite that stands on a blocked cell of the board; if there are several, the last
    // one is taken. Things off the board have no cell and are passed over.
    SceneObject* oak = nullptr;
    for (const WorldEntity* const thing : WorldEntity::On(crab.world.Scene()->Root->In())) {
        const auto cell = board.CellAt(thing->Object().World().place);
        if (thing->IsSprite && cell && board.Fight->State.Board.Grid.IsBlocked(*cell))
            oak = &thing->Object();
    }
    ASSERT_TRUE(oak && oak->IsActive());
    crab.arena.Turn({0, 60}); // as steep as it can be
    for (int i = 0; i < 8; i++) {
        // Worked out anew in each round, because every zoom changes where the oak appears. Eight
        // steps of 0.8 multiply to about 0.17.
        const Vec3 seen = crab.world.Camera()->Lens().ToView(oak->World().place);
        crab.arena.Zoom(0.8f, {seen.x, seen.y});
        crab.game.Frames(1);
        EXPECT_TRUE(oak->IsActive()) << i;
    }
}

TEST(ABoardSeenAnew, HidesNobodyBehindATree)
{
    GameOptions::Enhanced.Set(true);
    NewtsAtTheQuarry quarry({}, 1200, 700);
    quarry.game.Finish(quarry.game.services.Get<ScreenNavigator>().Push(quarry.game.services.Share<InGameScreen>()));
    quarry.Meet();
    SessionPlace& place = quarry.session.Place;
    std::tie(place.PositionX, place.PositionY) = std::tuple(710438, 1071699); // beside some trees
    place.Rotation = std::numeric_limits<std::int16_t>::min();                // half a turn
    const Fight& fight = *quarry.fights.Current;
    // The same fight is shown again, so that its board is staged at the new place and angle.
    quarry.game.Finish(quarry.arena.ShowArenaAsync(fight.Board));
    // Casts a ray from the camera to a point above the fighter's cell. The ray is no longer than
    // the way to him, so a tree that stands behind him does not count.
    const auto isBehindATree = [&](const Combatant* who) {
        constexpr float middle = 2; // of a fighter, above the ground
        const Vec3 eye = quarry.world.Camera()->Lens().position;
        const Vec3 way = fight.Board->PlaceOf(who->Cell) + Vec3{0, middle, 0} - eye;
        return std::ranges::any_of(WorldEntity::On(quarry.world.Scene()->Root->In()), [&](const WorldEntity* thing) {
            const auto* const shown = thing->IsSprite ? thing->Object().Find<MeshRenderer>() : nullptr;
            return shown && shown->mesh &&
                   HitMesh({eye, Normalized(way)}, thing->Object().World(), *shown->mesh, Length(way));
        });
    };
    for (int turn = 0; turn < 8; turn++) {
        // Lets the last turn take effect before anybody is looked for.
        quarry.game.Frames(2);
        EXPECT_EQ(std::ranges::count_if(fight.Encounter().AllCombatants(), isBehindATree), 0) << turn;
        quarry.arena.Turn({150, 0});
    }
}

TEST(ABoardSeenAnew, HidesATreeWhenOneSeesNoMoreThanTheTailOfAMoth)
{
    GameOptions::Enhanced.Set(true);
    NewtsAtTheQuarry wood({}, 800, 600);
    wood.Meet();
    // The fight begun at the quarry is carried over to the wood by moving the session and showing
    // the arena again.
    wood.StandAt("1/10,14:24,27");
    wood.session.Place.Rotation = -0x4000;
    Combatant& foe = *wood.fights.Current->Encounter().Enemies.back();
    foe.Creature = 27; // a lamp moth
    wood.game.Finish(wood.arena.ShowArenaAsync(wood.fights.Current->Board));
    // Plays a frame before it looks, so a cell changed just before the call has been taken into
    // account. The oak is known by its place, to within 1 unit, and counts only while it is
    // active.
    const auto isOakSeen = [&] {
        wood.game.Frames(1);
        return std::ranges::any_of(WorldEntity::On(wood.world.Scene()->Root->In()), [](const WorldEntity* thing) {
            return thing->Object().IsActive() && Length(thing->Object().World().place - Vec3{6829, 0, 9419}) < 1;
        });
    };
    // Only the moth's cell differs between the two checks, so it alone decides whether the oak
    // stays.
    foe.Cell = {4, 5};
    EXPECT_TRUE(isOakSeen());
    foe.Cell = {0, 5};
    EXPECT_FALSE(isOakSeen());
}

TEST(ABoardSeenAnew, HasItsLettersRightAboveTheHeadsThatOneSees)
{
    GameOptions::Enhanced.Set(true);
    NewtsAtTheQuarry newts({}, 1600, 900);
    newts.Meet();
    const auto& foes = newts.fights.Current->Encounter().Enemies;
    foes[0]->Creature = 32; // a large miner, on pictures with wide clear edges
    foes[0]->Cell = {0, 10};
    // The new creature and cell are drawn first, and the arena must be idle before the figures are
    // measured.
    newts.arena.Redraw();
    newts.game.PlayUntil([&] { return !newts.fights.ArenaBusy(); });
    const auto& figures = *newts.world.Scene()->Root->FindAll<BoardFigures>().front();
    for (int turn = 0; turn < 8; turn++) {
        newts.game.Frames(2);
        const CreatureFigure& miner = *figures.FigureOf(*foes[0]);
        const Camera lens = newts.world.Camera()->Lens();
        // Looks from the camera at five points side by side, at the given height relative to the
        // spot over the miner's head, and tells whether a ray meets a painted part of his picture.
        // The points are spread along the camera's right, so they stay side by side on the screen
        // at every angle.
        const auto isPainted = [&](float above) {
            return std::ranges::any_of(std::array{-1.5f, -0.75f, 0.f, 0.75f, 1.5f}, [&](float aside) {
                const Vec3 way = miner.OverHead(above) + lens.Right() * aside - lens.position;
                return HitDrawn({lens.position, Normalized(way)}, miner.Object().Find<BillboardSprite>()->DrawnBy(lens),
                                *miner.Object().Find<MeshRenderer>(), lens.farClip)
                    .has_value();
            });
        };
        // Just below the spot there must be paint and just above it none, so a spot set by the
        // picture's clear edge would fail the first check.
        EXPECT_TRUE(isPainted(-1)) << turn;
        EXPECT_FALSE(isPainted(0.1f)) << turn;
        newts.arena.Turn({150, 0});
    }
}

TEST(ABoardSeenAnew, ShowsNoNeighboursInOnePlane)
{
    GameOptions::Enhanced.Set(true);
    NewtsAtTheQuarry newts({}, 1600, 900);
    newts.Meet();
    const auto& foes = newts.fights.Current->Encounter().Enemies;
    // Neighbours in one row, whose pictures could fall into nearly the same plane.
    foes[0]->Cell = {3, 11};
    foes[1]->Cell = {4, 11};
    newts.arena.Redraw();
    newts.game.PlayUntil([&] { return !newts.fights.ArenaBusy(); });
    const auto& figures = *newts.world.Scene()->Root->FindAll<BoardFigures>().front();
    // Starts five to one side and goes on by one after each check, so the loop's counter is the
    // turn made so far, from -5 to 5.
    newts.arena.Turn({-5, 0});
    for (int pixel = -5; pixel <= 5; pixel++) {
        newts.game.Frames(1);
        const Camera lens = newts.world.Camera()->Lens();
        const auto drawn = [&](const CombatantPtr& who) {
            return figures.FigureOf(*who)->Object().Find<BillboardSprite>()->DrawnBy(lens);
        };
        const Affine one = drawn(foes[0]), other = drawn(foes[1]);
        // The normal of the other picture's plane; a dot product with it gives the signed distance
        // from that plane.
        const Vec3 across = Normalized(Cross(other.x, other.y));
        constexpr float giant = 12, thin = 0.004f; // scene units; in a thinner gap one sees stripes
        const float feet = Dot(one.place - other.place, across);
        // Follows the picture's own upward axis until it is 12 units high. If that axis rises by
        // 0.5, it is taken 12 / 0.5 = 24 times.
        const float heads = Dot(one.place + one.y * (giant / one.y.y) - other.place, across);
        EXPECT_GT(std::min(std::abs(feet), std::abs(heads)), thin) << "turned by " << pixel;
        // Equal signs at feet and head mean that the one picture does not cross the other's plane
        // on the way up.
        EXPECT_EQ(feet > 0, heads > 0) << "turned by " << pixel;
        newts.arena.Turn({1, 0});
    }
}

/// A member's turn in a mine, in an upright window.
struct AFightInAMine : testing::Test {
    HeadlessGame game{[](Services& s) {
                          GameOptions::Enhanced.Set(true);
                          s.Put<IDialogManager>(std::make_shared<ScriptedDialogs>());
                      },
                      600, 1000};
    FightInView& fights = game.services.Get<FightInView>();

    AFightInAMine()
    {
        auto& session = game.services.Get<GameSession>();
        BeginSampleGame(session);
        StandAt(session, "2/21,20:8,20");
        session.Place.Rotation = -0x4000;
        game.Finish(game.services.Get<WorldRuntime>().BuildAsync());
        game.Finish(game.services.Get<ScreenNavigator>().Push(game.services.Share<InGameScreen>()));
        // The party walks into the fight by itself. The key is let go once the fight has begun, so
        // that it is not still held during the member's turn.
        game.Hold("<Keyboard>/w");
        game.PlayUntil([&] { return fights.FightInProgress(); });
        game.LetGo("<Keyboard>/w");
        game.PlayUntil([&] { return fights.Current && fights.Current->Hand->Waiting(); });
        game.Play(1);
    }
    void Resize(int width, int height)
    {
        // The second that follows gives the view time to settle in the new shape.
        game.window.Resize(width, height);
        game.Play(1);
    }
};

TEST_F(AFightInAMine, ShowsNobodyTwiceInATallerWindow)
{
    /// Above the board there is only the grey floor, and no member's orange shirt.
    const auto orange = [&] {
        const Image seen = game.Picture();
        int count = 0;
        // The strip is measured from the end of the rows, so it moves with the height: rows 800 to
        // 954 of 1000, and 900 to 1054 of 1100.
        for (int y = seen.height - 200; y < seen.height - 45; y++) {
            for (int x = 20; x < 560; x++) {
                const Pixel pixel = seen.pixels[y * seen.width + x];
                // Red must exceed blue by more than 30. A pixel of 200, 120, 60 counts, while a
                // grey of 120, 120, 120 does not.
                count += pixel.r > pixel.b + 30;
            }
        }
        return count;
    };
    EXPECT_EQ(orange(), 0);
    Resize(600, 1100);
    EXPECT_EQ(orange(), 0);
}

TEST_F(AFightInAMine, StillShowsAllFoesInABroaderWindow)
{
    Resize(1000, 400);
    const FightBoard& board = *fights.Current->Board;
    for (const CombatantPtr& foe : fights.Current->Encounter().Enemies) {
        // The view runs from 0 to 1 both ways, and the point tested is the foe's place on the
        // board, not his head.
        const Vec3 seen = game.services.Get<WorldRuntime>().Camera()->Lens().ToView(board.PlaceOf(foe->Cell));
        EXPECT_TRUE(Rect(0, 0, 1, 1).Contains({seen.x, seen.y})) << seen.x << ", " << seen.y;
    }
}

TEST(ABoardSeenAnew, ShowsItsLinesWhenNothingGoesOn)
{
    NewtsAtTheQuarry quarry;
    quarry.Meet();
    SceneObject& arena = quarry.world.Scene()->Root->FindAll<Telling>().at(0)->Object();
    const auto areSeen = [&] {
        return std::ranges::any_of(arena.FindAll<LineRenderer>(),
                                   [](const LineRenderer* line) { return line->Object().name == "Grid"; });
    };
    // Holding this place keeps the Telling busy, so the lines stay away although their key is
    // tapped.
    auto escape = arena.Find<Telling>()->Take(Telling::Beat::Escape, "an escape");
    quarry.game.Tap("<Keyboard>/g");
    quarry.game.Frames(3);
    EXPECT_FALSE(areSeen());
    // Gives the place up. The key is not tapped again, so the earlier tap must have been
    // remembered.
    escape = {};
    quarry.game.Frames(3);
    EXPECT_TRUE(areSeen());
}

} // namespace Quillmere
