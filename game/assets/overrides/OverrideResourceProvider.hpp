#pragma once

#include "engine/assets/Asset.hpp"
#include "engine/graphics/Texture.hpp"
#include "game/assets/overrides/OverrideFiles.hpp"
#include "game/log/Logger.hpp"

#include <map>

namespace Quillmere {

class Assets;
class IResourceProvider;

/// Loads what OverrideResourceLocator has found. A file that can't be used costs one line in the log; then the next
/// folder's takes its place, or what the old game has.
class OverrideResourceProvider final : public IAssetProvider {
public:
    static constexpr std::string_view ProviderId = "OverrideResourceProvider";

    OverrideResourceProvider(const Assets& assets, std::shared_ptr<OverrideFiles> files,
                             std::shared_ptr<const IResourceProvider> game);

    std::string_view Name() const override { return ProviderId; }
    Asset Provide(const AssetLocation& location) override;

private:
    Asset Load(const AssetLocation& location) const;
    /// Tells the log why a file counts as missing.
    void Report(const AssetLocation& location, std::string_view reason) const;
    /// The record that comes with the game, changed by all folders.
    Asset LoadMerged(const AssetLocation& location, std::shared_ptr<void> shipped) const;

    const Assets& _assets;
    const std::shared_ptr<OverrideFiles> _files;
    const std::shared_ptr<const IResourceProvider> _game;
    std::map<std::pair<std::string, const TypeInfo*>, std::weak_ptr<void>> _shown; // isn't decoded again
    const Logger _logger = Logger::For<OverrideResourceProvider>();
};

} // namespace Quillmere
