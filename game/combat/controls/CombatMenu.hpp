#pragma once

#include "game/combat/controls/FightMenu.hpp"
#include "game/combat/controls/ICombatMenu.hpp"

namespace Quillmere {

/// The old game's buttons for commands in a fight. A button's action id is also the scan code of its key.
class CombatMenu final : public FightMenu, public ICombatMenu {
public:
    CombatMenu() : FightMenu("CombatMenu") {}

    void OnCreate() override;
    void Open() override { Appear(); }
    void Close() override { Disappear(); }
    bool IsOpen() const override { return IsShown(); }
    void SetCapabilities(bool canShoot, bool canCast) override;
    void SetBlank(bool blank) override;
    void GiveWay(std::shared_ptr<const std::vector<NavWidget>> places, std::function<bool()> leavesDirections) override;

    void PrimaryAction(int actionId) override;
    Task<> SecondaryAction(int actionId) override;
    bool OnUnmatchedScancode(int code) override;

protected:
    int Asked() const override { return Question ? Question() : 0; }
    void ArrangeButtons(UserInterfaceLoader& buttons) override;

private:
    bool Takes(int actionId) const;

    bool _canShoot = false, _canCast = false;
    bool _isBlank = false;
    /// The buttons of an enhanced display, between which arrow keys move. Null: they move between the menu's own.
    std::shared_ptr<const std::vector<NavWidget>> _others;
};

} // namespace Quillmere
