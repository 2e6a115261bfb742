#pragma once

/// Small rules of towns and buildings.
namespace Quillmere::GdsSceneRules {

inline constexpr int MaxBardingReward = 250;

/// What an inn has put aside for players when a chapter begins.
int RestockedBardingFund(int baseUnit, int chapter);

} // namespace Quillmere::GdsSceneRules
