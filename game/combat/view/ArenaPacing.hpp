#pragma once

#include "game/records/fights/BoardCell.hpp"

/// How long things take on the board.
namespace Quillmere::ArenaPacing {

/// How long a fighter's turn is shown, after a walk over so many cells.
constexpr float SecondsFor(int cellsWalked)
{
    return cellsWalked < 1 ? 0.35f : static_cast<float>(cellsWalked) * 0.65f;
}

/// How many frames of SpellVisuals a step to the next cell takes.
int StepFrames(BoardStep step, int cellSize);

} // namespace Quillmere::ArenaPacing
