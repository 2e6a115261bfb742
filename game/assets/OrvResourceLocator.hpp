#pragma once

#include "engine/assets/Asset.hpp"
#include "game/log/Logger.hpp"
#include "game/resources/IResourceProvider.hpp"

namespace Quillmere {

/// Knows which keys the player's copy of the old game serves. OrvResourceProvider loads them.
class OrvResourceLocator final : public IAssetLocator {
public:
    static constexpr std::string_view LocatorId = "OrvResourceLocator";

    explicit OrvResourceLocator(std::shared_ptr<const IResourceProvider> files);

    std::string_view Name() const override { return LocatorId; }
    /// The files in archives. Locate also finds loose files, which aren't listed here.
    std::vector<std::string> Keys() const override;
    std::optional<AssetLocation> Locate(std::string_view key, const TypeInfo* wanted) override;

private:
    bool IsAvailable(const std::string& name) const;

    std::shared_ptr<const IResourceProvider> _files;
    std::map<std::string, ArchiveLocation> _archived;
    Logger _logger = Logger::For<OrvResourceLocator>();
};

} // namespace Quillmere
