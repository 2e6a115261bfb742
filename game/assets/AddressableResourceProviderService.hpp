/*
 * Answers a resource service's questions from a set of assets, held by reference: one asks only
 * where a key is, the other loads it and writes to the log.
 */
#pragma once

#include "engine/assets/Assets.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

/// Loads through `assets`, which must outlive this object.
class AddressableResourceProviderService final : public IResourceProviderService {
public:
    explicit AddressableResourceProviderService(const Assets& assets) : _assets(assets) {}

protected:
    bool IsThere(const std::string& key, const TypeInfo& type) const override
    {
        // A key that is found here can still fail to load in Get.
        return _assets.Locate(key, &type).has_value();
    }
    std::shared_ptr<void> Get(const std::string& key, const TypeInfo& type) override;

private:
    const Assets& _assets;
    Logger _logger = Logger::For<AddressableResourceProviderService>();
};

} // namespace Quillmere
