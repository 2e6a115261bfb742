#pragma once

#include "engine/tasks/Task.hpp"

namespace Quillmere {

/// Fills the running game. Each gives false, with a line in the log, when it can't; the game goes on as it was then.
class IGameStateLoader {
public:
    virtual ~IGameStateLoader() = default;

    virtual Task<bool> LoadNewGameAsync() = 0;
    /// Moves the running game to the beginning of a chapter.
    virtual Task<bool> ApplyChapterStartAsync(int chapterNumber) = 0;
    /// A save by its key. Throws Argument for a blank one.
    virtual Task<bool> LoadFromSaveAsync(std::string saveGameAddressableKey) = 0;
    /// A save by its path. Throws Argument for a blank one.
    virtual Task<bool> LoadFromFileAsync(std::string filePath) = 0;
};

} // namespace Quillmere
