#pragma once

#include "engine/graphics/Mesh.hpp"
#include "game/records/creatures/CreaturePackage.hpp"
#include "game/records/world/ZoneTable.hpp"

/// Trees, people and all else that is one picture turned to the viewer.
namespace Quillmere::TblSpriteConverter {

/// A picture's shape is as wide and high as 1; its size scales it.
struct Billboard {
    std::shared_ptr<Mesh> Quad;
    Vec3 Size; // scene units
};

/// The point of the picture that stands at the thing's place: from its left and from its top, from 0 to 1. `rise` lifts
/// the whole by so many heights.
std::shared_ptr<Mesh> CreateAnchoredQuad(float pivotU, float pivotV, float rise);
/// Makes the bounds hold the picture however it turns, and at sizes that vary by this share.
void CoverTurns(Mesh& quad, float vary);

/// From a model's picture. The texture has several pixels for each old one.
Billboard BuildBillboard(const TableDatInfo& model, const SpriteBMeshFace& face, int textureWidth, int textureHeight);
/// From a creature's package. The size of its sheet is in pixels.
Billboard BuildBillboard(const PackageFrame& frame, double worldPerPixel, int sheetWidth, int sheetHeight);

/// How high a picture's anchor lies above the thing's place, in world units.
int SpriteAnchorRise(const TableDatInfo& model, const SpriteBMeshFace& face);

} // namespace Quillmere::TblSpriteConverter
