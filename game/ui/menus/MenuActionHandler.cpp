/*
 * Turns the action ids of menu buttons into screens, dialogues and longer flows. `Primary` hands
 * its work to `Forget` and returns without waiting for it, while `Secondary` is itself a task that
 * ends with its help dialogue. The mode given at construction decides whether closing and saving
 * are possible, and whether a new game needs a confirmation.
 */
#include "game/ui/menus/MenuActionHandler.hpp"

#include "game/core/IGameFlow.hpp"
#include "game/cutscenes/book/IBookScreens.hpp"
#include "game/dialogue/OwnWords.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"

namespace Quillmere {

void MenuActionHandler::Open(const std::function<ScreenPtr()>& screen)
{
    // The lambda copies `screen`, so the caller's function needn't outlive this call. The screen
    // itself is made when the task runs.
    Try([=, this] { return _needs.Navigator->Push(screen()); });
}

void MenuActionHandler::Try(std::function<Task<>()> run)
{
    Forget([=, this] { return TryOrSayThatItStops(_needs.Dialogs, run); }, _logger);
}

void MenuActionHandler::Primary(int action, IScreen& menu)
{
    _logger.LogInformation("Primary action {MenuEntryActionId}", action);
    switch (action) {
    case Escape:
    case Cancel:
        // In title mode, Escape and Cancel do nothing.
        if (_mode == Mode::InGame)
            Forget(_needs.Navigator->Close(menu), _logger);
        return;
    case Save:
        if (_mode == Mode::InGame)
            Open(_needs.SaveMenu);
        return;
    case Restore:
        return Open(_needs.LoadMenu);
    case Preferences:
        return Open(_needs.PreferencesMenu);
    case Contents:
        return Try([this] { return _needs.Books->OpenContentsAsync(); });
    case Quit:
        return RunOrLog(_needs.AskToQuit, "Error during quit confirmation");
    case NewGame:
        return RunOrLog([this] { return StartNewGame(); }, "Error starting new game");
    }
}

Task<> MenuActionHandler::Secondary(int action)
{
    _logger.LogInformation("Secondary action {MenuEntryActionId}", action);
    // Pairs of action and dialogue id: `Restore` (19) shows dialogue 116. `Escape` has no pair, so
    // the search ends at `std::end` and nothing is shown.
    static constexpr std::pair<int, int> help[] = {{NewGame, 115},  {Restore, 116}, {Save, 117},  {Preferences, 118},
                                                   {Contents, 119}, {Quit, 120},    {Cancel, 121}};
    const auto* const found = std::ranges::find(help, action, &std::pair<int, int>::first);
    if (found != std::end(help))
        co_await _needs.Dialogs->ShowById(found->second);
}

void MenuActionHandler::RunOrLog(std::function<Task<>()> flow, std::string failure)
{
    Forget([=, this]() -> Task<> {
        // A cancelled flow ends silently. Other exceptions are logged under `failure` and go no
        // further.
        try {
            co_await flow();
        } catch (const Errors::Cancelled&) {
        } catch (...) {
            _logger.LogError(std::current_exception(), failure);
        }
    });
}

Task<> MenuActionHandler::StartNewGame()
{
    constexpr int leaveThisOne = 111;
    // The title menu skips the question, for `&&` stops at the mode.
    if (_mode == Mode::InGame && !co_await _needs.Dialogs->ShowConfirmById(leaveThisOne))
        co_return;
    _logger.LogInformation("Starting new game...");
    // Fetched after the question, at the moment of use. Null means that no game starts.
    if (IGameFlow* const flow = _needs.Flow())
        co_await flow->StartNewGame(true);
}

} // namespace Quillmere
