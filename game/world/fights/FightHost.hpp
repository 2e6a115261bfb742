/*
 * Declares the host through which a running fight reaches the screens, the sounds and the ground.
 * It shares the services but holds the fight only weakly, and it counts what is open so that
 * others can wait until nothing is.
 */
#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "game/combat/fight/IFightHost.hpp"
#include "game/ui/inventory/IPackVisits.hpp"
#include "game/world/fights/FightServices.hpp"

namespace Quillmere {

class CombatRuntime;

class FightHost final : public IFightHost, public OwnsFlows {
public:
    FightHost(std::shared_ptr<const FightServices> game, CancelToken left)
        : _game(std::move(game)), _left(std::move(left))
    {
    }

    // Not set by the constructor; it must be assigned before Visit is called.
    std::weak_ptr<CombatRuntime> Fight;

    void PlaySfx(int sound) override;
    void PlaySpellSound(int animation) override;
    void PlaySpellVisual(const SpellVisual& visual, CombatantPtr from, CombatantPtr to) override;
    void ShowDialog(int dialog) override;
    Task<> OpenStolenPack(std::shared_ptr<RuntimeContainer> pack) override;
    void LayOutGround(CombatGrid& grid) override;
    CellTest OpenGround() override;

    /// What the inventory screen must know when it opens during the fight.
    FightVisit Visit() const;
    /// Whether a dialogue or a pack is open.
    bool IsBusy() const { return _open > 0; }

private:
    const std::shared_ptr<const FightServices> _game;
    const CancelToken _left;
    // Dialogues and packs now open; each one that raises it must lower it once.
    int _open = 0;
};

} // namespace Quillmere
