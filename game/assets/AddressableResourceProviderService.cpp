/*
 * Loads an asset and logs how it went at a level that fits: success is debug, a broken asset is an
 * error, and a missing key is a warning for sprites, indexed textures and palettes but debug for
 * other types.
 */
#include "game/assets/AddressableResourceProviderService.hpp"

#include "engine/base/Errors.hpp"
#include "game/assets/IndexedTexture.hpp"
#include "game/records/PaletteResource.hpp"

namespace Quillmere {

/// Whether just nothing has this key.
static bool IsMissing(const std::exception_ptr& error)
{
    // An exception pointer shows its type only when thrown again.
    try {
        std::rethrow_exception(error);
    } catch (const Errors::MissingKey&) {
        return true;
    } catch (...) {
        return false;
    }
}

std::shared_ptr<void> AddressableResourceProviderService::Get(const std::string& key, const TypeInfo& type)
{
    // Compared by address, so TypeOf must give one object for each type.
    const TypeInfo* const seen[] = {&TypeOf<Sprite>(), &TypeOf<IndexedTexture>(), &TypeOf<PaletteResource>()};
    const AssetHandle<void> handle = _assets.Load(key, type);
    if (handle.Succeeded())
        _logger.LogDebug("Successfully loaded asset with key: {Key}", key);
    else if (!IsMissing(handle.Error()))
        _logger.LogError("Failed to load asset with key: {Key}. Reason: {Exception}", key, TextOf(handle.Error()));
    else if (std::ranges::find(seen, &type) != std::end(seen))
        _logger.LogWarning("No resource at key: {Key}", key);
    else // often no fault
        _logger.LogDebug("No resource at key: {Key}", key);
    return handle.Result();
}

} // namespace Quillmere
