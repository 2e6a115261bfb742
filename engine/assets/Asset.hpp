#pragma once

#include "engine/base/Records.hpp"

namespace Quillmere {

/// A loaded picture, sound or other resource of any type, shared by its users. May be empty.
class Asset {
public:
    Asset() = default;
    template <class T>
    Asset(std::shared_ptr<T> thing) : Asset(TypeOf<T>(), std::const_pointer_cast<std::remove_const_t<T>>(thing))
    {
    }
    /// For callers that know the type only at run time.
    Asset(const TypeInfo& type, std::shared_ptr<void> thing) : _type(&type), _thing(std::move(thing)) {}

    /// Null when the asset has another type.
    template <class T>
    std::shared_ptr<T> As() const
    {
        return std::static_pointer_cast<T>(As(TypeOf<T>()));
    }
    std::shared_ptr<void> As(const TypeInfo& type) const { return _type == &type ? _thing : nullptr; }

    /// Null when the asset was never given anything.
    const TypeInfo* Type() const { return _type; }

    explicit operator bool() const { return _thing != nullptr; }

private:
    const TypeInfo* _type = nullptr;
    std::shared_ptr<void> _thing;
};

/// What a key stands for. `provider` names the IAssetProvider that can make it.
struct AssetLocation {
    std::string key, id, provider;
    const TypeInfo* wanted = nullptr;
};

/// Finds out which asset a key stands for.
class IAssetLocator {
public:
    virtual ~IAssetLocator() = default;

    virtual std::string_view Name() const = 0;
    virtual std::vector<std::string> Keys() const { return {}; }
    /// None when the locator doesn't know the key. `wanted` may be null: then any type will do.
    virtual std::optional<AssetLocation> Locate(std::string_view key, const TypeInfo* wanted) = 0;
};

/// Makes assets. May return the same one again as long as its files don't change.
class IAssetProvider {
public:
    virtual ~IAssetProvider() = default;

    virtual std::string_view Name() const = 0;
    /// An empty asset is a success, too. Throws when the asset can't be made.
    virtual Asset Provide(const AssetLocation& location) = 0;
};

} // namespace Quillmere
