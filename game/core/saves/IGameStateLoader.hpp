#pragma once

#include "engine/tasks/Task.hpp"

namespace Quillmere {

/// Fills the running game. A function that fails gives false, with a line in the log, and leaves the game as it was.
class IGameStateLoader {
public:
    virtual ~IGameStateLoader() = default;

    /// Begins a new game and its first chapter. Also false when nobody travels in it: that shows only when the
    /// chapter's dialogue has run, so the game before is gone then.
    virtual Task<bool> LoadNewGameAsync() = 0;
    /// Begins a later chapter of the running game: sets the party's place, time, goods and members.
    virtual Task<bool> ApplyChapterStartAsync(int chapterNumber) = 0;
    /// These two functions throw Argument for a blank key or path.
    virtual Task<bool> LoadFromSaveAsync(std::string saveGameAddressableKey) = 0;
    virtual Task<bool> LoadFromFileAsync(std::string filePath) = 0;
};

} // namespace Quillmere
