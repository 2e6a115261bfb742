/*
 * Declares a cache that remembers loads by key and type.
 */
#pragma once

#include "engine/assets/Assets.hpp"
#include "game/assets/IResourceCache.hpp"
#include "game/log/Logger.hpp"

#include <map>

namespace Quillmere {

/// Loads through `assets`, which must outlive this object.
class ResourceCache final : public IResourceCache {
public:
    explicit ResourceCache(const Assets& assets) : _assets(assets) {}

protected:
    // Doesn't look at _loads, so true says nothing about whether loading succeeds.
    bool IsThere(const std::string& key, const TypeInfo& type) const override
    {
        return _assets.Locate(key, &type).has_value();
    }
    Task<std::shared_ptr<void>> LoadAsync(std::string key, const TypeInfo& type) override;

private:
    using Load = Task<std::shared_ptr<void>>;
    static Load Finish(Task<AssetHandle<void>> load, std::string key, Logger logger);

    const Assets& _assets;
    // Types are compared by address, so each TypeInfo must outlive the map. Successful loads stay
    // here as long as the cache does.
    std::map<std::pair<std::string, const TypeInfo*>, Load> _loads;
    Logger _logger = Logger::For<ResourceCache>();
};

} // namespace Quillmere
