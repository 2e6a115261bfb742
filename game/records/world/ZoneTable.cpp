#include "game/records/world/ZoneTable.hpp"

namespace Quillmere {

template const TypeInfo& TypeOf<ZoneTable>();

FaceCullMode PolygonFace::CullMode() const
{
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

} // namespace Quillmere
