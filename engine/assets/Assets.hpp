#pragma once

#include "engine/assets/Asset.hpp"

namespace Quillmere {

/// The result of a load. Keeps the asset in memory as long as a copy of the handle lives.
template <class T>
class AssetHandle {
public:
    AssetHandle() = default;
    AssetHandle(std::shared_ptr<T> result, std::exception_ptr error)
        : _isValid(true), _result(std::move(result)), _error(std::move(error))
    {
    }

    /// True from the load until `Release`.
    bool IsValid() const { return _isValid; }
    /// True also when the provider had nothing to give: then the result is null.
    bool Succeeded() const { return _isValid && !_error; }
    const std::shared_ptr<T>& Result() const { return _result; }
    std::exception_ptr Error() const { return _error; }
    void Release() { *this = {}; }

private:
    bool _isValid = false;
    std::shared_ptr<T> _result;
    std::exception_ptr _error;
};

/// Finds assets by key and type through a list of locators, and has them made by providers. Keeps none itself.
class Assets {
public:
    std::vector<std::shared_ptr<IAssetLocator>> locators; // the first one that knows a key decides
    std::vector<std::shared_ptr<IAssetProvider>> providers;

    std::optional<AssetLocation> Locate(std::string_view key, const TypeInfo* wanted = nullptr) const;

    /// Ends within the call and never throws: the error is in the handle.
    template <class T>
    AssetHandle<T> Load(std::string_view key) const
    {
        const AssetHandle<void> loaded = Load(key, TypeOf<T>());
        return {std::static_pointer_cast<T>(loaded.Result()), loaded.Error()};
    }
    AssetHandle<void> Load(std::string_view key, const TypeInfo& wanted) const;

private:
    /// Throws when no locator knows the key or no provider makes it.
    Asset Provide(std::string_view key, const TypeInfo& wanted) const;
};

} // namespace Quillmere
