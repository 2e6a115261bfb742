#pragma once

#include "engine/assets/Asset.hpp"
#include "game/log/Logger.hpp"

#include <deque>
#include <map>

namespace Quillmere {

class Assets;
class IResourceProvider;

/// Loads files of the player's copy of the old game: records, and pictures also as Sprite or IndexedTexture.
class OrvResourceProvider final : public IAssetProvider {
public:
    static constexpr std::string_view ProviderId = "OrvResourceProvider";

    /// The palettes of pictures come from `assets`, since mods can replace them.
    OrvResourceProvider(const Assets& assets, std::shared_ptr<const IResourceProvider> files);

    std::string_view Name() const override { return ProviderId; }
    /// Throws NotFound when the file is missing or can't be decoded; the log says why.
    Asset Provide(const AssetLocation& location) override;

    const IResourceProvider& Files() const { return *_files; }

    /// From now on, everything is loaded anew. Assets in use stay as they are. Unused.
    void ClearCaches();

private:
    using Key = std::pair<std::string, const TypeInfo*>;

    Asset LoadResource(const std::string& path, const TypeInfo& requestedType);
    Asset GetOrExtractResource(const std::string& resourceId, const TypeInfo& recordType);
    Asset Extract(const std::string& resourceId, const TypeInfo& recordType) const;
    Asset ProcessResource(Asset record, const TypeInfo& requestedType, std::optional<int> index,
                          const std::string& path) const;
    Asset GetSubResource(const Asset& record, int index, const std::string& path) const;

    const Assets& _assets;
    const std::shared_ptr<const IResourceProvider> _files;
    std::map<Key, Asset> _extracted;
    // Textures are large: of the assets that nobody uses, only the newest are kept.
    static constexpr std::size_t MostKept = 64;
    std::map<Key, std::weak_ptr<void>> _resources;
    std::deque<Asset> _newest;
    Logger _logger = Logger::For<OrvResourceProvider>();
};

} // namespace Quillmere
