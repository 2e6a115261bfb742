#pragma once

#include "engine/base/Records.hpp"

namespace Quillmere {

/// A loaded thing of any type, shared by its users. Empty when there is none.
class Asset {
public:
    Asset() = default;
    template <class T>
    Asset(std::shared_ptr<T> thing) : Asset(TypeOf<T>(), std::const_pointer_cast<std::remove_const_t<T>>(thing))
    {
    }
    /// For callers that know the type only at run time.
    Asset(const TypeInfo& type, std::shared_ptr<void> thing) : _type(&type), _thing(std::move(thing)) {}

    /// The thing if it has exactly this type, else null.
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

/// Where a key leads: to something that the named provider makes.
struct AssetLocation {
    std::string key, id, provider;
    const TypeInfo* wanted = nullptr;
};

/// Knows where things are.
class IAssetLocator {
public:
    virtual ~IAssetLocator() = default;

    virtual std::string_view Name() const = 0;
    virtual std::vector<std::string> Keys() const { return {}; }
    /// The wanted type may be null: then any will do.
    virtual std::optional<AssetLocation> Locate(std::string_view key, const TypeInfo* wanted) = 0;
};

/// Makes things. It decodes and returns within the call, and may keep what it made as long as it is right.
class IAssetProvider {
public:
    virtual ~IAssetProvider() = default;

    virtual std::string_view Name() const = 0;
    /// Gives the thing, or nothing, which is a success too, or throws.
    virtual Asset Provide(const AssetLocation& location) = 0;
};

} // namespace Quillmere
