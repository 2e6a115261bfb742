#pragma once

#include <exception>

namespace Quillmere {

/// Any service can set this to end the game after the current frame.
struct GameExit {
    bool IsWanted = false;
    std::exception_ptr Error; // why the game can't go on; null when the player quits

    void Fail(std::exception_ptr error)
    {
        Error = error;
        IsWanted = true;
    }
};

} // namespace Quillmere
