#include "game/assets/AddressableResourceProviderService.hpp"

namespace Quillmere {

AddressableResourceProviderService::AddressableResourceProviderService(const Assets& assets) : _assets(assets)
{
    _logger.LogInformation("AddressableResourceProviderService created.");
}

Task<std::shared_ptr<void>> AddressableResourceProviderService::LoadAsync(std::string key, const TypeInfo& type,
                                                                          AssetOwner owner)
{
    if (!owner.Address()) {
        _logger.LogError("Asset loading requires a non-null owner for tracking.");
        return Nothing();
    }
    if (!_assets.Locate(key, &type)) {
        _logger.LogDebug("No resource at key: {Key}", key);
        return Nothing();
    }
    Load load = _assets.LoadAsync(key, type);
    _loadsByOwner[owner.Address()].push_back(load);
    return Finish(std::move(load), std::move(key), _logger);
}

Task<std::shared_ptr<void>> AddressableResourceProviderService::Finish(Load load, std::string key, Logger logger)
{
    const AssetHandle<void> handle = co_await load;
    if (handle.Succeeded())
        logger.LogDebug("Successfully loaded asset with key: {Key}", key);
    else
        logger.LogError("Failed to load asset with key: {Key}. Reason: {Exception}", key, TextOf(handle.Error()));
    co_return handle.Result();
}

void AddressableResourceProviderService::ReleaseAssets(AssetOwner owner)
{
    if (!owner.Address()) {
        _logger.LogWarning("Cannot release assets for a null owner.");
        return;
    }
    if (const auto released = _loadsByOwner.extract(owner.Address()))
        _logger.LogDebug("Releasing {Count} assets for owner {Owner}", released.mapped().size(), owner.Name());
}

void AddressableResourceProviderService::Dispose()
{
    _logger.LogInformation("Disposing AddressableResourceProviderService and releasing all tracked handles.");
    _loadsByOwner.clear();
}

} // namespace Quillmere
