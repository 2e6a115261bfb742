#pragma once

#include "engine/tasks/Task.hpp"
#include "game/records/ChapterScenes.hpp"
#include "game/records/Location.hpp"
#include "game/records/ZoneTransition.hpp"

namespace Quillmere {

/// Leads from the title into the world and back. While one flow runs, a second is refused. An error leads to the title;
/// what fails before the world is left leaves the party there.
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
    /// Whoever finds no zone there is back where he was, and can try again. Who was sent there can't: the title shows.
    virtual Task<ZoneTransitionKind> TransitionTo(Location destination, bool isSent = false) = 0;
    /// Serves one request of the world, if the party is free. Whoever leads it asks for this in each frame. True when
    /// there was nothing to serve.
    virtual bool PumpWorldLoop() = 0;
    /// Over whatever shows; this is no flow, and never refused.
    virtual Task<> PlayChapterScenesAsync(int chapter, ChapterScenesMode mode) = 0;
};

} // namespace Quillmere
