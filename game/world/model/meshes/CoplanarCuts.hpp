#pragma once

#include "game/world/model/meshes/ModelFaces.hpp"

/// Old models lay faces upon others in the same plane, and the later one was drawn over the earlier. Here the earlier
/// one gets a hole, so that no two of them share a pixel.
namespace Quillmere::CoplanarCuts {

/// What is left of a face, in convex pieces.
using Pieces = std::vector<std::vector<Vec3>>;

struct PaintedFace {
    int Rank = 0;                 // how many faces of its plane come before it
    std::optional<Pieces> Pieces; // none when the face stays whole
};

/// How many pairs of faces overlap in one plane, before and after the cut. Only their ranks keep the remaining pairs
/// apart: look there when a model flickers.
struct Overlaps {
    int Before = 0, After = 0;
};

/// Gives one for each face, in the same order. Counts the overlaps only when asked to.
std::vector<PaintedFace> Cut(const std::vector<ModelFaces::GatheredFace>& faces, Overlaps* overlaps = nullptr);

/// Faces of one plane beyond this number stay uncut: the time that cutting takes grows with their square.
inline constexpr std::size_t MostFacesAPlane = 400;

} // namespace Quillmere::CoplanarCuts
