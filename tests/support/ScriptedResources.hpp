#pragma once

#include "game/assets/IResourceProviderService.hpp"

#include <map>

namespace Quillmere {

/// Stands in for the files of the game: serves what a test has put under their keys, and nothing else.
class ScriptedResources final : public IResourceProviderService {
public:
    template <class T>
    void Serve(std::string_view key, T resource)
    {
        _resources[std::string(key)] = std::make_shared<T>(std::move(resource));
    }

    std::exception_ptr error;        // every load throws it, unless it is null
    std::vector<std::string> loaded; // the keys, in order

protected:
    std::shared_ptr<void> Get(const std::string& key, const TypeInfo&) override
    {
        loaded.push_back(key);
        if (error)
            std::rethrow_exception(error);
        const auto found = _resources.find(key);
        return found != _resources.end() ? found->second : nullptr;
    }

private:
    std::map<std::string, std::shared_ptr<void>> _resources;
};

} // namespace Quillmere
