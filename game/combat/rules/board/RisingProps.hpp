#pragma once

#include "engine/base/Random.hpp"
#include "game/combat/rules/board/TrapPuzzle.hpp"

namespace Quillmere {

/// When a trap springs, what stands on its board rises from the ground. Meanwhile those cells are terrain `Rising`, and
/// their timers say how deep each thing still lies: no fighter acts yet. All calls get the same board.
class RisingProps {
public:
    static bool Rises(int elementId);

    /// Draws a roll for each thing. Only traps with an exit have any.
    void Begin(TrapPuzzle& board, const Dice& rnd);
    /// False when all has risen.
    bool Advance(CombatGrid& grid, float seconds);
    /// Puts everything into its place at once.
    void Finish(CombatGrid& grid);
    bool Running() const { return !_hidden.empty(); }

    /// The terrain of a cell when all has risen.
    CombatTerrain TerrainUnder(const CombatGrid& grid, BoardCell cell) const;
    /// How deep the thing on a cell lies, in the scene's height.
    int BurialAt(const CombatGrid& grid, BoardCell cell) const;

private:
    void AdvanceFrame(CombatGrid& grid);

    std::vector<std::pair<BoardCell, CombatTerrain>> _hidden;
    float _elapsed = 0;
};

} // namespace Quillmere
