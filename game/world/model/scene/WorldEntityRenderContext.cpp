/*
 * Turns texture keys, pens and palettes into textures, materials and quads, and keeps them in maps
 * so that equal requests share one object. A sprite's colours pass through RemappedPalette and
 * then Faded before its pixels are converted, and the finished texture is in turn the key of its
 * material. Polygon faces take their material from a picture or, failing that, from a terrain pen.
 * The maps fill on demand and nothing here removes an entry, so what they hold lives as long as
 * the context.
 */
#include "game/world/model/scene/WorldEntityRenderContext.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Text.hpp"
#include "game/assets/ImageConverter.hpp"
#include "game/assets/PenImage.hpp"
#include "game/assets/overrides/HdFrame.hpp"
#include "game/combat/creatures/CreaturePackages.hpp"
#include "game/records/ColorRemapTable.hpp"
#include "game/records/ImageSet.hpp"
#include "game/resources/creatures/CreatureColorSet.hpp"

#include <charconv>

namespace Quillmere {

using WorldShaders::Surface;

static const NameId MainTexId = Name("_MainTex");

/// `scale` is the size of a pen's picture on the ground. Where pens meet, the higher `paintOrder` covers.
static std::shared_ptr<Material> PenMaterial(TerrainPen pen, const TexturePtr& texture)
{
    struct Row {
        TerrainPen pen;
        float scale, paintOrder;
    };
    constexpr Row rows[] = {{TerrainPen::Road, 12, 3},    {TerrainPen::Path, 14, 2},     {TerrainPen::River, 8, 4},
                            {TerrainPen::Dirt, 12, 1},    {TerrainPen::Waterfall, 6, 4}, {TerrainPen::Horizon1, 40, 0},
                            {TerrainPen::Horizon2, 40, 0}};
    constexpr float usualScale = 100, usualBlend = 0.3f;
    // Without a texture the faces use the Polygon surface, and none of the terrain settings below
    // apply.
    if (!texture)
        return WorldShaders::Create(Surface::Polygon);
    // A pen without a row gets scale 100 and order 0, so a road (3) covers dirt (1) and a river
    // (4) covers both.
    const auto* const row = std::ranges::find(rows, pen, &Row::pen);
    const bool isKnown = row != std::end(rows);
    auto material = WorldShaders::Create(Surface::Terrain);
    material->Set(MainTexId, texture);
    material->Set(Name("_TexScale"), isKnown ? row->scale : usualScale);
    material->Set(Name("_PaintOrder"), isKnown ? row->paintOrder : 0);
    material->Set(Name("_ColorBlend"), pen == TerrainPen::Horizon1 || pen == TerrainPen::Horizon2 ? 0 : usualBlend);
    return material;
}

/// Walls have hard pixels, even when a mod's picture is larger than it is shown.
static TexturePtr Unsmoothed(const TexturePtr& picture)
{
    TextureKind kind = picture->Kind();
    // The exchange tests the old filter and sets Point in one step. A smoothed picture is rebuilt
    // from its pixels, so the one that was passed in keeps its filter for other users.
    if (std::exchange(kind.filter, Filter::Point) == Filter::Point)
        return picture;
    return std::make_shared<Texture>(picture->Name(), picture->Pixels(), kind);
}

std::shared_ptr<Material> WorldEntityRenderContext::MaterialFor(const MaterialKey& key)
{
    if (key.TextureKey) {
        // A missing picture is stored as null, so it is looked for once. That is why this asks
        // contains() and why the null case goes on to the pen's material below.
        if (!_slotMaterials.contains(*key.TextureKey)) {
            const auto picture = _needs.Resources->Load<const Sprite>(*key.TextureKey);
            std::shared_ptr<Material> material;
            if (picture) {
                material = WorldShaders::Create(Surface::TexturedPolygon);
                material->Set(MainTexId, Unsmoothed(picture->texture));
            }
            _slotMaterials[*key.TextureKey] = std::move(material);
        }
        if (const auto& material = _slotMaterials[*key.TextureKey])
            return material;
    }
    auto& material = _penMaterials[key.Pen];
    if (!material) {
        const auto pen = _needs.Pens->find(key.Pen);
        material = PenMaterial(key.Pen, pen == _needs.Pens->end() ? nullptr : pen->second);
    }
    return material;
}

std::vector<std::shared_ptr<Material>> WorldEntityRenderContext::MaterialsFor(const std::vector<MaterialKey>& keys)
{
    std::vector<std::shared_ptr<Material>> materials;
    for (const MaterialKey& key : keys)
        materials.push_back(MaterialFor(key));
    return materials;
}

TexturePtr WorldEntityRenderContext::LoadSpriteTexture(const std::string& key, int fadeRung)
{
    // "FIGS.BMX#3" at rung 2 is kept as "FIGS.BMX#3~2"; rung 0 and below use the plain key.
    const std::string cacheKey = fadeRung > 0 ? fmt::format("{}~{}", key, fadeRung) : key;
    if (const auto known = _spriteTextures.find(cacheKey); known != _spriteTextures.end())
        return known->second;
    const std::size_t mark = key.find('#');
    int frame = -1;
    // "#3" gives frame 3. A key without a mark, without a number after it or with a negative one
    // has no picture. These null results aren't stored, so the next call tries again.
    if (mark == std::string::npos ||
        std::from_chars(key.data() + mark + 1, key.data() + key.size(), frame).ec != std::errc() || frame < 0)
        return nullptr;

    const auto variant = CreatureColorSet::ParseVariantKey(key.substr(0, mark));
    std::string name(variant.first);
    if (!Lower(name).ends_with(".bmx"))
        name += ".BMX";
    const auto set = _needs.Resources->Load<const ImageSet>(name);
    if (!set || frame >= static_cast<int>(set->Images.size()) || set->Images[frame].BitMapData.empty())
        return nullptr;
    // The colour set comes first, because Faded picks its colours from the palette it is given: a
    // hit creature then fades within its own colours.
    const std::vector<Rgba> colors = Faded(RemappedPalette(variant.second), fadeRung);
    auto texture = ImageConverter::ConvertToTexture(set->Images[frame], colors, ImageConverter::PenZero::Clear);
    _spriteTextures[cacheKey] = texture;
    return texture;
}

std::shared_ptr<const HdFrame> WorldEntityRenderContext::LoadHdFrame(const std::string& key)
{
    if (const auto known = _finerPictures.find(key); known != _finerPictures.end())
        return known->second;
    // Without a '#', find gives npos. Limiting it to the key's size makes `number` empty, where
    // substr would otherwise throw.
    const std::size_t mark = std::min(key.find('#'), key.size());
    const std::string name = Path(key.substr(0, mark)).stem().string(), number = key.substr(mark);
    const auto [set, colorSet] = CreatureColorSet::ParseVariantKey(name);
    // For "FIGS_CS2.BMX#3" the picture of that very colour set goes first, then the plain
    // "FIGS.BMX#3". A null result is stored as well.
    auto frame = _needs.Resources->Load<const HdFrame>(name + ".BMX" + number);
    if (!frame && colorSet >= 0)
        frame = _needs.Resources->Load<const HdFrame>(set + ".BMX" + number);
    return _finerPictures[key] = std::move(frame);
}

TexturePtr WorldEntityRenderContext::PackageSheetTexture(const std::shared_ptr<const CreaturePackage>& package,
                                                         int colorSet, int fadeRung)
{
    // Sheets that don't use the old palette get fixed values here, so that all their requests meet
    // in one map entry instead of making a copy for each colour set.
    if (!package->UsesOldPalette) {
        colorSet = -1;
        fadeRung = 0;
    }
    const auto [place, isNew] = _packageSheets.try_emplace({package, colorSet, fadeRung});
    if (isNew)
        place->second = CreaturePackages::SheetTexture(
            *package, package->UsesOldPalette ? Faded(RemappedPalette(colorSet), fadeRung) : std::vector<Rgba>());
    return place->second;
}

std::vector<Rgba> WorldEntityRenderContext::RemappedPalette(int colorSet)
{
    if (colorSet < 0)
        return _needs.Palette;
    if (const auto known = _remappedPalettes.find(colorSet); known != _remappedPalettes.end())
        return known->second;
    std::vector<Rgba> palette = _needs.Palette;
    const auto remap = _needs.Resources->Load<const ColorRemapTable>(fmt::format("CS{}.DAT", colorSet));
    if (remap) {
        // Colours come from the untouched palette, not from the copy. If pens 1 and 2 point at
        // each other they swap; read from the copy, pen 2 would get its own colour back. Indices
        // beyond the palette leave a pen as it was.
        for (std::size_t pen = 0; pen < std::min(palette.size(), remap->Lut.size()); pen++) {
            if (const std::size_t other = remap->Lut[pen]; other < palette.size())
                palette[pen] = _needs.Palette[other];
        }
    }
    return _remappedPalettes[colorSet] = std::move(palette);
}

std::vector<Rgba> WorldEntityRenderContext::Faded(const std::vector<Rgba>& palette, int rung) const
{
    constexpr int rungs = 5;
    // Rungs wrap round after 4, so 7 is read as 2, and negative ones count as 0. A rung that Hits
    // doesn't have leaves the palette unchanged.
    const auto hit = static_cast<std::size_t>(std::max(rung, 0) % rungs);
    std::vector<Rgba> faded = palette;
    if (hit < _needs.Hits.size()) {
        for (const auto& [pen, other] : _needs.Hits[hit]) {
            if (pen < palette.size() && other < palette.size())
                faded[pen] = palette[other];
        }
    }
    return faded;
}

std::shared_ptr<Material> WorldEntityRenderContext::GetSpriteMaterial(const TexturePtr& texture, Surface surface)
{
    // The texture alone is the key, so `surface` matters only on the first call for it. The
    // texture must not be null, as its filter is read below.
    auto& material = _spriteMaterials[texture];
    if (!material) {
        material = WorldShaders::Create(surface);
        material->Set(MainTexId, texture);
        if (texture->Kind().filter != Filter::Point)
            material->Set(Name("_AlphaCutoff"), 0.5f);
    }
    return material;
}

std::shared_ptr<Material> WorldEntityRenderContext::GetSpriteMaterial(const HdFrame& frame)
{
    // Asked before the call, which adds the texture to the map. A material that was there already
    // keeps its settings.
    const bool isKnown = _spriteMaterials.contains(frame.Base);
    const auto material = GetSpriteMaterial(frame.Base, frame.HasSun() ? Surface::SunnySprite : Surface::Sprite);
    if (isKnown)
        return material;
    material->Set(Name("_AlphaCutoff"), 0.5f);
    material->Set(Name("_VarySize"), frame.VarySize);
    material->Set(Name("_VaryColor"), frame.VaryColor);
    if (!frame.HasSun())
        return material;
    for (const auto& [name, side] : {std::pair("_SunTexF", frame.Front),
                                     {"_SunTexL", frame.Left},
                                     {"_SunTexR", frame.Right},
                                     {"_SunTexB", frame.Back}})
        material->Set(Name(name), side);
    return material;
}

std::shared_ptr<const Mesh> WorldEntityRenderContext::GetQuad(const std::shared_ptr<Mesh>& quad, int layer)
{
    const Vec3 low = quad->vertices.front().place, high = quad->vertices[2].place;
    // The layer is part of the key because it is written into the vertices: one shape on layers 0
    // and 1 needs two meshes. The first quad for a key is changed in place and kept, so it needs
    // at least three vertices and must not be altered later.
    auto& kept = _quads[{low.x, low.y, high.x, high.y, quad->bounds.half.x, static_cast<float>(layer)}];
    if (!kept) {
        for (MeshVertex& vertex : quad->vertices)
            vertex.uv1.x = static_cast<float>(layer);
        kept = quad;
    }
    return kept;
}

} // namespace Quillmere
