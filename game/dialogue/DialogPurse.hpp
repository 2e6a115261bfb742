#pragma once

#include "game/core/session/GameState.hpp"

#include <limits>

namespace Quillmere {

/// Adds to the party's money, or takes from it as much as there is.
inline void ChangePartyGold(GameState& state, std::int64_t groats)
{
    constexpr std::int64_t most = std::numeric_limits<int>::max();
    state.PartyGold = static_cast<int>(std::clamp<std::int64_t>(state.PartyGold + groats, 0, most));
}

} // namespace Quillmere
