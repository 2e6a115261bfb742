#pragma once

#include "game/log/Logger.hpp"
#include "game/ui/framework/IActionHandler.hpp"
#include "game/ui/framework/ScreenBase.hpp"

namespace Quillmere {

class CharacterSheetView;
class GameSession;
class IBookSpreadBackdrop;
class IDialogManager;
class IMenuSoundService;
class ScreenNavigator;
class TempleQuoteView;
class TempleVisit;

/// A temple cures the party for money. The screen shows one member after the other, with the price of his cure.
class TempleHealScreen final : public ScreenBase, public IActionHandler {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<ScreenNavigator> Navigator;
        std::shared_ptr<IMenuSoundService> Sounds;
        std::shared_ptr<IBookSpreadBackdrop> Book;
        std::shared_ptr<CharacterSheetView> Sheet;
        std::shared_ptr<TempleQuoteView> Quote;
    };
    TempleHealScreen();
    ~TempleHealScreen() override;
    void Construct(Needs needs);

    /// Ends when the screen has closed, or when the temple has said why it can't help. `mode` tells whether it heals
    /// wounds, too, see TempleHealEntry::ModeThatTreatsWounds.
    Task<> RunAsync(int pricePercent, int mode);

    void PrimaryAction(int actionId) override;
    Task<> SecondaryAction(int actionId) override;

    void OnCreate() override;
    void OnDisable() override;

protected:
    void BuildWhileHidden() override;

private:
    void TurnTo(int member);
    void Draw();
    Task<> CureAsync();
    void GoOn();
    void Leave();

    Needs _needs;
    const Logger _logger = Logger::For<TempleHealScreen>();
    std::shared_ptr<TempleVisit> _visit;
    int _member = 0; // the member's place in the party
    bool _isCuring = false;
    Task<> _showing;
};

} // namespace Quillmere
