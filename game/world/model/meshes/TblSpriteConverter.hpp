#pragma once

#include "engine/graphics/Mesh.hpp"
#include "game/records/creatures/CreaturePackage.hpp"
#include "game/records/world/ZoneTable.hpp"

/// Trees, people and all else that is one picture turned to the viewer.
namespace Quillmere::TblSpriteConverter {

/// The quad is 1 wide and 1 high, and `Size` scales it.
struct Billboard {
    std::shared_ptr<Mesh> Quad;
    Vec3 Size; // in scene units, each of 100 world units
};

/// The pivot is the point of the picture that stands at the thing's place: from 0 to 1, from the left and from the top.
/// `rise` lifts the picture: 1 is its full height.
std::shared_ptr<Mesh> CreateAnchoredQuad(float pivotU, float pivotV, float rise);
/// Enlarges the bounds for a picture that turns. With a `vary` of 0.1, its size may also differ by a tenth.
void CoverTurns(Mesh& quad, float vary);

/// For a model that consists of one picture. The texture's size is in pixels of 1600 x 1200.
Billboard BuildBillboard(const TableDatInfo& model, const SpriteBMeshFace& face, int textureWidth, int textureHeight);
/// For a frame of a creature's package. The sheet's size is in pixels.
Billboard BuildBillboard(const PackageFrame& frame, double worldPerPixel, int sheetWidth, int sheetHeight);

/// How far the model lifts the picture's pivot above the thing's place, in the old game's world units.
int SpriteAnchorRise(const TableDatInfo& model, const SpriteBMeshFace& face);

} // namespace Quillmere::TblSpriteConverter
