#pragma once

#include "game/rules/party/ActorConditions.hpp"
#include "game/rules/party/ActorStat.hpp"

namespace Quillmere::CharacterHeal {

inline constexpr int FullHealAmount = 100;
inline constexpr int FillDelta = 32767; // 127 points at once

/// Fills up health and stamina. Exactly 100 is a full cure, which ends all conditions too, and is answered with true;
/// less than that leaves four fifths, but never less than there was. There may be no conditions.
bool Apply(ActorStats& stats, ActorConditions* conditions, int amount);

} // namespace Quillmere::CharacterHeal
