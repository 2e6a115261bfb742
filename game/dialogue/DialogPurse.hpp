#pragma once

#include "game/core/session/StoryProgress.hpp"

#include <limits>

namespace Quillmere {

/// Adds to the party's money. A negative amount takes no more than there is.
inline void ChangePartyGold(StoryProgress& purse, std::int64_t groats)
{
    constexpr std::int64_t most = std::numeric_limits<int>::max();
    purse.PartyGold = static_cast<int>(std::clamp<std::int64_t>(purse.PartyGold + groats, 0, most));
}

} // namespace Quillmere
