#pragma once

#include <cstdint>

/// The grid of the world: tiles of 40 by 40 cells. The functions work on one axis, x or y.
namespace Quillmere::WorldPlacement {

inline constexpr int TileSize = 64000; // world units
inline constexpr int SubCellsPerTile = 40;
inline constexpr int SubCellSize = TileSize / SubCellsPerTile;
inline constexpr int SubCellCentre = SubCellSize / 2;

constexpr std::int64_t CornerOf(int tile, int subCell)
{
    return std::int64_t{tile} * TileSize + std::int64_t{subCell} * SubCellSize;
}
constexpr std::int64_t CentreOf(int tile, int subCell)
{
    return CornerOf(tile, subCell) + SubCellCentre;
}
constexpr int TileOf(std::int64_t worldCoordinate)
{
    return static_cast<int>(worldCoordinate / TileSize);
}
constexpr int SubCellOf(std::int64_t worldCoordinate)
{
    return static_cast<int>(worldCoordinate % TileSize / SubCellSize);
}

} // namespace Quillmere::WorldPlacement
