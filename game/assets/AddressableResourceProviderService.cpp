#include "game/assets/AddressableResourceProviderService.hpp"

namespace Quillmere {

/// Whether just nothing has this key, which is no fault.
static bool IsMissing(const std::exception_ptr& error)
{
    try {
        std::rethrow_exception(error);
    } catch (const Errors::MissingKey&) {
        return true;
    } catch (...) {
        return false;
    }
}

Task<std::shared_ptr<void>> AddressableResourceProviderService::LoadAsync(std::string key, const TypeInfo& type)
{
    auto load = _assets.LoadAsync(key, type);
    return Finish(std::move(load), std::move(key), _logger);
}

Task<std::shared_ptr<void>> AddressableResourceProviderService::Finish(Task<AssetHandle<void>> load, std::string key,
                                                                       Logger logger)
{
    const AssetHandle<void> handle = co_await load;
    if (handle.Succeeded())
        logger.LogDebug("Successfully loaded asset with key: {Key}", key);
    else if (IsMissing(handle.Error()))
        logger.LogDebug("No resource at key: {Key}", key);
    else
        logger.LogError("Failed to load asset with key: {Key}. Reason: {Exception}", key, TextOf(handle.Error()));
    co_return handle.Result();
}

} // namespace Quillmere
