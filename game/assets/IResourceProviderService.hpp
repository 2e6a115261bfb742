#pragma once

#include "engine/base/Records.hpp"
#include "engine/tasks/Task.hpp"

namespace Quillmere {

/// Who loads something and lets go of it again: a screen, a component, a service. Usually `this`.
class AssetOwner {
public:
    AssetOwner(std::nullptr_t) {}
    template <class T>
    AssetOwner(const T* owner) : _address(AddressOf(owner)), _name(TypeOf<T>().name)
    {
    }

    const void* Address() const { return _address; }
    std::string_view Name() const { return _name; }

private:
    /// The same for an object and for its bases.
    template <class T>
    static const void* AddressOf(const T* owner)
    {
        if constexpr (std::is_polymorphic_v<T>)
            return dynamic_cast<const void*>(owner);
        else
            return owner;
    }

    const void* _address = nullptr;
    std::string_view _name;
};

/// Loads by key: records of old files, pictures as Sprite or IndexedTexture.
///
///     const auto frame = co_await _resources->LoadAssetAsync<const Sprite>("FRAME.SCX", this);
///     ...
///     void OnDestroy() override { _resources->ReleaseAssets(this); }
class IResourceProviderService {
public:
    virtual ~IResourceProviderService() = default;

    /// Null, with a line in the log, when the key leads to nothing or doesn't decode. The owner keeps what it loaded
    /// until it releases all of it.
    template <class T>
    Task<std::shared_ptr<T>> LoadAssetAsync(std::string key, AssetOwner owner)
    {
        static_assert(std::is_const_v<T>, "All share what is loaded: ask for a const one, and change a copy.");
        return WithType<T>(LoadAsync(std::move(key), TypeOf<T>(), owner));
    }
    virtual void ReleaseAssets(AssetOwner owner) = 0;

protected:
    virtual Task<std::shared_ptr<void>> LoadAsync(std::string key, const TypeInfo& type, AssetOwner owner) = 0;

private:
    template <class T>
    static Task<std::shared_ptr<T>> WithType(Task<std::shared_ptr<void>> load)
    {
        co_return std::static_pointer_cast<T>(co_await load);
    }
};

} // namespace Quillmere
