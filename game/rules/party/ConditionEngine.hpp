#pragma once

#include "game/rules/party/ActorConditions.hpp"
#include "game/rules/party/ActorStat.hpp"

namespace Quillmere {

/// What a condition does to a character.
struct ConditionInfo {
    std::string_view Name;
    int HourlyDelta = 0;  // to the condition's rank
    int RegenDelta = 0;   // to the points of health that the character gains in an hour
    int FirstMask = 0;    // a bit for each ActorAttribute that the condition changes
    int FirstPercent = 0; // how much the attributes of FirstMask change at rank 100
    int SecondMask = 0;
    int SecondPercent = 0;
};

namespace ConditionEngine {

struct ConditionChange {
    int Rank = 0;
    bool Appeared = false;
    bool Cleared = false;
    bool RaisesEvent = false;
    bool Collapsed = false; // the character is near death now, and has no other condition any more

    bool operator==(const ConditionChange&) const = default;
};

/// Adds `amount` to a condition's rank. When NearDeath rises, the character collapses: his other conditions end, and
/// little is left of `health` and `stamina`. These may be null.
ConditionChange Apply(ActorConditions& conditions, ActorCondition condition, int amount, ActorStat* health = nullptr,
                      ActorStat* stamina = nullptr, bool inCombat = false);

const ConditionInfo& Info(ActorCondition condition);
int HourlyDelta(ActorCondition condition, const ActorConditions& conditions);
int RegenBonus(const ActorConditions& conditions);
int ApplyAttributePenalties(int value, ActorAttribute attribute, const ActorConditions& conditions);
bool AppliesTo(int mask, int statIndex);

} // namespace ConditionEngine

} // namespace Quillmere
