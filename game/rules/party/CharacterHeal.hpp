#pragma once

#include "game/rules/party/ActorConditions.hpp"
#include "game/rules/party/ActorStat.hpp"

namespace Quillmere::CharacterHeal {

inline constexpr int FullHealAmount = 100;
inline constexpr int FillDelta = 32767; // 127 points at once

/// Fills up health and stamina. An amount of 100 is a full cure, which also ends all conditions; the answer is true
/// then. A smaller amount heals up to four fifths. The conditions may be null.
bool Apply(ActorStats& stats, ActorConditions* conditions, int amount);

} // namespace Quillmere::CharacterHeal
