/*
 * Declares the menu for choosing quarrels. Both public ways to open it lead to one private Open(),
 * which differs by whether the menu offers quarrels or only a way to stop the automatic fight.
 */
#pragma once

#include "game/combat/controls/FightMenu.hpp"
#include "game/combat/controls/IShootMenu.hpp"
#include "game/combat/rules/shots/Quarrels.hpp"

namespace Quillmere {

class IResourceProviderService;
class QuarrelRow;

/// The player chooses the kind of quarrel to shoot.
class ShootMenu final : public FightMenu, public IShootMenu {
public:
    // The constructor and destructor are defined in the source file, because `_row` owns a
    // QuarrelRow, which is incomplete here.
    ShootMenu();
    ~ShootMenu() override;
    // Must be called before the enhanced display opens, since the row takes its resources from
    // here.
    void Construct(std::shared_ptr<IResourceProviderService> resources) { _resources = std::move(resources); }

    void Open(std::array<int, 8> countsByKind, int chosenKind) override { Open(countsByKind, chosenKind, false); }
    // The counts are all zero, so no kind can be chosen by key.
    void OpenForAutoResolve() override { Open({}, Quarrels::AnyKind, true); }
    void Close() override;
    bool IsOpen() const override { return IsShown(); }
    int HoveredActionId() const override { return _hovered; }
    void UseEnhancedDisplay(bool isEnhanced, std::function<bool()> leavesDirections) override;

    void PrimaryAction(int actionId) override;
    Task<> SecondaryAction(int actionId) override;
    bool OnUnmatchedScancode(int code) override;

protected:
    void ArrangeButtons(UserInterfaceLoader& buttons) override;

private:
    void Open(std::array<int, 8> countsByKind, int chosenKind, bool stopsOnly);
    void Watch(const UserInterfaceLoader& buttons);
    void ShowRow(const UserInterfaceLoader& buttons);

    std::array<int, 8> _counts{};
    int _chosen = Quarrels::AnyKind; // when the menu opens
    // Either 1 or 2; the flip button swaps them.
    int _page = 1;
    bool _stopsOnly = false; // the party fights by itself, and the only button stops that
    int _hovered = -1;
    // Elements that already have hover handlers. The list is kept from one opening to the next.
    std::vector<Ui::ElementPtr> _watched;

    std::shared_ptr<IResourceProviderService> _resources;
    bool _isEnhanced = false;
    std::unique_ptr<QuarrelRow> _row; // only over an enhanced display
};

} // namespace Quillmere
