#pragma once

#include "engine/tasks/Task.hpp"

namespace Quillmere {

/// Fills the running game. A function that fails gives false, with a line in the log, and leaves the game as it was.
class IGameStateLoader {
public:
    virtual ~IGameStateLoader() = default;

    virtual Task<bool> LoadNewGameAsync() = 0;
    virtual Task<bool> ApplyChapterStartAsync(int chapterNumber) = 0;
    /// These two functions throw Argument for a blank key or path.
    virtual Task<bool> LoadFromSaveAsync(std::string saveGameAddressableKey) = 0;
    virtual Task<bool> LoadFromFileAsync(std::string filePath) = 0;
};

} // namespace Quillmere
