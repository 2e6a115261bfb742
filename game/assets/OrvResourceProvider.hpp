#pragma once

#include "engine/assets/Asset.hpp"
#include "game/log/Logger.hpp"

#include <deque>
#include <map>

namespace Quillmere {

class Assets;
class IResourceProvider;

/// Loads from the player's copy of the old game: records as they are decoded, pictures also as Sprite or
/// IndexedTexture. Asking again gives the same thing, as long as it is in use.
class OrvResourceProvider final : public IAssetProvider {
public:
    static constexpr std::string_view ProviderId = "OrvResourceProvider";

    /// Pictures ask `assets` for their palettes.
    OrvResourceProvider(const Assets& assets, std::shared_ptr<const IResourceProvider> files);

    std::string_view Name() const override { return ProviderId; }
    /// Throws NotFound for what isn't there or doesn't decode; the log says why.
    Asset Provide(const AssetLocation& location) override;

    /// All that the copy holds.
    const IResourceProvider& Files() const { return *_files; }

    /// Loads everything anew from now on. What was handed out stays as it is.
    void ClearCaches();

private:
    /// A file or a picture of one, and the type of what was made of it.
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
    // Pictures that are ready to be drawn are large: only the newest are kept here.
    static constexpr std::size_t MostKept = 64;
    std::map<Key, std::weak_ptr<void>> _resources;
    std::deque<Asset> _newest;
    Logger _logger = Logger::For<OrvResourceProvider>();
};

} // namespace Quillmere
