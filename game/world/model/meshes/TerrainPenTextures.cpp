/*
 * Cuts a zone's landscape picture into one texture for each terrain pen and keeps the set for the
 * whole process. The strip table gives each pen its rows; the picture is read and baked when a
 * zone is first asked for, and later calls share that set.
 */
#include "game/world/model/meshes/TerrainPenTextures.hpp"

#include "engine/base/ProcessWide.hpp"
#include "engine/base/Random.hpp"
#include "game/assets/ScxTileBaker.hpp"

namespace Quillmere {

namespace {

struct Strip {
    TerrainPen pen;
    int firstRow, height; // old pixels
};
constexpr Strip Strips[] = {
    {TerrainPen::Ground, 10, 55},  {TerrainPen::Road, 70, 20},     {TerrainPen::Path, 110, 30},
    {TerrainPen::River, 162, 27},  {TerrainPen::Dirt, 142, 20},    {TerrainPen::Waterfall, 90, 20},
    {TerrainPen::Horizon1, 0, 48}, {TerrainPen::Horizon2, 50, 49}, {TerrainPen::GroundLod, 0, 50},
};

constinit ProcessWide<std::map<int, std::shared_ptr<const TerrainPenTextures::Textures>>> _baked;

} // namespace

auto TerrainPenTextures::LoadAll(const Assets& assets, int zone) -> std::shared_ptr<const Textures>
{
    constexpr float noise = 0.015f;
    auto& baked = (*_baked)[zone];
    if (baked)
        return baked;
    const auto picture =
        ScxTileBaker::LoadPixels(assets, fmt::format("Z{:02}L.SCX", zone), fmt::format("Z{:02}.PAL", zone));
    // One generator with a fixed seed serves all strips in the order of the table, so moving a row
    // of the table can change the noise of others.
    Random random(42);
    Textures textures;
    for (const auto& [pen, firstRow, height] : Strips) {
        textures[pen] = picture.empty()
                            ? std::make_shared<Texture>("white", Image{1, 1, {{255, 255, 255, 255}}})
                            : ScxTileBaker::Bake(picture, {0, firstRow, ScxTileBaker::ScxWidth, height}, noise, random);
    }
    return baked = std::make_shared<const Textures>(std::move(textures));
}

} // namespace Quillmere
