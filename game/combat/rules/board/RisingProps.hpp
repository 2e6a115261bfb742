#pragma once

#include "engine/base/Random.hpp"
#include "game/combat/rules/board/TrapPuzzle.hpp"

namespace Quillmere {

/// When a trap springs, what stands on its board rises from the ground. Meanwhile those cells are terrain `Rising`, and
/// their timers say how deep each thing still lies: no fighter acts yet.
///
/// The board is that with which it began, until it is over.
class RisingProps {
public:
    static bool Rises(int elementId);

    /// Draws a roll for each thing. Only traps with an exit have any.
    void Begin(TrapPuzzle& board, const Dice& rnd);
    /// Whether it goes on.
    bool Advance(CombatGrid& grid, float seconds);
    /// All stands where it belongs at once.
    void Finish(CombatGrid& grid);
    bool Running() const { return !_hidden.empty(); }

    /// What a cell is when all has risen.
    CombatTerrain TerrainUnder(const CombatGrid& grid, BoardCell cell) const;
    /// How deep something lies, in the scene's height.
    int BurialAt(const CombatGrid& grid, BoardCell cell) const;

private:
    void AdvanceFrame(CombatGrid& grid);

    std::vector<std::pair<BoardCell, CombatTerrain>> _hidden;
    float _elapsed = 0;
};

} // namespace Quillmere
