#pragma once

#include "engine/tasks/OwnsFlows.hpp"
#include "game/log/Logger.hpp"
#include "game/ui/framework/IScreen.hpp"

namespace Quillmere {

class IBookScreens;
class IDialogManager;
class IGameFlow;
class ScreenNavigator;

/// What the places of the old option menus do: of the title, and of the one in the game, which can also be closed.
class MenuActionHandler final : public OwnsFlows {
public:
    enum class Mode { Title, InGame };
    // Places of the old templates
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
        std::function<void()> QuitGame;
    };
    MenuActionHandler(Mode mode, Needs needs) : _mode(mode), _needs(std::move(needs)) {}

    /// `menu` is the screen that has the place.
    void Primary(int action, IScreen& menu);
    /// Tells what a place is for.
    Task<> Secondary(int action);

private:
    void Open(const std::function<ScreenPtr()>& screen);
    void Try(std::function<Task<>()> run);
    Task<> StartNewGame();
    Task<> ConfirmAndQuit();
    /// When the flow fails, the menu stays.
    void RunOrLog(Task<> (MenuActionHandler::*flow)(), std::string failure);

    const Mode _mode;
    const Needs _needs;
    const Logger _logger{_mode == Mode::Title ? "Quillmere.MainMenu" : "Quillmere.InGameMenu"};
};

} // namespace Quillmere
