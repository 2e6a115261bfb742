/*
 * Declares the map screen that serves both the locator spells and the spyglass. A caller starts
 * one of the two tasks, which sets the target and the mode, and the screen builds itself from them
 * while it is still hidden. Closing it ends the task.
 */
#pragma once

#include "game/rules/spells/FieldSpells.hpp"
#include "game/ui/framework/IActionHandler.hpp"
#include "game/ui/framework/IScreenInput.hpp"
#include "game/ui/framework/ScreenBase.hpp"

namespace Quillmere {

class EnhancedArt;
class GameSession;
class IDialogManager;
class IMenuSoundService;
class IResourceProviderService;
class ScreenNavigator;
class TravelPieces;
class ViewFromAbove;
class WorldRuntime;

/// A map with dots where a spell or the spyglass has found something.
class LocatorMapScreen final : public ScreenBase, public IActionHandler, public IScreenInput {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<WorldRuntime> World;
        std::shared_ptr<TravelPieces> Pieces;
        std::shared_ptr<IResourceProviderService> Resources;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<IMenuSoundService> Sounds;
        std::shared_ptr<ScreenNavigator> Navigator;
        std::shared_ptr<EnhancedArt> Art;
    };
    LocatorMapScreen();
    ~LocatorMapScreen() override;
    // Leaves _needs unset until it is called, so it must come before a map is opened or closed.
    void Construct(Needs needs) { _needs = std::move(needs); }

    // The tasks end when the map has closed
    Task<> LocateAsync(FieldSpells::LocatorTarget target);
    Task<> LookThroughSpyglassAsync();

    void PrimaryAction(int actionId) override;
    Task<> SecondaryAction(int actionId) override;

    bool WantsText() const override { return false; }
    bool OnDirection(NavDirection direction, bool ctrl) override;
    bool OnTab(bool) override { return false; }
    void OnText(char32_t letter) override;
    void OnEdit(EditKey) override {}
    // Leaving is the only thing to confirm here, so submitting does the same as cancelling.
    void OnSubmit() override { Leave(); }
    void OnCancel() override { Leave(); }

    void OnDisable() override;

protected:
    void BuildWhileHidden() override;

private:
    Task<> RunAsync(FieldSpells::LocatorTarget target, bool isSpyglass);
    void Leave();
    Rect Place() const;
    void MarkParty(Ui::Element& picture) const;
    void MarkTargets(Ui::Element& picture) const;

    std::optional<Needs> _needs;
    // Set together with _isSpyglass before the screen is pushed, and left alone while the map is
    // open.
    FieldSpells::LocatorTarget _target{};
    bool _isSpyglass = false;

    // Only while the map is open
    std::unique_ptr<ViewFromAbove> _above;
    // Declared after _above and so destroyed before it, the same order in which OnDisable lets the
    // two go.
    Connection _picture;
};

} // namespace Quillmere
