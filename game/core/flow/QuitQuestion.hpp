#pragma once

#include "engine/services/EntryPoints.hpp"
#include "engine/tasks/Task.hpp"

namespace Quillmere {

class GameSession;
class ICursorManager;
class IDialogManager;
class IGameFlow;
class IWindow;
class IWorldRuntime;
struct GameExit;

/// Asks whether the game shall end: for the menus, and before a closed window ends a running game. Meanwhile the game
/// stands still, so it doesn't matter what goes on: a fight, a film, another question.
class QuitQuestion final : public IInitialize, public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<IWindow> Window;
        std::shared_ptr<ICursorManager> Pointer;
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<GameExit> Exit;
        std::function<IWorldRuntime&()> World;
        std::function<IGameFlow&()> Flow;
        std::function<std::shared_ptr<IDialogManager>()> Dialogs; // apart from the game's own
    };
    explicit QuitQuestion(Needs needs) : _needs(std::move(needs)) {}

    void Initialize() override;
    Task<> AskAsync();

private:
    /// Whether anything could be lost. Between two chapters there is no world, and at the title the last game is still
    /// loaded.
    bool IsPlaying() const;
    void CloseWindow();

    const Needs _needs;
    Connection _closed;
};

} // namespace Quillmere
