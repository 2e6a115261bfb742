#pragma once

#include "game/assets/IResourceProviderService.hpp"
#include "game/log/Logger.hpp"

#include <map>

namespace Quillmere {

/// Keeps the files that a scene has loaded. A missing file is looked for and logged only once.
class ResourceSet {
public:
    explicit ResourceSet(std::shared_ptr<IResourceProviderService> cache) : _cache(std::move(cache)) {}

    template <class T>
    bool Contains(const std::string& key) const
    {
        return _cache->Contains<T>(key);
    }

    /// Whether the scene has asked for this key already.
    template <class T>
    bool Knows(const std::string& key) const
    {
        return _known.contains({key, &TypeOf<T>()});
    }

    /// Null when the file is missing. The first call for a key loads the file, which delays the frame.
    template <class T>
    std::shared_ptr<const T> Get(const std::string& key)
    {
        const std::pair place(key, &TypeOf<T>());
        if (const auto known = _known.find(place); known != _known.end())
            return std::static_pointer_cast<const T>(known->second);
        if (!Contains<T>(key)) {
            Logger("ResourceSet")
                .LogInformation("Frame names {Filename}, which this game does not contain; skipped.", key);
            _known.emplace(place, nullptr);
            return nullptr;
        }
        const auto loaded = _cache->Load<const T>(key);
        if (!loaded)
            Logger("ResourceSet")
                .LogWarning("Frame names {Filename}, which this game does not contain ({Reason}); skipped.", key,
                            "it can't be read");
        _known.emplace(place, loaded);
        return loaded;
    }

private:
    const std::shared_ptr<IResourceProviderService> _cache;
    std::map<std::pair<std::string, const TypeInfo*>, std::shared_ptr<const void>> _known;
};

} // namespace Quillmere
