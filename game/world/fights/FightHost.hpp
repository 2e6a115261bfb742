#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "game/combat/fight/IFightHost.hpp"
#include "game/ui/inventory/IPackVisits.hpp"
#include "game/world/fights/FightServices.hpp"

namespace Quillmere {

class CombatRuntime;

/// The game around a fight in the zone.
class FightHost final : public IFightHost, public OwnsFlows {
public:
    FightHost(std::shared_ptr<const FightServices> game, CancelToken left)
        : _game(std::move(game)), _left(std::move(left))
    {
    }

    std::weak_ptr<CombatRuntime> Fight;

    void PlaySfx(int sound) override;
    void PlaySpellArm(int animation) override;
    void PlaySpellVisual(const SpellVisual& visual, CombatantPtr from, CombatantPtr to) override;
    void ShowDialog(int dialog) override;
    Task<> OpenStolenPack(std::shared_ptr<RuntimeContainer> pack) override;
    void LayOutGround(CombatGrid& grid) override;

    /// For the pack that the acting fighter looks into.
    FightVisit Visit() const;
    /// A dialogue or a pack is open: the fight waits.
    bool IsBusy() const { return _open > 0; }

private:
    const std::shared_ptr<const FightServices> _game;
    const CancelToken _left;
    int _open = 0;
};

} // namespace Quillmere
