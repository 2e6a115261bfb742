#pragma once

#include "game/records/items/ObjectInfo.hpp"
#include "game/rules/items/RuntimeContainerPtr.hpp"
#include "game/rules/party/ActorConditions.hpp"
#include "game/rules/party/ActorStat.hpp"

namespace Quillmere {

enum class ExhaustionLevel { Rested, Tired, Draining };
BOOST_DESCRIBE_ENUM(ExhaustionLevel, Rested, Tired, Draining)

enum class Meal { WentHungry, Rations, SpoiledRations, PoisonedRations };
BOOST_DESCRIBE_ENUM(Meal, WentHungry, Rations, SpoiledRations, PoisonedRations)

/// What hours and days do to a character. Each of the six characters, from 0 to 5, bears them differently.
namespace UpkeepEngine {

inline constexpr int ExhaustionWarningTicks = 30600; // 17 hours
inline constexpr int ExhaustionDrainTicks = 32400;
inline constexpr int RestPromptDialog = 64;
inline constexpr int GrowthIntervalDays = 30;
inline constexpr int GrowthCeiling = 250;
inline constexpr int PartialRestQuality = 100; // the rest quality of a camp
inline constexpr int PartialRestCapPercent = 80;
inline constexpr int FullRestCapPercent = 100;

/// What an hour does to a character. `restQuality` is 0 without rest, else a percentage of RegenerationFor.
void ApplyHour(ActorStat& health, ActorStat& stamina, ActorConditions& conditions, int characterIndex, int restQuality);

/// Points of health and stamina won in an hour of rest.
int RegenerationFor(int characterIndex);
/// Points of health and stamina lost in an hour without rest, as a negative number.
int ExhaustionDrainFor(int characterIndex);
ExhaustionLevel ExhaustionAfter(std::int64_t ticksSinceRest);
/// Takes what an hour without rest costs. False when the character collapses.
bool ApplyExhaustion(ActorStat& health, ActorStat& stamina, int characterIndex, ActorConditions& conditions);

/// The day's meal: good rations first, then spoiled ones, poisoned ones last. There may be no inventory.
Meal ConsumeRations(RuntimeContainer* inventory, ActorConditions& conditions, const ObjectInfoSet& objects);
void ApplyDailyNearDeathRecovery(ActorConditions& conditions);

constexpr bool IsGrowthDay(int dayIndex)
{
    return dayIndex % GrowthIntervalDays == 0;
}
/// Raises the maxima of health and stamina by a point each. False when both are at their limit.
bool ApplyPeriodicGrowth(ActorStat& health, ActorStat& stamina);

/// The points of health that an hour in a camp gives; negative when the character gets worse.
int CampRegenerationPerHour(int characterIndex, const ActorConditions& conditions);
bool IsAbovePercent(int current, int max, int percent);

} // namespace UpkeepEngine

} // namespace Quillmere
