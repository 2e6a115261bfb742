#pragma once

#include "engine/base/Geometry.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/records/rules/TravelTables.hpp"
#include "game/world/model/meshes/TblMeshConverter.hpp"
#include "game/world/model/meshes/TblSpriteConverter.hpp"
#include "game/world/model/meshes/TerrainPenTextures.hpp"
#include "game/world/model/scene/WorldShaders.hpp"

#include <map>

namespace Quillmere {

struct CreaturePackage;
struct HdFrame;

/// What all things of a zone share: colours, pictures, materials and shapes. Each is made once.
class WorldEntityRenderContext {
public:
    /// For each colour of HitReaction, a map from old palette indices to new ones. Map 0 is empty.
    using HitRemaps = std::vector<std::map<std::uint8_t, std::uint8_t>>;

    struct Needs {
        std::vector<Rgba> Palette;
        std::vector<Rgba> MapPalette; // empty: the map shows the same colours
        std::shared_ptr<const TerrainPenTextures::Textures> Pens;
        std::shared_ptr<const DetectData> Detect;
        bool Underground = false;
        HitRemaps Hits;
        std::shared_ptr<IResourceProviderService> Resources;
    };
    explicit WorldEntityRenderContext(Needs needs) : _needs(std::move(needs)) {}

    const std::vector<Rgba>& Palette() const { return _needs.Palette; }
    TblMeshConverter::Colors Colors() const { return {_needs.Palette, _needs.MapPalette}; }
    const HitRemaps& Hits() const { return _needs.Hits; }
    const DetectData& Detect() const { return *_needs.Detect; }
    bool Underground() const { return _needs.Underground; }

    /// One material for each key, in their order. Faces whose picture is missing have their own colour.
    std::vector<std::shared_ptr<Material>> MaterialsFor(const std::vector<MaterialKey>& keys);

    /// A picture, or null. "FIGS_CS2.BMX#3" is picture 3 of FIGS.BMX in colour set 2. `fadeRung` is an index into Hits.
    TexturePtr LoadSpriteTexture(const std::string& key, int fadeRung = 0);
    /// A mod's finer picture for the same key. Null when no mod has one.
    std::shared_ptr<const HdFrame> LoadHdFrame(const std::string& key);
    /// All frames of a creature; null for a damaged PNG. Sheets in full colour ignore `colorSet` and `fadeRung`.
    TexturePtr PackageSheetTexture(const std::shared_ptr<const CreaturePackage>& package, int colorSet,
                                   int fadeRung = 0);
    std::shared_ptr<Material> GetSpriteMaterial(const TexturePtr& texture,
                                                WorldShaders::Surface surface = WorldShaders::Surface::Sprite);
    std::shared_ptr<Material> GetSpriteMaterial(const HdFrame& frame);
    /// The quad of a picture, shared by equal ones. On one spot, the picture with the highest layer covers the others.
    std::shared_ptr<const Mesh> GetQuad(const std::shared_ptr<Mesh>& quad, int layer);
    int NextSpriteLayer(Vec3 place) { return _spriteLayers[{place.x, place.y, place.z}]++; }

private:
    std::shared_ptr<Material> MaterialFor(const MaterialKey& key);
    std::vector<Rgba> RemappedPalette(int colorSet);
    std::vector<Rgba> Faded(const std::vector<Rgba>& palette, int rung) const;

    Needs _needs;
    std::map<TerrainPen, std::shared_ptr<Material>> _penMaterials;
    std::map<std::string, std::shared_ptr<Material>> _slotMaterials; // null: the picture is missing
    std::map<std::string, TexturePtr> _spriteTextures;
    std::map<std::string, std::shared_ptr<const HdFrame>> _finerPictures; // null: no mod has one
    std::map<std::tuple<std::shared_ptr<const CreaturePackage>, int, int>, TexturePtr> _packageSheets;
    std::map<TexturePtr, std::shared_ptr<Material>> _spriteMaterials;
    std::map<int, std::vector<Rgba>> _remappedPalettes; // by colour set
    std::map<std::array<float, 6>, std::shared_ptr<const Mesh>> _quads;
    std::map<std::array<float, 3>, int> _spriteLayers;
};

} // namespace Quillmere
