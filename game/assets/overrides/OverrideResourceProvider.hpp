#pragma once

#include "engine/assets/Asset.hpp"
#include "engine/graphics/Texture.hpp"
#include "game/assets/overrides/OverrideFiles.hpp"
#include "game/log/Logger.hpp"

#include <deque>
#include <map>

namespace Quillmere {

class Assets;
class IResourceProvider;

/// Loads the files that OverrideResourceLocator finds. When one can't be used, the log says so, and the next folder's
/// file or the old game's is loaded instead.
class OverrideResourceProvider final : public IAssetProvider {
public:
    static constexpr std::string_view ProviderId = "OverrideResourceProvider";

    OverrideResourceProvider(const Assets& assets, std::shared_ptr<OverrideFiles> files,
                             std::shared_ptr<const IResourceProvider> game);

    std::string_view Name() const override { return ProviderId; }
    Asset Provide(const AssetLocation& location) override;

private:
    struct Known {
        std::weak_ptr<void> Made;
        OverrideFiles::Changes Changed;
    };

    Asset Load(const AssetLocation& location) const;
    /// So that a screen that opens again needn't wait for its pictures.
    void Keep(const Asset& picture);
    void Report(const AssetLocation& location, std::string_view reason) const;
    /// The game's own record with the changes of all folders.
    Asset LoadMerged(const AssetLocation& location, std::shared_ptr<void> shipped) const;

    const Assets& _assets;
    const std::shared_ptr<OverrideFiles> _files;
    const std::shared_ptr<const IResourceProvider> _game;
    std::map<std::tuple<std::string, const TypeInfo*, float>, Known> _known; // also by the width of their screen
    // Textures are large: of the pictures that nobody uses, only the newest are kept.
    static constexpr long MostPixels = 64'000'000;
    std::deque<Asset> _newest;
    const Logger _logger = Logger::For<OverrideResourceProvider>();
};

} // namespace Quillmere
