#pragma once

#include "game/log/Logger.hpp"
#include "game/ui/framework/IActionHandler.hpp"
#include "game/ui/framework/ScreenBase.hpp"
#include "game/ui/framework/templates/TemplateTools.hpp"
#include "game/ui/party/CharacterSheetView.hpp"
#include "game/ui/party/SpellBookPageView.hpp"

namespace Quillmere {

class GameKeys;
class IDialogManager;
class ScreenNavigator;

/// The party's character sheets, one at a time. The player can mark skills to practise, and open the spell book.
class CharacterSheetScreen final : public ScreenBase, public IActionHandler {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<ScreenNavigator> Navigator;
        std::shared_ptr<GameKeys> Keys;
        std::shared_ptr<IResourceProviderService> Pictures;
        TemplateTools Old;
    };
    void Construct(Needs needs);

    /// Shows the sheet of a member, and ends when the screen has closed. An open screen turns to the member.
    Task<> RunAsync(int partySlot);

    void PrimaryAction(int actionId) override;
    Task<> SecondaryAction(int actionId) override;
    bool OnUnmatchedScancode(int key) override;

    void OnDisable() override;

protected:
    void BuildWhileHidden() override;

private:
    int PartySize() const;
    int Character() const; // -1 when nobody is at `_slot`

    void TurnTo(int partySlot);
    void Draw();
    void DrawNamePlate();
    void ToggleEmphasis(int row);
    Task<> AskAsync(int dialog, int about) const;

    void OpenBook();
    void CloseBook();
    void ShowControls(bool areShown) const;

    Needs _needs;
    const Logger _logger = Logger::For<CharacterSheetScreen>();
    std::optional<CharacterSheetView> _sheet;
    std::optional<SpellBookPageView> _book;
    int _slot = 0;
    Task<> _showing;

    // Null while the screen is closed
    Ui::ElementPtr _namePlate;
    Ui::ElementPtr _scrim; // covers the screen while the spell book is open
};

} // namespace Quillmere
