#pragma once

#include "engine/tasks/Task.hpp"

namespace Quillmere {

class IBookScreens {
public:
    virtual ~IBookScreens() = default;

    virtual Task<bool> ShowBookAsync(std::string file) = 0; // false when the player left it early
    /// `round` says how often the intro has played. Every 30th time the credits have more lines. False when the
    /// player ended them early.
    virtual Task<bool> PlayCreditsAsync(int round) = 0;
    virtual Task<> OpenContentsAsync() = 0;
    virtual Task<> ShowMapNoteAsync(int map) = 0;
};

} // namespace Quillmere
