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

/// The inventory screen. Its PackErrand says what it was opened for, such as a pack, a shop or a lock.
class InventoryMenu final : public ScreenBase, public IActionHandler {
public:
    InventoryMenu();
    ~InventoryMenu() override;
    void Construct(PackTools tools, std::shared_ptr<ScreenNavigator> navigator);

    /// Opens the screen, and ends when it has closed. With `shown`, the screen opens without a fade and then calls it.
    Task<> RunAsync(std::shared_ptr<PackErrand> errand, std::function<Task<>()> shown = {});
    bool IsOpen() const { return _errand != nullptr; }

    /// Raised before a character sheet opens, with the member's place in the party.
    Signal<int> CharacterSheetOpening;

    void PrimaryAction(int actionId) override;
    Task<> SecondaryAction(int actionId) override;

    void OnDisable() override;

protected:
    void BuildWhileHidden() override;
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
    std::shared_ptr<PackErrand> _errand; // null while the screen is closed
    bool _isLeaving = false;

    // Null while the screen is closed
    std::shared_ptr<PackView> _view;
    std::shared_ptr<EnhancedInventoryLayout> _enhanced; // also null in the old look
    Connection _heads, _places;
};

} // namespace Quillmere
