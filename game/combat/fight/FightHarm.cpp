/*
 * Applies harm to fighters and carries its results to the numbers over their heads, the party's
 * records and the log. Hurt runs the whole chain: protection, damage, Note, and Kill if the victim
 * died. Note only stages a number together with the deed that caused it. The log line follows in
 * NoteFloatedDamage, which takes the deed out again, so the log doesn't run ahead of what the
 * player sees. Within a number, above 0 is damage, 0 a miss and below 0 a gain.
 */
#include "game/combat/fight/FightHarm.hpp"

#include "game/combat/fight/FightFiles.hpp"
#include "game/combat/fight/FightState.hpp"
#include "game/combat/fight/Fighters.hpp"
#include "game/combat/rules/blows/CombatPoison.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/log/Logger.hpp"
#include "game/rules/party/ConditionEngine.hpp"
#include "game/text/UiTemplates.hpp"

namespace Quillmere {

namespace {

constexpr int WidestNumber = 999; // the highest that can show over a fighter

std::string_view TemplateFor(FloatCause cause)
{
    switch (cause) {
    case FloatCause::Thrust:
        return UiTemplates::EnhancedLogThrust;
    case FloatCause::Swing:
        return UiTemplates::EnhancedLogSwing;
    case FloatCause::Shoot:
        return UiTemplates::EnhancedLogShoot;
    case FloatCause::Cast:
        return UiTemplates::EnhancedLogCast;
    // Has no text of its own and leaves the switch for the line without an actor, which Tell also
    // asks for when it knows no one to name.
    case FloatCause::None:
        break;
    }
    return UiTemplates::EnhancedLogNoActor;
}

} // namespace

// The refuge's Duration serves as the points it can still absorb, not as time; Note writes the
// rest back after the blow. Weakness and resistance hold if the creature's flags share any bit
// with the mask.
DamageProtection FightHarm::ProtectionOf(const Combatant& who, int damageMask) const
{
    const CreatureAffinity* affinity = _state.Files->Affinity.AffinityOf(who.Creature);
    const ActiveSpellEffectPool& effects = _state.Encounter.Effects;
    const ActiveSpellEffect* refuge = effects[effects.Find(who, SpellIds::WardensRefuge)];
    return {
        .AbsorbPool = refuge ? std::optional(refuge->Duration) : std::nullopt,
        .Negated = effects.Find(who, SpellIds::WyrmHide) != ActiveSpellEffectPool::None,
        .WeakToDamageType = affinity && (affinity->WeaknessFlags & damageMask) != 0,
        .ResistsDamageType = affinity && (affinity->ResistanceFlags & damageMask) != 0,
    };
}

// The dead are skipped, so nobody is killed twice by this method. Note comes before Kill, so that
// the last blow's number is staged while the death is still to be settled.
void FightHarm::Hurt(Combatant& victim, int damage, int tint)
{
    if (victim.IsDead())
        return;
    const auto protection = ProtectionOf(victim, CombatDamageMask::Spell);
    const auto harm = CombatFormulas::ApplyDamage(victim, damage, protection, _state.Rnd);
    Note(victim, harm, tint);
    if (harm.Died)
        Kill(victim, CombatEncounter::Fall::Shown);
}

void FightHarm::Note(Combatant& victim, const DamageOutcome& harm, int tint)
{
    ActiveSpellEffectPool& effects = _state.Encounter.Effects;
    if (const int slot = effects.Find(victim, SpellIds::WardensRefuge); ActiveSpellEffect* refuge = effects[slot]) {
        // An outcome without a pool means that nothing of the refuge is left, so the effect ends.
        // If 4 points remain, its Duration becomes 4.
        if (harm.AbsorbPool)
            refuge->Duration = *harm.AbsorbPool;
        else
            effects.Remove(victim, slot);
    }
    if (harm.Landed) {
        Float(victim, harm.DamageDealt);
        // A blow that landed for 0 still shows its number, but the victim doesn't flinch.
        if (harm.DamageDealt > 0)
            HitReaction::Begin(victim, tint);
    }
    _fighters.WriteBack(victim);
}

void FightHarm::NoteMiss(Combatant& victim)
{
    Float(victim, 0);
}

void FightHarm::NoteGain(Combatant& who, int points)
{
    Float(who, -points);
}

/// Several hits of one action add up to one number when none of them was shown yet.
void FightHarm::Float(Combatant& over, int number)
{
    CombatantStaging& staging = over.Staging;
    const auto& [actor, cause] = _state.CurrentDeed;
    // Only the same actor with the same cause adds up; any other deed replaces the waiting number.
    // Hits of 600 and 500 show 999, not 1100.
    if (staging.DamageFloat && staging.DamageFloatBy == actor && staging.DamageFloatCause == cause)
        number = std::min(number + *staging.DamageFloat, WidestNumber);
    // A single number above the widest is not shown at all, as the cut above applies only to sums.
    // The next hit then starts afresh.
    staging.DamageFloat = number <= WidestNumber ? std::optional(number) : std::nullopt;
    staging.DamageFloatBy = actor;
    staging.DamageFloatCause = cause;
}

// Does what a death means outside the board too. An enemy removed for good is marked in the
// session's records, and a party member is set to near death in place of all other conditions. The
// caller's kind of fall decides whether the log will later tell of it.
DeathOutcome FightHarm::Kill(Combatant& victim, CombatEncounter::Fall fall)
{
    const DeathOutcome outcome = _state.Encounter.Kill(victim, fall, &_state.Board.Grid);
    victim.Staging.IsFatal = fall == CombatEncounter::Fall::Shown;
    GameSession& session = *_state.Session;
    const auto index = _state.StateIndexOf(victim);
    if (outcome == DeathOutcome::RemovedFromField && index) {
        session.EncounterActorStates.Write(*index, EncounterObjectStates::KindRemoved);
        Logger::For<FightHarm>().LogDebug(
            "Encounter actor removed for good: refPair {Pair}, record {Record}, slot {Slot}.", _state.Address.RefPair,
            _state.Address.RecordIndex, static_cast<int>(*victim.RosterPlace));
    }

    ActorConditions* conditions = victim.IsPartyMember() ? session.Party.ConditionsOf(victim.Character) : nullptr;
    if (conditions) {
        for (const ActorCondition condition : AllActorConditions) // with an event, so that none is announced later
            ConditionEngine::Apply(*conditions, condition, -ActorConditions::MaxRank, nullptr, nullptr, true);
        // Must come after the loop, which would otherwise lower this condition again with the
        // others.
        ConditionEngine::Apply(*conditions, ActorCondition::NearDeath, ActorConditions::MaxRank, nullptr, nullptr,
                               true);
        victim.Health = 1;
        session.Party.RecomputePartyDeathState();
    }
    // Has to be last, so that the health of 1 given to a party member is what gets written back.
    _fighters.WriteBack(victim);
    return outcome;
}

// To be called when the number is shown. Gains don't lower DamageSeen: 10 dealt and then 4 healed
// leave it at 10. Actor and cause are taken out, so a later number can't be credited to this deed.
void FightHarm::NoteFloatedDamage(Combatant& target, int dealt)
{
    target.DamageSeen += std::max(dealt, 0);
    const Combatant* by = std::exchange(target.Staging.DamageFloatBy, nullptr);
    const FloatCause cause = std::exchange(target.Staging.DamageFloatCause, FloatCause::None);
    if (dealt < 0)
        _state.Log.Add(UiTemplates::Format(UiTemplates::EnhancedLogGain,
                                           {{"target", _fighters.NameOf(target)}, {"count", -dealt}}));
    else
        Tell(by, cause, target, dealt);
    // Needs IsFatal from Kill besides the death itself, so a fall that wasn't meant to be shown
    // stays out of the log.
    if (dealt > 0 && target.IsDead() && target.Staging.IsFatal)
        _state.Log.Add(UiTemplates::Format(UiTemplates::EnhancedLogFalls, {{"target", _fighters.FullNameOf(target)}}));
}

// Logs at once from the current deed, without a number over the target; NoteMiss stages a 0
// instead.
void FightHarm::TellMiss(const Combatant& target)
{
    Tell(_state.CurrentDeed.Actor, _state.CurrentDeed.Cause, target, 0);
}

// Anything not above 0 reads as a miss, so gains must be sorted out before, as NoteFloatedDamage
// does. Without an actor the cause is ignored, since its texts would have nobody to name.
void FightHarm::Tell(const Combatant* by, FloatCause cause, const Combatant& target, int dealt)
{
    _state.Log.Add(
        UiTemplates::Format(TemplateFor(by ? cause : FloatCause::None),
                            {{"actor", by ? _fighters.FullNameOf(*by) : std::string()},
                             {"target", _fighters.NameOf(target)},
                             {"result", dealt > 0 ? UiTemplates::Format(UiTemplates::EnhancedLogHit, {{"count", dealt}})
                                                  : UiTemplates::Format(UiTemplates::EnhancedLogMiss)}}));
}

} // namespace Quillmere
