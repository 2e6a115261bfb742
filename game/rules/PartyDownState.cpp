/*
 * One rank of 0 keeps the party standing; an empty list gives Noticed, but a missing list gives
 * Standing.
 */
#include "game/rules/PartyDownState.hpp"

#include <algorithm>

namespace Quillmere {

PartyDownState PartyDownStates::Recompute(std::optional<std::span<const int>> nearDeathRanks)
{
    const bool stands = !nearDeathRanks || std::ranges::find(*nearDeathRanks, 0) != nearDeathRanks->end();
    return stands ? PartyDownState::Standing : PartyDownState::Noticed;
}

} // namespace Quillmere
