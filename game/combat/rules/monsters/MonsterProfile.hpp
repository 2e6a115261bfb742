#pragma once

#include "game/combat/rules/Combatant.hpp"

namespace Quillmere {

struct MonsterStats;

/// What MonsterTurnResolver has to know of a fighter to choose his action.
struct MonsterProfile {
    int FleeThreshold = 0; // the higher, the sooner the monster runs. 0 and 255: never
    int HealthPercent = 0;
    int StaminaPercent = 0;
    int PoolPercent = 0; // health and stamina together
    bool CanCastSpells = false;
    bool CanShoot = false;
    int CrossbowAccuracy = 0;
    int CastingSkill = 0;
    bool CanBeHealed = true; // by a friend's spell
    MonsterPatterns Patterns;

    struct Facts {
        const ActorStats* Stats = nullptr;      // null for a decoy
        const MonsterStats* Template = nullptr; // null when the creature has none
        bool IsSummoned = false;
        bool CanBeHealed = true;
        bool HasLoadedCrossbow = false;
        bool MagicFlows = true; // false for members who lack the crystal staff in the chapter where magic needs it
    };
    static MonsterProfile Of(const Combatant& who, const Facts& facts);

    bool operator==(const MonsterProfile&) const = default;
};
BOOST_DESCRIBE_STRUCT(MonsterProfile, (),
                      (FleeThreshold, HealthPercent, StaminaPercent, PoolPercent, CanCastSpells, CanShoot,
                       CrossbowAccuracy, CastingSkill, CanBeHealed, Patterns))

} // namespace Quillmere
