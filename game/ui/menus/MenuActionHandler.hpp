#pragma once

#include "engine/tasks/OwnsFlows.hpp"
#include "game/log/Logger.hpp"
#include "game/ui/framework/IScreen.hpp"

namespace Quillmere {

class IBookScreens;
class IDialogManager;
class IGameFlow;
class ScreenNavigator;

/// Does what the buttons of the two old options menus say: the menu of the title screen, and the one in the game.
class MenuActionHandler final : public OwnsFlows {
public:
    enum class Mode { Title, InGame };
    // Action ids of the old templates
    enum Action {
        Escape = 1,
        Cancel = 18,
        Restore = 19,
        Preferences = 25,
        Save = 31,
        Quit = 32,
        Contents = 46,
        NewGame = 49
    };

    struct Needs {
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<ScreenNavigator> Navigator;
        std::shared_ptr<IBookScreens> Books;
        std::function<IGameFlow*()> Flow;
        std::function<ScreenPtr()> PreferencesMenu, LoadMenu, SaveMenu;
        std::function<Task<>()> AskToQuit;
    };
    MenuActionHandler(Mode mode, Needs needs) : _mode(mode), _needs(std::move(needs)) {}

    void Primary(int action, IScreen& menu);
    /// Shows a dialogue that explains the button.
    Task<> Secondary(int action);

private:
    void Open(const std::function<ScreenPtr()>& screen);
    void Try(std::function<Task<>()> run);
    Task<> StartNewGame();
    void RunOrLog(std::function<Task<>()> flow, std::string failure);

    const Mode _mode;
    const Needs _needs;
    const Logger _logger{_mode == Mode::Title ? "Quillmere.MainMenu" : "Quillmere.InGameMenu"};
};

} // namespace Quillmere
