/*
 * Condenses a fighter's stats and circumstances into the profile that the choice of action works
 * from. Party members are judged by their own skills and equipment, monsters mainly by the
 * template of their kind, if there is one.
 */
#include "game/combat/rules/monsters/MonsterProfile.hpp"

#include "game/records/creatures/CreatureIds.hpp"
#include "game/records/creatures/Creatures.hpp"

namespace Quillmere {

namespace {

/// In whole percent. A fighter without the ability counts as fresh.
int Percent(int value, int maximum)
{
    // The division rounds down: 7 of 9 gives 77.
    return maximum == 0 ? 100 : value * 100 / maximum;
}

} // namespace

MonsterProfile MonsterProfile::Of(const Combatant& who, const Facts& facts)
{
    const ActorStats stats = facts.Stats ? *facts.Stats : ActorStats{};
    const ActorStat health = stats[ActorAttribute::Health];
    const ActorStat stamina = stats[ActorAttribute::Stamina];
    const int crossbow = stats[ActorAttribute::AccuracyCrossbow].Base;
    const int casting = stats[ActorAttribute::AccuracyCasting].Base;
    MonsterProfile profile{
        .HealthPercent = Percent(health.Base, health.Max),
        .StaminaPercent = Percent(stamina.Base, stamina.Max),
        .PoolPercent = Percent(health.Base + stamina.Base, health.Max + stamina.Max),
        .CrossbowAccuracy = crossbow,
        .CastingSkill = casting,
        .CanBeHealed = facts.CanBeHealed,
        .Patterns = who.AiPatterns.value_or(MonsterPatterns{}),
    };
    // Members return early, so their FleeThreshold stays 0 and they never run.
    if (who.IsPartyMember()) {
        profile.CanCastSpells = casting != 0 && facts.MagicFlows;
        profile.CanShoot = facts.HasLoadedCrossbow;
        return profile;
    }

    const MonsterStats* kind = facts.Template;
    // The template's minimum overrules the monster's own skill; the skill counts only when there
    // is no template. Summoned creatures never cast.
    profile.CanCastSpells = !facts.IsSummoned && (kind ? kind->AccuracyCasting.Min : casting) != 0;
    // A FenDrossik needs no loaded crossbow, but its accuracy must still not be zero.
    profile.CanShoot = (facts.HasLoadedCrossbow || who.Creature == CreatureIds::FenDrossik) &&
                       (kind ? kind->AccuracyCrossbow.Min : crossbow) != 0;
    if (!kind)
        return profile;
    if (!facts.IsSummoned)
        profile.FleeThreshold = kind->FleeThreshold.Min;
    // Patterns set on the fighter himself take precedence over those of the template.
    if (!who.AiPatterns)
        profile.Patterns = {kind->SpellcastPattern.Min, kind->CrossbowPattern.Min, kind->MeleeMovePattern.Min};
    return profile;
}

} // namespace Quillmere
