#pragma once

#include "game/combat/controls/FightMenu.hpp"
#include "game/combat/controls/IShootMenu.hpp"
#include "game/combat/rules/shots/Quarrels.hpp"

namespace Quillmere {

class IResourceProviderService;
class QuarrelRow;

/// The player chooses the kind of quarrel to shoot. The buttons fill two pages, or one row in an enhanced display.
class ShootMenu final : public FightMenu, public IShootMenu {
public:
    ShootMenu();
    ~ShootMenu() override;
    void Construct(std::shared_ptr<IResourceProviderService> resources) { _resources = std::move(resources); }

    void Open(std::array<int, 8> countsByKind, int chosenKind) override { Open(countsByKind, chosenKind, false); }
    void OpenForAutoResolve() override { Open({}, Quarrels::AnyKind, true); }
    void Close() override;
    bool IsOpen() const override { return IsShown(); }
    int HoveredActionId() const override { return _hovered; }
    void GiveWay(bool isAway, std::function<bool()> leavesDirections) override;

    void PrimaryAction(int actionId) override;
    Task<> SecondaryAction(int actionId) override;
    bool OnUnmatchedScancode(int code) override;

protected:
    void Dress(UserInterfaceLoader& stones) override;

private:
    void Open(std::array<int, 8> countsByKind, int chosenKind, bool stopsOnly);
    void Watch(const UserInterfaceLoader& stones);
    void ShowRow(const UserInterfaceLoader& stones);

    std::array<int, 8> _counts{}; // how many quarrels of each kind
    int _page = 1;
    bool _stopsOnly = false; // the party fights by itself, and the only button stops that
    int _hovered = -1;
    std::vector<Ui::ElementPtr> _watched;

    std::shared_ptr<IResourceProviderService> _resources;
    bool _isAway = false;
    std::unique_ptr<QuarrelRow> _row; // only over an enhanced display
};

} // namespace Quillmere
