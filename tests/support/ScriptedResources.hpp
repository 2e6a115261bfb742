#pragma once

#include "engine/tasks/Wait.hpp"
#include "game/assets/IResourceProviderService.hpp"

#include <map>

namespace Quillmere {

/// Stands in for the files of the game: serves what a test has put under their keys, and nothing else. A load takes a
/// frame.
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
    Task<std::shared_ptr<void>> LoadAsync(std::string key, const TypeInfo&) override
    {
        loaded.push_back(key);
        const auto found = _resources.find(key);
        return Load(found != _resources.end() ? found->second : nullptr, error);
    }

private:
    static Task<std::shared_ptr<void>> Load(std::shared_ptr<void> resource, std::exception_ptr error)
    {
        co_await NextUpdate();
        if (error)
            std::rethrow_exception(error);
        co_return resource;
    }

    std::map<std::string, std::shared_ptr<void>> _resources;
};

} // namespace Quillmere
