/*
 * Hides the things of a trap under the terrain `Rising`, with a random timer for each cell, and
 * gives each cell its own terrain back when its timer has run out. Begin saves the terrains in
 * `_hidden`, Advance turns passed time into whole frames, and the list is emptied only when the
 * last thing is up, which also ends Running.
 */
#include "game/combat/rules/board/RisingProps.hpp"

#include "game/records/WorldUp.hpp"

namespace Quillmere {

bool RisingProps::Rises(int elementId)
{
    // The first test takes the whole range from 7 to 11, so a new id between these would rise,
    // too.
    return (elementId >= TrapElementIds::RedCrystal && elementId <= TrapElementIds::Cannon) ||
           elementId == TrapElementIds::Wreck;
}

void RisingProps::Begin(TrapPuzzle& board, const Dice& rnd)
{
    _hidden.clear();
    _elapsed = 0;
    if (!board.ExitRow())
        return;
    for (const TrapGridElement& element : board.Elements) {
        if (!element.IsOnGrid() || !Rises(element.ElementId))
            continue;
        // The terrain must be saved before the next line overwrites it. TerrainUnder looks in
        // `_hidden` first, so a second thing on the same cell doesn't save `Rising`.
        _hidden.emplace_back(element.Cell, TerrainUnder(board.Grid, element.Cell));
        board.Grid.SetTileEffect(element.Cell, CombatTerrain::Rising, 400 + rnd(300));
    }
}

bool RisingProps::Advance(CombatGrid& grid, float seconds)
{
    constexpr float frame = 0.087f;
    if (Running())
        _elapsed += seconds;
    // The rest is kept for the next call: 0.2 seconds give two frames and leave 0.026.
    for (; Running() && _elapsed >= frame; _elapsed -= frame)
        AdvanceFrame(grid);
    return Running();
}

void RisingProps::AdvanceFrame(CombatGrid& grid)
{
    constexpr int ticks = 15;
    for (int i = 0; i < ticks; i++)
        grid.TickTileEffects();
    bool anyRises = false;
    for (const auto& [cell, terrain] : _hidden) {
        if (grid.TerrainAt(cell) == CombatTerrain::Rising)
            anyRises = true;
        else
            grid.SetTileEffect(cell, terrain, CombatGrid::NoEffect);
    }
    // Only after the loop, because Finish empties the list that the loop reads.
    if (!anyRises)
        Finish(grid);
}

void RisingProps::Finish(CombatGrid& grid)
{
    for (const auto& [cell, terrain] : _hidden)
        grid.SetTileEffect(cell, terrain, CombatGrid::NoEffect);
    _hidden.clear();
}

CombatTerrain RisingProps::TerrainUnder(const CombatGrid& grid, BoardCell cell) const
{
    const auto found = std::ranges::find(_hidden, cell, [](const auto& hidden) { return hidden.first; });
    return found == _hidden.end() ? grid.TerrainAt(cell) : found->second;
}

int RisingProps::BurialAt(const CombatGrid& grid, BoardCell cell) const
{
    const bool rises = Running() && grid.TerrainAt(cell) == CombatTerrain::Rising;
    // The timer also serves as the depth, and is kept from going below 0.
    return rises ? WorldUp::FromOriginal(std::max(grid.EffectTimerAt(cell), 0)) : 0;
}

} // namespace Quillmere
