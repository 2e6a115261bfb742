#pragma once

#include "engine/base/Records.hpp"
#include "engine/tasks/Task.hpp"

namespace Quillmere {

/// Loads resources by key, and keeps them until the program ends.
class IResourceCache {
public:
    virtual ~IResourceCache() = default;

    /// Null, with a line in the log, when nothing has this key, or when it can't be decoded.
    template <class T>
    Task<std::shared_ptr<T>> GetOrLoadAsync(std::string key)
    {
        return As<T>(LoadAsync(std::move(key), TypeOf<T>()));
    }
    /// Whether the game or a mod has something under this key.
    template <class T>
    bool Contains(const std::string& key) const
    {
        return IsThere(key, TypeOf<T>());
    }

protected:
    virtual bool IsThere(const std::string& key, const TypeInfo& type) const = 0;
    virtual Task<std::shared_ptr<void>> LoadAsync(std::string key, const TypeInfo& type) = 0;
    template <class T>
    static Task<std::shared_ptr<T>> As(Task<std::shared_ptr<void>> load)
    {
        co_return std::static_pointer_cast<T>(co_await load);
    }
};

} // namespace Quillmere
