#pragma once

#include "engine/base/Random.hpp"
#include "game/combat/rules/board/TrapPuzzle.hpp"

namespace Quillmere {

/// Lets the crystals, diamonds and cannons of a trap rise from the ground before the first turn. Meanwhile their cells
/// are terrain `Rising`. All calls must get the same board.
class RisingProps {
public:
    static bool Rises(int elementId);

    /// Does nothing on a board that is no trap.
    void Begin(TrapPuzzle& board, const Dice& rnd);
    /// False when all has risen.
    bool Advance(CombatGrid& grid, float seconds);
    /// Puts everything into its place at once.
    void Finish(CombatGrid& grid);
    bool Running() const { return !_hidden.empty(); }

    /// The terrain of a cell when all has risen.
    CombatTerrain TerrainUnder(const CombatGrid& grid, BoardCell cell) const;
    /// How deep the thing on a cell still lies, in world units.
    int BurialAt(const CombatGrid& grid, BoardCell cell) const;

private:
    void AdvanceFrame(CombatGrid& grid);

    std::vector<std::pair<BoardCell, CombatTerrain>> _hidden;
    float _elapsed = 0;
};

} // namespace Quillmere
