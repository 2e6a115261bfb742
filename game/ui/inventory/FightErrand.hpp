#pragma once

#include "game/ui/inventory/PackErrand.hpp"

namespace Quillmere {

/// A member looks into his pack during a fight.
class FightErrand final : public PackErrand {
public:
    FightErrand(RuntimeContainerPtr pack, FightVisit fight) : PackErrand(std::move(pack)), Fight(std::move(fight)) {}

    const FightVisit Fight;
    int Picked = 0; // the object that the fight shall use; 0: none
};

} // namespace Quillmere
