#pragma once

#include "game/rules/party/ActorConditions.hpp"
#include "game/rules/party/ActorStat.hpp"

namespace Quillmere::CharacterHeal {

inline constexpr int FullHealAmount = 100;
inline constexpr int FillDelta = 32767; // 127 points, in 256ths of a point

/// Fills up health and stamina, but only to four fifths when the amount is below 100. When it is exactly 100, also ends
/// all conditions and returns true. The conditions may be null.
bool Apply(ActorStats& stats, ActorConditions* conditions, int amount);

} // namespace Quillmere::CharacterHeal
