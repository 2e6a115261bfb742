/*
 * Interprets raw bytes of a zone's models: face flags become a cull mode, pens a way of sampling,
 * and a sprite's scale byte a size in the world.
 */
#include "game/records/world/ZoneTable.hpp"

namespace Quillmere {

template const TypeInfo& TypeOf<ZoneTable>();

FaceCullMode PolygonFace::CullMode() const
{
    // Only the two lowest bits count; 1 and 3 both mean single-sided.
    switch (Flags & 3) {
    case 0:
        return FaceCullMode::DoubleSided;
    case 2:
        return FaceCullMode::Skip;
    default:
        return FaceCullMode::SingleSided;
    }
}

TerrainStripSampling PolygonFace::StripSamplingFor(std::uint8_t paletteIndex)
{
    if (paletteIndex < 10)
        return TerrainStripSampling::Always;
    const bool isFarGround = (paletteIndex >= 224 && paletteIndex <= 231) || paletteIndex >= 247;
    return isFarGround ? TerrainStripSampling::LevelOfDetail : TerrainStripSampling::None;
}

int SpriteBMeshFace::WorldExtentFor(int modelExtent) const
{
    // Widened to 64 bits before the sign is dropped and the product formed. A scale of 0 counts as
    // 256, so an extent of 100 gives 200.
    const std::int64_t scale = SizeScale == 0 ? SizeScaleWhenZero : SizeScale;
    return static_cast<int>(scale * std::abs(std::int64_t{modelExtent}) / SizeScaleDivisor);
}

double SpriteBMeshFace::WorldPerOriginalPixel(int modelExtent, int width, int height) const
{
    // A picture of 50 x 120 is 10 x 20 old pixels; with an extent of 200, each covers 10 units.
    const double longer = std::max(width / double{TexturePixelsAcross}, height / double{TexturePixelsDown});
    return longer > 0 ? WorldExtentFor(modelExtent) / longer : 0;
}

} // namespace Quillmere
