#pragma once

#include "game/world/model/meshes/ModelFaces.hpp"

/// Old models lay faces upon others in the same plane, and the later one was drawn over the earlier. Here the earlier
/// one gets a hole, so that no two of them share a pixel.
namespace Quillmere::CoplanarCuts {

/// What is left of a face, in convex pieces with its own winding.
using Pieces = std::vector<std::vector<Vec3>>;

struct PaintedFace {
    int Rank = 0;                 // how many faces of its plane come before it
    std::optional<Pieces> Pieces; // none: it is whole
};

/// Pairs of faces that lie over each other in one plane. Those that are left after the cut are kept apart by their
/// ranks alone: look there when a model flickers.
struct Overlaps {
    int Before = 0, After = 0; // the cut
};

/// One for each face, in their order. Developers may have the overlaps counted.
std::vector<PaintedFace> Cut(const std::vector<ModelFaces::GatheredFace>& faces, Overlaps* overlaps = nullptr);

/// Faces of one plane beyond this number stay uncut: the time that cutting takes grows with their square.
inline constexpr std::size_t MostFacesAPlane = 400;

} // namespace Quillmere::CoplanarCuts
