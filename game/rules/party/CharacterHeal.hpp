#pragma once

#include "game/rules/party/ActorConditions.hpp"
#include "game/rules/party/ActorStat.hpp"

namespace Quillmere::CharacterHeal {

inline constexpr int FullHealAmount = 100;
inline constexpr int FillDelta = 32767; // 127 points at once

/// With an amount of 100, fills up health and stamina, ends all conditions and returns true. With less, fills health
/// and stamina up to four fifths only. The conditions may be null.
bool Apply(ActorStats& stats, ActorConditions* conditions, int amount);

} // namespace Quillmere::CharacterHeal
