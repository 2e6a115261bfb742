#pragma once

#include "engine/base/Records.hpp"
#include "engine/tasks/Task.hpp"

namespace Quillmere {

/// Loads records of old files, and pictures as Sprite or IndexedTexture:
///
///     _frame = co_await _resources->LoadAssetAsync<const Sprite>("FRAME.SCX");
///
/// An asset lives as long as it is in use, so there is nothing to release. The newest pictures stay decoded: ask for
/// them each time that a screen opens, which also shows what a painter has changed.
class IResourceProviderService {
public:
    virtual ~IResourceProviderService() = default;

    /// Null, with a line in the log, when nothing has this key, or when it can't be decoded.
    template <class T>
    Task<std::shared_ptr<T>> LoadAssetAsync(std::string key)
    {
        static_assert(std::is_const_v<T>, "All share what is loaded: ask for a const one, and change a copy.");
        return WithType<T>(LoadAsync(std::move(key), TypeOf<T>()));
    }
    /// Whether the game or a mod has something under this key.
    template <class T>
    bool Contains(const std::string& key) const
    {
        return IsThere(key, TypeOf<T>());
    }

protected:
    virtual bool IsThere(const std::string&, const TypeInfo&) const { return true; }
    virtual Task<std::shared_ptr<void>> LoadAsync(std::string key, const TypeInfo& type) = 0;

private:
    template <class T>
    static Task<std::shared_ptr<T>> WithType(Task<std::shared_ptr<void>> load)
    {
        co_return std::static_pointer_cast<T>(co_await load);
    }
};

} // namespace Quillmere
