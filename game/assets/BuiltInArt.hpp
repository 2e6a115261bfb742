#pragma once

#include "engine/assets/Asset.hpp"
#include "engine/graphics/Texture.hpp"
#include "engine/tasks/Task.hpp"

#include <map>

namespace Quillmere {

/// Art of our own, as textures: "Enhanced/Stone/slab" is data/art/Enhanced/Stone/slab.png.
class BuiltInArt final : public IAssetLocator, public IAssetProvider, public OwnsFlows {
public:
    using Files = std::map<std::string, std::string_view, std::less<>>; // PNG or JPEG, by their keys

    explicit BuiltInArt(Files files = Shipped()) : _files(std::move(files)) {}

    std::string_view Name() const override { return "BuiltInArt"; }
    std::vector<std::string> Keys() const override;
    std::optional<AssetLocation> Locate(std::string_view key, const TypeInfo* wanted) override;
    Asset Provide(const AssetLocation& location) override;
    /// Decodes all pictures in the background, so that none delays the game when it is first shown.
    Task<> PreloadAsync();

    /// How the texture with this key is filtered and repeated, also when a mod replaces its picture.
    static TextureKind KindOf(std::string_view key);

private:
    static Files Shipped();

    Files _files;
    std::map<std::string, std::vector<Image>, std::less<>> _read; // decoded with mipmaps, until Provide takes them
};

} // namespace Quillmere
