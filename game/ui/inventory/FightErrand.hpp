#pragma once

#include "game/ui/inventory/PackErrand.hpp"

namespace Quillmere {

/// A member looks into his pack during a fight.
class FightErrand final : public PackErrand {
public:
    using PackErrand::PackErrand;

    int Picked = 0; // the object that the fight shall use; 0: none

    bool TakesUse(PackView& pack, const RuntimeItemPtr& item) override;

private:
    Task<> PickAsync(PackView& pack, RuntimeItemPtr item);
    Task<> RefuseAsync(PackView& pack, int why, int object);
};

} // namespace Quillmere
