#pragma once

#include "game/log/Logger.hpp"
#include "game/ui/framework/IActionHandler.hpp"
#include "game/ui/framework/ScreenBase.hpp"

namespace Quillmere {

class GameSession;
class IBookSpreadBackdrop;
class IDialogManager;
class IGameFlow;
class IMidiPlaybackManager;
class IResourceProviderService;
class ScreenNavigator;

/// The list of chapters. The player can watch past ones again; future ones are covered.
class ContentsMenu final : public ScreenBase, public IActionHandler {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IResourceProviderService> Resources;
        std::shared_ptr<ScreenNavigator> Navigator;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<IMidiPlaybackManager> Music;
        std::shared_ptr<IBookSpreadBackdrop> Backdrop;
        std::function<IGameFlow*()> Flow;
    };
    void Construct(Needs needs) { _needs = std::move(needs); }

    void PrimaryAction(int actionId) override;
    Task<> SecondaryAction(int actionId) override;

protected:
    void BuildWhileHidden() override;

private:
    int CurrentChapter() const;
    /// Returns the top of the chapter's line, if the page has one.
    std::optional<float> AddChapter(int number, int actionId);
    void Cover(float top);
    Task<> ReplayAsync(int chapter);

    Needs _needs;
    const Logger _logger = Logger::For<ContentsMenu>();
    bool _isReplaying = false;
};

} // namespace Quillmere
