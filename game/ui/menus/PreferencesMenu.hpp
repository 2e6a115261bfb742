#pragma once

#include "game/records/party/Preferences.hpp"
#include "game/ui/framework/IActionHandler.hpp"
#include "game/ui/framework/ScreenBase.hpp"

namespace Quillmere {

class IDialogManager;
class IPreferencesService;
class GameFontText;
class ScreenNavigator;
class StonePlate;

/// The old game's preferences. Changes take effect when the player presses "OK".
class PreferencesMenu final : public ScreenBase, public IActionHandler {
public:
    struct Needs {
        std::shared_ptr<IPreferencesService> Preferences;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<ScreenNavigator> Navigator;
        std::shared_ptr<GameFontText> Letters;
        std::shared_ptr<StonePlate> Plate;
        std::function<ScreenPtr()> Book; // the settings book
        std::function<bool()> IsBookFont;
        std::string BuildInfo;
    };
    void Construct(Needs needs) { _needs = std::move(needs); }

    /// Called when the preferences have been stored. Returns true if it has closed the screen.
    std::function<bool()> Applied;

    void PrimaryAction(int actionId) override;
    Task<> SecondaryAction(int actionId) override;
    bool GetToggleState(int actionId) const override;

protected:
    void OnBeforeShow() override;
    void BuildWhileHidden() override;

private:
    bool Choose(int actionId);
    void Apply();
    void Close();
    Task<> RestoreDefaults();
    void AddWayIntoBook();
    std::string BookCaption() const;
    Task<> VisitBookAsync();

    Needs _needs;
    Preferences _working;
    bool _isVisitingBook = false;
};

} // namespace Quillmere
