#pragma once

#include "game/ui/inventory/PackErrand.hpp"

namespace Quillmere {

/// A fighter looks into his pack during a fight, and may choose an item to use.
class FightErrand final : public PackErrand {
public:
    using PackErrand::PackErrand;

    int Picked = 0; // the number of the chosen object; 0 for none

    bool TakesUse(PackView& pack, const RuntimeItemPtr& item) override;

private:
    Task<> PickAsync(PackView& pack, RuntimeItemPtr item);
    Task<> RefuseAsync(PackView& pack, int why, int object);
};

} // namespace Quillmere
