#pragma once

#include "engine/tasks/Task.hpp"
#include "game/records/ChapterScenes.hpp"
#include "game/records/Location.hpp"
#include "game/records/ZoneTransition.hpp"

namespace Quillmere {

/// Moves the player between title, chapters and world. While one of these calls runs, others do nothing. After an error
/// the title shows, unless the party is still in the world.
class IGameFlow {
public:
    virtual ~IGameFlow() = default;

    virtual bool Busy() const = 0;
    virtual Task<> Boot() = 0;
    virtual Task<> ShowMainMenu() = 0;
    virtual Task<> StartNewGame(bool playChapterScenes) = 0;
    virtual Task<bool> LoadSave(std::string path) = 0;
    virtual Task<> GoToChapter(int chapter) = 0;
    virtual Task<> EnterWorld() = 0;
    /// When the destination can't be loaded, the party stays where it was. If a dialogue or a temple sent it
    /// (`isSent`), the title shows instead.
    virtual Task<ZoneTransitionKind> TransitionTo(Location destination, bool isSent = false) = 0;
    /// Called in each frame while the party travels. Starts what waits, such as a teleport or the end of a chapter.
    /// True when the party is free and nothing waits.
    virtual bool PumpWorldLoop() = 0;
    /// Plays over the current screen, even while another of these calls runs.
    virtual Task<> PlayChapterScenesAsync(int chapter, ChapterScenesMode mode) = 0;
};

} // namespace Quillmere
