/*
 * Declares the service that plays a chest's riddle. One PuzzleScreen serves all riddles, so a run
 * has to end before the next begins.
 */
#pragma once

#include "game/dialogue/DialogResourceLoader.hpp"
#include "game/locations/IPuzzleService.hpp"

namespace Quillmere {

class GameSession;
class IDialogManager;
class IMidiPlaybackManager;
class ScreenNavigator;
class PuzzleScreen;

class PuzzleService final : public IPuzzleService, public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<ScreenNavigator> Navigator;
        std::shared_ptr<DialogResourceLoader> Riddles;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<IMidiPlaybackManager> Music;
        std::shared_ptr<IScreenFade> Fade;
        std::shared_ptr<PuzzleScreen> Screen;
    };
    explicit PuzzleService(Needs needs) : _needs(std::move(needs)) {}

    Task<DarknessPtr> RunAsync(int puzzle) override;

private:
    /// Null, with a line in the log, when there is no such riddle.
    DialogEntryPtr Load(int puzzle);
    // Runs inside RunAsync, which closes the screen whether this returns or throws.
    Task<DarknessPtr> PlayAsync(DialogEntryPtr riddle);

    const Needs _needs;
    const Logger _logger{"PuzzleService"};
    // True from the start of RunAsync to its end; a call in between gets null.
    bool _isRunning = false;
};

} // namespace Quillmere
