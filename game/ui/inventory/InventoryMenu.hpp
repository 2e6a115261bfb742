#pragma once

#include "game/log/Logger.hpp"
#include "game/ui/framework/IActionHandler.hpp"
#include "game/ui/framework/NavWidget.hpp"
#include "game/ui/framework/ScreenBase.hpp"
#include "game/ui/inventory/PackTools.hpp"

namespace Quillmere {

class EnhancedInventoryLayout;
class ScreenNavigator;
class PackErrand;
class PackView;

/// The screen of packs: goods are carried, worn, handed over and put down. What it is opened for is its errand.
class InventoryMenu final : public ScreenBase, public IActionHandler {
public:
    InventoryMenu();
    ~InventoryMenu() override;
    void Construct(PackTools tools, std::shared_ptr<ScreenNavigator> navigator);

    /// Ends when the screen has gone again. With `shown` the screen comes without a fade, and then runs it.
    Task<> RunAsync(std::shared_ptr<PackErrand> errand, std::function<Task<>()> shown = {});
    bool IsOpen() const { return _errand != nullptr; }

    /// The sheet of a member is about to open. He is told by place in the party.
    Signal<int> CharacterSheetOpening;

    void PrimaryAction(int actionId) override;
    Task<> SecondaryAction(int actionId) override;

    void OnDisable() override;

protected:
    Task<> BuildWhileHiddenAsync() override;
    void OnBeforeHide() override;

private:
    void GoOnWith(std::shared_ptr<PackErrand> errand);
    void EndErrand();
    Task<> LeaveAsync();

    void ClickMember(int member);
    void ClickWindow();
    Task<> OpenSheetAsync(int member);
    Task<> TellMoneyAsync();
    void RenewKeys();
    std::vector<NavWidget> KeyPlaces() const;

    std::optional<PackTools> _tools;
    std::shared_ptr<ScreenNavigator> _navigator;
    const Logger _logger = Logger::For<InventoryMenu>();
    std::shared_ptr<PackErrand> _errand; // null: nobody has opened the screen
    bool _isLeaving = false;

    // While it shows
    std::shared_ptr<PackView> _view;
    std::shared_ptr<EnhancedInventoryLayout> _enhanced; // null for the old look
    Connection _heads, _places;
};

} // namespace Quillmere
