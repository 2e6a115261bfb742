#pragma once

#include "engine/assets/Assets.hpp"

namespace Quillmere::Tools {

/// The files of a game folder, loaded as the game does it.
class GameAssets : public Assets {
public:
    explicit GameAssets(const Path& folder);
    GameAssets(const GameAssets&) = delete;

    template <class T>
    std::shared_ptr<const T> Get(const std::string& key) const
    {
        const auto handle = Load<const T>(key);
        if (handle.Error())
            std::rethrow_exception(handle.Error());
        return handle.Result();
    }
};

} // namespace Quillmere::Tools
