/*
 * Lets callers open the character sheet or the temple's healing without knowing the screens.
 */
#pragma once

#include "engine/tasks/Task.hpp"

namespace Quillmere {

class IPartyScreens {
public:
    virtual ~IPartyScreens() = default;

    virtual Task<> ShowSheetAsync(int partySlot) = 0;
    virtual Task<> HealAsync(int priceMultiplier, int mode) = 0;
};

} // namespace Quillmere
