#pragma once

#include "game/records/fights/BoardCell.hpp"

/// How long things take on the board.
namespace Quillmere::ArenaPacing {

/// For a walk over so many cells, or a turn without a walk.
constexpr float SecondsFor(int cellsWalked)
{
    return cellsWalked < 1 ? 0.35f : static_cast<float>(cellsWalked) * 0.65f;
}

/// The frames of a spell's picture in which a fighter takes a step.
int StepFrames(BoardStep step, int cellSize);

} // namespace Quillmere::ArenaPacing
