#pragma once

#include "engine/tasks/Task.hpp"

namespace Quillmere {

class IBookScreens {
public:
    virtual ~IBookScreens() = default;

    virtual Task<bool> ShowBookAsync(std::string file) = 0; // false when the player left it early
    virtual Task<bool> PlayCreditsAsync(int round) = 0; // rounds count from 1; false when the player ended them early
    virtual Task<> OpenContentsAsync() = 0;
    virtual Task<> ShowMapNoteAsync(int map) = 0;
};

} // namespace Quillmere
