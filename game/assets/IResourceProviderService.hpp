#pragma once

#include "engine/base/Records.hpp"

namespace Quillmere {

/// Loads records of old files, and pictures as Sprite or IndexedTexture:
///
///     _frame = _resources->Load<const Sprite>("FRAME.SCX");
///
/// An asset lives as long as it is in use, so there is nothing to release. The newest pictures stay decoded: ask for
/// them each time that a screen opens, which also shows what a painter has changed.
class IResourceProviderService {
public:
    virtual ~IResourceProviderService() = default;

    /// Null, with a line in the log, when nothing has this key, or when it can't be decoded.
    template <class T>
    std::shared_ptr<T> Load(const std::string& key)
    {
        static_assert(std::is_const_v<T>, "All share what is loaded: ask for a const one, and change a copy.");
        return std::static_pointer_cast<T>(Get(key, TypeOf<T>()));
    }
    /// Whether the game or a mod has something under this key.
    template <class T>
    bool Contains(const std::string& key) const
    {
        return IsThere(key, TypeOf<T>());
    }

protected:
    virtual bool IsThere(const std::string&, const TypeInfo&) const { return true; }
    virtual std::shared_ptr<void> Get(const std::string& key, const TypeInfo& type) = 0;
};

} // namespace Quillmere
