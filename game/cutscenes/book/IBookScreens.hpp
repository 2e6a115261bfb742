#pragma once

#include "engine/tasks/Task.hpp"

namespace Quillmere {

class IBookScreens {
public:
    virtual ~IBookScreens() = default;

    virtual Task<bool> ShowBookAsync(std::string file) = 0; // false when the player left it early
    /// `round` says how often the intro has played: some lines show only in one of 30 rounds. False when the player
    /// ended the credits early.
    virtual Task<bool> PlayCreditsAsync(int round) = 0;
    virtual Task<> OpenContentsAsync() = 0;
    virtual Task<> ShowMapNoteAsync(int map) = 0;
};

} // namespace Quillmere
