/*
 * Shares one load among all requests for the same key and type, whether it is still running or
 * done. Only a load that ended without a result is started again.
 */
#include "game/assets/ResourceCache.hpp"

namespace Quillmere {

auto ResourceCache::LoadAsync(std::string key, const TypeInfo& type) -> Load
{
    const std::pair place(key, &type);
    if (const auto known = _loads.find(place); known != _loads.end()) {
        if (!known->second.IsDone() || known->second.Result())
            return known->second;
        _loads.erase(known); // tries again, since the file may be there by now
    }
    return _loads.emplace(place, Finish(_assets.LoadAsync(key, type), key, _logger)).first->second;
}

// A coroutine that may outlast the call, so it takes its own copies of the key and logger.
auto ResourceCache::Finish(Task<AssetHandle<void>> load, std::string key, Logger logger) -> Load
{
    const AssetHandle<void> handle = co_await load;
    if (!handle.Succeeded())
        logger.LogWarning("No resource {Key}: {Reason}", key, TextOf(handle.Error()));
    co_return handle.Result();
}

} // namespace Quillmere
