#pragma once

namespace Quillmere {

/// Fills the running game. A function that fails gives false, with a line in the log, and leaves the game as it was.
class IGameStateLoader {
public:
    virtual ~IGameStateLoader() = default;

    /// Begins a new game and its first chapter. Also false when nobody travels in it: that shows only when the
    /// chapter's dialogue has run, so the game before is gone then.
    virtual bool LoadNewGame() = 0;
    /// Begins a later chapter of the running game: sets the party's place, time, goods and members.
    virtual bool ApplyChapterStart(int chapterNumber) = 0;
    /// These two functions throw Argument for a blank key or path.
    virtual bool LoadFromSave(const std::string& saveGameAddressableKey) = 0;
    virtual bool LoadFromFile(const std::string& filePath) = 0;
};

} // namespace Quillmere
