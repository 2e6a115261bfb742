#include "game/assets/AddressableResourceProviderService.hpp"

#include "game/assets/IndexedTexture.hpp"
#include "game/records/PaletteResource.hpp"

namespace Quillmere {

/// Whether just nothing has this key.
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
    return Finish(std::move(load), std::move(key), type, _logger);
}

Task<std::shared_ptr<void>> AddressableResourceProviderService::Finish(Task<AssetHandle<void>> load, std::string key,
                                                                       const TypeInfo& type, Logger logger)
{
    const TypeInfo* const seen[] = {&TypeOf<Sprite>(), &TypeOf<IndexedTexture>(), &TypeOf<PaletteResource>()};
    const AssetHandle<void> handle = co_await load;
    if (handle.Succeeded())
        logger.LogDebug("Successfully loaded asset with key: {Key}", key);
    else if (!IsMissing(handle.Error()))
        logger.LogError("Failed to load asset with key: {Key}. Reason: {Exception}", key, TextOf(handle.Error()));
    else if (std::ranges::find(seen, &type) != std::end(seen))
        logger.LogWarning("No resource at key: {Key}", key);
    else // often no fault
        logger.LogDebug("No resource at key: {Key}", key);
    co_return handle.Result();
}

} // namespace Quillmere
