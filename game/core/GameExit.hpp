#pragma once

#include <exception>

namespace Quillmere {

/// How the game ends. Set here, and it ends after the frame.
struct GameExit {
    bool IsWanted = false;
    std::exception_ptr Error; // why it can't go on

    void Fail(std::exception_ptr error)
    {
        Error = error;
        IsWanted = true;
    }
};

} // namespace Quillmere
