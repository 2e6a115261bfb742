#pragma once

#include "game/world/model/meshes/ModelFaces.hpp"

/// Old models draw faces over earlier ones in the same plane. This cuts the covered part out of the earlier face.
namespace Quillmere::CoplanarCuts {

/// What is left of a face, in convex pieces.
using Pieces = std::vector<std::vector<Vec3>>;

struct PaintedFace {
    int Rank = 0;                 // 1 or more lies above earlier faces that can't be cut; lines lie above all
    std::optional<Pieces> Pieces; // none when the face stays whole
};

/// How many pairs of faces overlap in one plane, before and after the cut.
struct Overlaps {
    int Before = 0, After = 0;
};

/// Returns a PaintedFace for each face, in the same order. Counts overlaps unless `overlaps` is null.
std::vector<PaintedFace> Cut(const std::vector<ModelFaces::GatheredFace>& faces, Overlaps* overlaps = nullptr);

/// Planes with more faces stay uncut, because the time that cutting takes grows with the square of their number.
inline constexpr std::size_t MostFacesAPlane = 400;

} // namespace Quillmere::CoplanarCuts
