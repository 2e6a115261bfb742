#pragma once

#include "engine/assets/Assets.hpp"
#include "engine/services/EntryPoints.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

/// Loads through the locators and providers of `assets`, which must outlive it.
class AddressableResourceProviderService final : public IResourceProviderService, public IDispose {
public:
    explicit AddressableResourceProviderService(const Assets& assets);

    void ReleaseAssets(AssetOwner owner) override;
    /// Releases what all owners have.
    void Dispose() override;

protected:
    Task<std::shared_ptr<void>> LoadAsync(std::string key, const TypeInfo& type, AssetOwner owner) override;

private:
    using Load = Task<AssetHandle<void>>;
    static Task<std::shared_ptr<void>> Nothing() { co_return nullptr; }
    static Task<std::shared_ptr<void>> Finish(Load load, std::string key, Logger logger);

    const Assets& _assets;
    std::map<const void*, std::vector<Load>> _loadsByOwner; // a load holds what it brought
    Logger _logger = Logger::For<AddressableResourceProviderService>();
};

} // namespace Quillmere
