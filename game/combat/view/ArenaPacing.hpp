#pragma once

#include "game/records/fights/BoardCell.hpp"

/// How long things take on the board.
namespace Quillmere::ArenaPacing {

/// The shortest time for the turn of a fighter whom the game plays.
constexpr float SecondsFor(int cellsWalked)
{
    return cellsWalked < 1 ? 0.35f : static_cast<float>(cellsWalked) * 0.65f;
}

/// How many frames a step to the next cell takes: see SpellVisuals::FrameSeconds. `cellSize` is in world units.
int StepFrames(BoardStep step, int cellSize);

} // namespace Quillmere::ArenaPacing
