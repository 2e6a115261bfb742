/*
 * Checks that a pointer over the fight board means the cell that the player sees there. The
 * fixture walks into a fight, puts the fighters on chosen cells and has them drawn. One test goes
 * from points on the ground to the screen and back again; the other asks about the same screen
 * points at several moments. Both run once for each value of the Enhanced option, which is set
 * while the game is being built.
 */
#include "game/world/fights/BoardPicker.hpp"
#include "game/options/GameOptions.hpp"
#include "tests/game/combat/staging/NewtsAtTheQuarry.hpp"

namespace Quillmere {

/// An old miner stands near the eye. Far behind him somebody is about to take a step, to ground that one sees beside
/// him.
struct PointerOnABoard : testing::TestWithParam<bool> {
    NewtsAtTheQuarry party{[](Services&) { GameOptions::Enhanced.Set(GetParam()); }, 1280, 960};
    const Rect stage{0, 0, 1280, 960};

    PointerOnABoard()
    {
        party.StepTo("1/10,14:21,20");
        party.PlayToNextTurn();
        party.fights.Current->Encounter().Current->Cell = {2, 8};
        const auto& foes = party.fights.Current->Encounter().Enemies;
        // One cell for each foe, in order, so the fight may have three enemies at most.
        const BoardCell cells[] = {{3, 2}, {7, 11}, {7, 12}};
        for (std::size_t i = 0; i < foes.size(); i++)
            foes[i]->Cell = cells[i];
        // The cells were written directly into the fighters, so the figures must be redrawn before
        // anything is picked.
        party.arena.Redraw();
        party.game.Play(2);
    }
};

TEST_P(PointerOnABoard, MeansFreeGroundWhereNothingIsDrawnOverIt)
{
    const WorldCamera& camera = *party.world.Camera();
    const WorldPicker picker(camera, party.game.services.Get<WorldViewport>(), stage);
    const BoardPicker board(camera, picker, party.fights);
    for (const BoardCell cell : CombatGrid::ByColumn) {
        // Cells that nobody can take and cells where somebody stands have another meaning and are
        // left out.
        if (!party.fights.TakesCell(cell) || party.fights.CombatantAt(cell))
            continue;
        int free = 0, taken = 0, dead = 0;
        for (int i = 0; i < 49; i++) {
            // The 49 points form a square of 7 by 7 round the cell's middle, 0.4 apart: i = 0 is
            // -1.2, -1.2 and i = 24 is the middle itself.
            const Vec3 way{static_cast<float>(i % 7 - 3) * 0.4f, 0, static_cast<float>(i / 7 - 3) * 0.4f};
            const auto pointer = picker.ScreenPointOf(party.fights.PlaceOf(cell) + way);
            const auto under = pointer ? picker.Under(*pointer) : std::vector<WorldPicker::Found>();
            // Points off the screen, and those where the foremost thing found is visibly drawn
            // over the ground, say nothing about free ground.
            if (!pointer || (!under.empty() && under.front().How == WorldPicker::Hit::Seen))
                continue;
            const auto place = board.PlaceUnder(*pointer);
            const auto meant = place ? party.fights.CellAtPoint(*place) : std::nullopt;
            free++;
            taken += meant != cell;
            // A part of the wrong picks: those that mean no cell, or one that can't be taken. It
            // only makes the failure message clearer.
            dead += meant != cell && !(meant && party.fights.TakesCell(*meant));
        }
        EXPECT_EQ(taken, 0) << "of " << free << " places that one sees of the cell " << cell.Column << ", " << cell.Row
                            << "; a click does nothing at " << dead;
    }
}

TEST_P(PointerOnABoard, MeansTheSameWhileMothsFlutterBeforeOneAnother)
{
    const auto& foes = party.fights.Current->Encounter().Enemies;
    // Neighbouring cells, so that the moths' pictures can overlap while they move.
    const BoardCell cells[] = {{3, 4}, {3, 5}, {4, 5}};
    for (std::size_t i = 0; i < foes.size(); i++) {
        foes[i]->Cell = cells[i];
        foes[i]->Creature = 27; // a lamp moth
    }
    party.arena.Redraw();
    party.game.Play(2);
    const WorldCamera& camera = *party.world.Camera();
    const WorldPicker picker(camera, party.game.services.Get<WorldViewport>(), stage);
    const BoardPicker board(camera, picker, party.fights);
    // Collects what each point has meant over ten moments, no cell included. A set with more than
    // one entry is a point whose meaning changed with the animation. With steps of 10 that is 128
    // * 96 = 12288 points.
    std::map<std::pair<int, int>, std::set<std::optional<BoardCell>>> meant;
    for (int moment = 0; moment < 10; moment++, party.game.Play(0.3)) {
        for (int x = 0; x < 1280; x += 10) {
            for (int y = 0; y < 960; y += 10) {
                const auto place = board.PlaceUnder({static_cast<float>(x), static_cast<float>(y)});
                meant[{x, y}].insert(place ? party.fights.CellAtPoint(*place) : std::nullopt);
            }
        }
    }
    EXPECT_EQ(std::ranges::count_if(meant, [](const auto& at) { return at.second.size() > 1; }), 0);
}

INSTANTIATE_TEST_SUITE_P(Looks, PointerOnABoard, testing::Bool());

} // namespace Quillmere
