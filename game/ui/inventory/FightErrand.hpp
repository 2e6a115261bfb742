#pragma once

#include "game/ui/inventory/PackErrand.hpp"

namespace Quillmere {

/// A member looks into his pack during a fight.
class FightErrand final : public PackErrand {
public:
    FightErrand(RuntimeContainerPtr pack, FightVisit fight) : PackErrand(std::move(pack)), _fight(std::move(fight)) {}

    int Picked = 0; // the object that the fight shall use; 0: none

    bool ShowsBoth() const override { return false; }
    bool ClickMember(PackView&, int) override { return true; } // each has his own turn
    const FightVisit* Fight() const override { return &_fight; }
    bool TakesUse(PackView& pack, const RuntimeItemPtr& item) override;

private:
    Task<> PickAsync(PackView& pack, RuntimeItemPtr item);
    Task<> RefuseAsync(PackView& pack, int why, int object);

    const FightVisit _fight;
};

} // namespace Quillmere
