/*
 * Builds a trap board from arbitrary bytes and lets one fighter move on it until the bytes run out
 * or he dies. Walks and shots work on the same board and fighter, so each move starts from what
 * the earlier ones have left. After each move the fighter must still be inside the grid.
 */
#include "engine/base/BinaryReader.hpp"
#include "game/combat/rules/CombatEncounter.hpp"
#include "game/combat/rules/board/CombatPlacement.hpp"
#include "game/combat/rules/board/CombatWalk.hpp"
#include "game/combat/rules/shots/ProjectileInterception.hpp"
#include "tests/support/Bytes.hpp"
#include "tools/fuzz/Fuzz.hpp"

#include <stdexcept>

using namespace Quillmere;

// The first bytes lay a trap, the others play it: a fighter walks, pushes and is shot at, and beams come down.
FUZZ(Traps, "traps",
     {Bytes({8,    7, 2,  4,    7, 5, 4,    9, 4, 6,    0xF5, 0,    7,    0xF6, 7,    6,
             0xFA, 3, 12, 0xF1, 2, 0, 0xEE, 0, 0, 0x11, 0x45, 0x53, 0x46, 0x92, 0xC3, 0x47}),
      Bytes({4, 7, 200, 3, 7, 3, 3, 7, 4, 3, 10, 3, 3, 0x33, 0x34, 0xB3, 0xF3})})
{
    Stream stream = Stream::Over(data);
    BinaryReader reader(stream);
    // One byte gives the number of elements, and each takes three more: type, then the two
    // coordinates.
    std::vector<TrapElement> elements(reader.U8());
    for (TrapElement& element : elements)
        element = {.Type = reader.I8(), .GridX = reader.U8(), .GridY = reader.U8()};
    TrapPuzzle board(elements, false);

    CombatEncounter fight;
    fight.Party.push_back(std::make_shared<Combatant>());
    Combatant& hero = *fight.Party.front();
    // A damaged board may have no start for the party, and then this fixed cell is used.
    hero.Cell = board.PartyStarts[0].value_or(BoardCell{3, 1});
    hero.Health = 400;
    CombatPlacement::Place(board.Grid, hero);
    CombatWalk walk(board);
    walk.HoldsLiveCombatant = [&](BoardCell cell) { return fight.LiveCombatantAt(cell) != nullptr; };
    walk.OnHazard = [&](Combatant& hurt, const CombatWalk::Hazard& hazard) {
        // A hazard costs at least 1, even when its damage is zero or negative, so repeated ones
        // wear down the 400 health.
        hurt.Health -= std::max(hazard.Damage, 1);
        if (hurt.Health <= 0)
            fight.Kill(hurt, CombatEncounter::Fall::Shown, &board.Grid);
    };
    while (!reader.AtEnd() && !hero.IsDead()) {
        const int move = reader.U8();
        // The low three bits and the high four give the target cell, and bit 3 chooses a shot over
        // a walk. 0x45 walks to (5, 4); 0x4D shoots at the same cell.
        const BoardCell to{move & 7, move >> 4};
        if ((move & 8) != 0)
            ProjectileInterception::Fly(board, ProjectileInterception::FlightCells(hero.Cell, to, 250, 300), 2);
        else
            walk.Walk(hero, to, 5);
        if (!CombatGrid::InBounds(hero.Cell))
            throw std::logic_error("somebody left the board");
    }
}
