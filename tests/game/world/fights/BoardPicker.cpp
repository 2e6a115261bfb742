#include "game/world/fights/BoardPicker.hpp"
#include "game/options/GameOptions.hpp"
#include "tests/game/combat/staging/NewtsAtTheQuarry.hpp"

namespace Quillmere {

/// An old miner stands near the eye. Far behind him somebody is about to take a step, to ground that one sees beside
/// him.
struct FreeGroundBesideFoes : testing::TestWithParam<bool> {
    NewtsAtTheQuarry party{[](Services&) { GameOptions::SetEnhanced(GetParam()); }, 1280, 960};
    const Rect stage{0, 0, 1280, 960};

    FreeGroundBesideFoes()
    {
        party.StepTo("1/10,14:21,20");
        party.PlayToNextTurn();
        party.fights.Current->Encounter().Current->Cell = {2, 8};
        const auto& foes = party.fights.Current->Encounter().Enemies;
        const BoardCell cells[] = {{3, 2}, {7, 11}, {7, 12}};
        for (std::size_t i = 0; i < foes.size(); i++)
            foes[i]->Cell = cells[i];
        party.arena.Redraw();
        party.game.Play(2);
    }
};

TEST_P(FreeGroundBesideFoes, IsMeantWhereNothingIsDrawnOverIt)
{
    const WorldCamera& camera = *party.world.Camera();
    const WorldPicker picker(camera, party.game.services.Get<WorldViewport>(), stage);
    const BoardPicker board(camera, picker, party.fights);
    for (const BoardCell cell : CombatGrid::ByColumn) {
        if (!party.fights.TakesCell(cell) || party.fights.CombatantAt(cell))
            continue;
        int free = 0, taken = 0, dead = 0;
        for (int i = 0; i < 49; i++) {
            const Vec3 way{static_cast<float>(i % 7 - 3) * 0.4f, 0, static_cast<float>(i / 7 - 3) * 0.4f};
            const auto pointer = picker.ScreenPointOf(party.fights.PlaceOf(cell) + way);
            const auto under = pointer ? picker.Under(*pointer) : std::vector<WorldPicker::Found>();
            if (!pointer || (!under.empty() && under.front().How == WorldPicker::Hit::Seen))
                continue;
            const auto place = board.PlaceUnder(*pointer);
            const auto meant = place ? party.fights.CellAtPoint(*place) : std::nullopt;
            free++;
            taken += meant != cell;
            dead += meant != cell && !(meant && party.fights.TakesCell(*meant));
        }
        EXPECT_EQ(taken, 0) << "of " << free << " places that one sees of the cell " << cell.Column << ", " << cell.Row
                            << "; a click does nothing at " << dead;
    }
}

INSTANTIATE_TEST_SUITE_P(Looks, FreeGroundBesideFoes, testing::Bool());

} // namespace Quillmere
