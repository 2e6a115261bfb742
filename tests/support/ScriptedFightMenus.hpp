#pragma once

#include "game/combat/controls/ICombatMenu.hpp"
#include "game/combat/controls/IShootMenu.hpp"

namespace Quillmere {

/// The menu of commands in a fight, for a test that chooses one: menu->CommandIssued.Raise(CombatCommand::Rest).
class ScriptedCombatMenu final : public ICombatMenu {
public:
    void Open() override { isOpen = true; }
    void Close() override { isOpen = false; }
    bool IsOpen() const override { return isOpen; }
    void SetCapabilities(bool shoots, bool casts) override
    {
        canShoot = shoots;
        canCast = casts;
    }
    void SetBlank(bool blank) override { isBlank = blank; }

    bool isOpen = false;
    bool isBlank = false;
    bool canShoot = false, canCast = false;
};

/// The menu of quarrels for a crossbow, for a test that chooses one: menu->QuarrelChosen.Raise(0).
class ScriptedShootMenu final : public IShootMenu {
public:
    void Open(std::array<int, 8> countsByKind, int chosenKind) override
    {
        isOpen = true;
        counts = countsByKind;
        chosen = chosenKind;
    }
    void OpenForAutoResolve() override { Open({}, -1); }
    void Close() override { isOpen = false; }
    bool IsOpen() const override { return isOpen; }
    int HoveredActionId() const override { return hovered; }

    bool isOpen = false;
    std::array<int, 8> counts{};
    int chosen = 0; // kind of quarrel
    int hovered = -1;
};

} // namespace Quillmere
