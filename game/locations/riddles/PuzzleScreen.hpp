#pragma once

#include "engine/tasks/Completion.hpp"
#include "game/log/Logger.hpp"
#include "game/records/dialogue/CipherPuzzle.hpp"
#include "game/ui/framework/IActionHandler.hpp"
#include "game/ui/framework/ScreenBase.hpp"

namespace Quillmere {

class GameSession;
class IDialogManager;
class IMenuSoundService;
class IResourceProviderService;
class ScreenNavigator;
class PuzzleView;

/// The lock of a riddle chest: wheels with letters that spell the answer.
class PuzzleScreen final : public ScreenBase, public IActionHandler {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IResourceProviderService> Resources;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<ScreenNavigator> Navigator;
        std::shared_ptr<IMenuSoundService> Sounds;
    };
    void Construct(Needs needs) { _needs = std::move(needs); }

    /// True when the player has solved the riddle, false when he gives up. The screen then stays until `CloseAsync`.
    /// Cancelled when the screen closes before the answer.
    Task<bool> AskAsync(CipherPuzzle puzzle, Rect riddleArea);
    Task<> CloseAsync();

    void PrimaryAction(int actionId) override;
    Task<> SecondaryAction(int actionId) override;

    void OnDisable() override;

protected:
    void BuildWhileHidden() override;
    void OnAfterShow() override;

private:
    void PlaceWheels();
    Task<> ReadAsync();
    bool CanRead() const;
    void Turn(int column);
    Task<> OpenBoltsAsync();

    Needs _needs;
    const Logger _logger{"PuzzleScreen"};
    CipherPuzzle _puzzle;
    Rect _riddleArea;
    std::vector<int> _rows; // the position of each wheel
    std::shared_ptr<PuzzleView> _view;
    bool _isOpening = false; // the riddle is solved, and the bolts move
    Completion<bool> _answer;
};

} // namespace Quillmere
