#pragma once

#include "game/rules/party/ActorStat.hpp"

#include <functional>
#include <span>

namespace Quillmere {

class ActorConditions;
struct ObjectInfoSet;

enum class StatReadMode {
    Effective = 0,
    Maximum = 1,
    Stored = 3,
    Unscaled = 4, // as if the character were healthy
};

enum class StatChangeMode {
    Absolute,
    PercentOfCurrent,
    PercentOfRemaining,
    SkillUse, // the change is a number of uses
};

/// How abilities are read and how they change. All functions throw ArgumentOutOfRange for an unknown attribute.
namespace StatEngine {

inline constexpr int TableSize = 17;
inline constexpr int MarshtreadersObjectId = 90; // several of them help no more than one

/// What spells, potions and conditions make of a value.
using PartyEffects = std::function<int(int value)>;

/// Reads an ability without side effects. `health` is the character's own; null leaves the value unscaled.
int Peek(const ActorStat& stat, ActorAttribute attribute, const ActorStat* health,
         StatReadMode mode = StatReadMode::Effective, const PartyEffects& applyPartyEffects = {});
/// Reads the ability as `Peek` does, and stores the value in `stat.Effective`.
int Get(ActorStat& stat, ActorAttribute attribute, const ActorStat* health, StatReadMode mode = StatReadMode::Effective,
        const PartyEffects& applyPartyEffects = {});

struct StatChange {
    int Value = 0;
    bool Changed = false;
    bool Increased = false;
    bool SignalsImprovement = false; // the character's sheet marks it

    bool operator==(const StatChange&) const = default;
};

/// `delta` is in 256ths of a point, or as the mode says. A skill that was never learnt doesn't change.
StatChange Modify(ActorStat& stat, ActorAttribute attribute, std::int64_t delta,
                  StatChangeMode mode = StatChangeMode::Absolute, int studyBonusPer52 = 0);

std::int64_t ScaleDelta(std::int64_t delta, int index, int current, StatChangeMode mode);
int ApplyHealthScaling(int value, int index, const ActorStat* health);

/// Sums up what all carried goods do, worn or not.
void RecalculateItemModifiers(ActorStats& stats, std::span<const int> carried, const ObjectInfoSet& objects);

ActorStats FromSaved(const SaveGameActorData& actor);
/// Saves may have no health yet for those who live but weren't needed so far. They get their best.
void FillBlankHealth(ActorStats& stats);

// Health and stamina are one pool: health holds it up to its maximum, stamina the rest.

struct HealthPoolChange {
    int Pool = 0;
    bool Collapsed = false; // the loss used up the pool
};

/// `delta` is in 256ths of a point. A gain stops at `healTargetPercent` of the maximum, or sooner for a character near
/// death. A loss that uses the pool up puts the character near death.
HealthPoolChange ModifyHealthPool(ActorStat& health, ActorStat& stamina, std::int64_t delta, int healTargetPercent,
                                  int nearDeathRank = 0, ActorConditions* conditions = nullptr, bool inCombat = false);

int HealthPool(const ActorStat& health, const ActorStat& stamina);
int HealthPoolMax(const ActorStat& health, const ActorStat& stamina);
int HealthPoolDeficit(int effectivePool, int effectivePoolMax);

} // namespace StatEngine

} // namespace Quillmere
