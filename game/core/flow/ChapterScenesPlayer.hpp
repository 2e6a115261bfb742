/*
 * Offers a chapter's scenes as one task that the game flow can await before it goes on. The
 * private methods form a chain, from finding the chapter to playing its single parts.
 */
#pragma once

#include "engine/tasks/OwnsFlows.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/log/Logger.hpp"
#include "game/records/sounds/ChapterSongMap.hpp"

namespace Quillmere {

class FullMapView;
class IBookScreens;
class ICutscenePresenter;
class IDialogManager;
class IMidiPlaybackManager;
class IResourceProviderService;
class ScreenNavigator;
struct Chapter;

/// Plays the animations and book pages that open or close a chapter. After an error it skips the rest.
class ChapterScenesPlayer final : public OwnsFlows {
public:
    // Shared pointers keep these services alive for as long as the player exists.
    struct Needs {
        std::shared_ptr<ICutscenePresenter> Cutscenes;
        std::shared_ptr<IBookScreens> Books;
        std::shared_ptr<IResourceProviderService> Resources;
        std::shared_ptr<ScreenNavigator> Navigator;
        std::shared_ptr<FullMapView> Map;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<IMidiPlaybackManager> Music;
    };
    explicit ChapterScenesPlayer(Needs needs) : _needs(std::move(needs)) {}

    // Ends normally even if a scene fails; only cancellation is thrown. A chapter that isn't in
    // the catalog plays nothing.
    Task<> PlayAsync(int chapter, ChapterScenesMode mode);

private:
    Task<> PlayAll(int chapter, ChapterScenesMode mode);
    // Takes the pointer by value, so that the coroutine itself owns the chapter while it waits.
    Task<> PlayParts(std::shared_ptr<const Chapter> chapter, ChapterScenesMode mode);
    std::shared_ptr<const ChapterSongMap> LoadSongs();
    Task<> ShowSummaryAsync(int chapter);

    const Needs _needs;
    const Logger _logger = Logger::For<ChapterScenesPlayer>();
};

} // namespace Quillmere
