/*
 * Works out a thrust or a swing and carries it out. SidesBy gathers what counts for both fighters,
 * and takes the way to read a stat as a parameter, so PeekSides and Strike share one calculation.
 * Strike has MeleeExchange resolve the blow, then queues the animation and sound in Staging,
 * reports the harm through FightHarm, and wears out the gear. Poison follows a hit, and a death is
 * settled last, when the blow's other results are in place.
 */
#include "game/combat/fight/FightBlows.hpp"

#include "game/combat/fight/FightFiles.hpp"
#include "game/combat/fight/FightHarm.hpp"
#include "game/combat/fight/FightState.hpp"
#include "game/combat/fight/Fighters.hpp"
#include "game/combat/fight/Gravewalkers.hpp"
#include "game/combat/rules/CombatActions.hpp"
#include "game/combat/rules/blows/CombatPoison.hpp"
#include "game/combat/rules/blows/HitReaction.hpp"
#include "game/combat/rules/blows/ItemDegradation.hpp"
#include "game/combat/view/FightSounds.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/rules/party/ConditionEngine.hpp"

namespace Quillmere {

namespace {

bool Parries(const Combatant& who)
{
    // The flag alone isn't enough: a fighter who can't act doesn't parry, even if he chose to
    // before.
    return who.Has(CombatantFlags::Parry) && who.CanAct();
}

} // namespace

template <class Read>
auto FightBlows::SidesBy(const Read& read, const Combatant& attacker, const Combatant& defender,
                         MeleeAttack attack) const -> Sides
{
    // Either may be missing. Without a sword the attacker's Weapon stays empty and the damage mask
    // is made from no flags. Without armor the rating comes from the defense stat alone.
    const auto weapon = _fighters.GearOf(attacker, ObjectType::Sword);
    const auto armor = _fighters.GearOf(defender, ObjectType::Armor);
    const auto affinity = [&](const Combatant& who, const EquippedGear::Equipped& gear) {
        return _state.Files->Affinity.ModifierFor(who.Creature, static_cast<int>(gear.Info->Race));
    };

    Sides sides;
    sides.Attacker.AccuracyMelee = read(attacker, ActorAttribute::AccuracyMelee);
    sides.Attacker.Strength = read(attacker, ActorAttribute::Strength);
    if (weapon) {
        // A sword has separate values for swings and thrusts. The long field name serves two kinds
        // of item: it is the swing accuracy here, and the rating of the armor further down.
        const bool swings = attack == MeleeAttack::Swing;
        const ObjectInfo& info = *weapon->Info;
        sides.Attacker.Weapon = CombatGear{
            .Rating = swings ? info.SwingAccuracy_ArmorMod_BowAccuracy : info.ThrustAccuracy,
            .BaseDamage = swings ? info.SwingBaseDamage : info.ThrustBaseDamage,
            .ClassGroupModifier = affinity(attacker, *weapon),
            .ConditionPercent = weapon->Condition,
            .Flags = weapon->Flags,
        };
    }

    const int defense = read(defender, ActorAttribute::Defense);
    std::optional<CombatGear> armorGear;
    if (armor) {
        sides.Defender.ArmorFlags = armor->Flags;
        armorGear = {.Rating = armor->Info->SwingAccuracy_ArmorMod_BowAccuracy,
                     .ClassGroupModifier = affinity(defender, *armor),
                     .ConditionPercent = armor->Condition};
    }
    sides.DamageMask = CombatDamageMask::ForSwing(weapon ? weapon->Flags : ItemFlags{});
    // ArmorFlags must be filled in by now, since the rating depends on them.
    sides.Defender.DefenseRating = CombatFormulas::DefenseRating(defense, defender.CanAct(), sides.Defender.ArmorFlags);
    // ProtectionOf replaces the whole Protection, so ArmorRating has to be set after it, or it
    // would be lost.
    sides.Defender.Protection = _harm.ProtectionOf(defender, sides.DamageMask);
    sides.Defender.Protection.ArmorRating = CombatFormulas::ArmorRating(defense, armorGear);
    return sides;
}

auto FightBlows::PeekSides(const Combatant& attacker, const Combatant& defender, MeleeAttack attack) const -> Sides
{
    return SidesBy(
        [&](const Combatant& who, ActorAttribute attribute) { return _fighters.PeekEffectiveStat(who, attribute); },
        attacker, defender, attack);
}

MeleeExchange::Result FightBlows::Strike(Combatant& attacker, Combatant& defender, MeleeAttack attack, int fixedDamage)
{
    // A blow at a dead fighter yields an empty result: no hit, no wear, and no animation.
    if (defender.IsDead())
        return {};
    const bool swings = attack == MeleeAttack::Swing;
    const DeedScope deed(_state, &attacker, swings ? FloatCause::Swing : FloatCause::Thrust);
    attacker.Target = &defender;
    Sides sides =
        SidesBy([&](const Combatant& who, ActorAttribute attribute) { return _fighters.EffectiveStat(who, attribute); },
                attacker, defender, attack);
    // These are set here and not in SidesBy, so the values from PeekSides carry neither a fixed
    // damage nor a way to learn.
    sides.Attacker.FixedDamage = fixedDamage;
    sides.Attacker.Learns = _fighters.LearningOf(attacker);
    sides.Defender.Learns = _fighters.LearningOf(defender);

    // A swing costs the attacker one point if his health and stamina together suffice, and no
    // protection lessens it. The sides were read before, so this blow still counts with the stats
    // he had without the loss.
    if (swings && HasReservesFor(attack, attacker.Health + attacker.Stamina)) {
        CombatFormulas::ApplyDamage(attacker, 1, {}, _state.Rnd);
        _fighters.WriteBack(attacker);
    }
    // A parrying defender turns in quarters like the attacker, and another one in octants.
    const bool parries = Parries(defender);
    CombatEncounter::FaceToward(defender, attacker,
                                parries ? CombatEncounter::Facing::Quarters : CombatEncounter::Facing::Octants);
    CombatEncounter::FaceToward(attacker, defender, CombatEncounter::Facing::Quarters);

    // Resolve gets the defender himself and not a copy. The lines below show and follow up its
    // result, and don't take the damage a second time.
    const auto result = MeleeExchange::Resolve(sides.Attacker, defender, sides.Defender, _state.Rnd);
    HitReaction::End(attacker);
    attacker.Staging.SwingPending = true;
    attacker.Staging.PendingAttackSlot = swings ? CombatAnimSlot::Swing : CombatAnimSlot::Thrust;
    // This replaces the cues of an earlier swing, where other code adds to the list.
    attacker.Staging.SwingCues = {CueOf(attacker, defender, result.Hit)};
    if (result.Hit) {
        _harm.Note(defender, result.Damage, HitReaction::BlowRemap);
        Poison(defender, result.Damage.Lost, sides);
        _fighters.WearOut(defender, ObjectType::Armor, ItemDegradation::ArmorMeleeHit);
    } else {
        _harm.NoteMiss(defender);
    }
    // A hit wears the weapon, and so does a miss that nobody parried. A parried miss leaves its
    // condition as it was.
    if (sides.Attacker.Weapon && (result.Hit || !parries)) // a broken weapon counts as none
        _fighters.WearOut(attacker, ObjectType::Sword, ItemDegradation::WearSeverityOf(attack));
    // The victim goes through Gravewalkers::Arm before Kill. When a round ends,
    // CombatRuntime::BeginRound handles the creatures that rise.
    if (result.Damage.Died) {
        Gravewalkers::Arm(defender, _state.Rnd);
        _harm.Kill(defender, CombatEncounter::Fall::Shown);
    }
    return result;
}

int FightBlows::CueOf(const Combatant& attacker, const Combatant& defender, bool hit) const
{
    // The sound of a hit depends on the attacker and his staff. That of a parry depends on the
    // defender's creature and on the staffs of both, and a plain miss has one sound for everybody.
    const bool hasStaff = _fighters.GearOf(attacker, ObjectType::Staff).has_value();
    if (hit)
        return MeleeSwingSound::Hit(attacker.Creature, hasStaff);
    if (!Parries(defender))
        return MeleeSwingSound::MissCue;
    return MeleeSwingSound::Parried(defender.Creature, _fighters.GearOf(defender, ObjectType::Staff).has_value(),
                                    hasStaff);
}

void FightBlows::Poison(Combatant& victim, int lost, const Sides& sides)
{
    // A creature without an affinity entry counts as having no resistance flags.
    const CreatureAffinity* affinity = _state.Files->Affinity.AffinityOf(victim.Creature);
    if (!PoisonOnHit::Applies(lost, sides.DamageMask, affinity ? affinity->ResistanceFlags : 0,
                              sides.Defender.ArmorFlags))
        return;
    // The flag serves the fight and is set on any victim. A member with conditions in the session
    // also gets the lasting one, and its rank is drawn from Rnd in that case alone.
    victim.Set(CombatantFlags::Poisoned);
    ActorConditions* conditions =
        victim.IsPartyMember() ? _state.Session->Party.ConditionsOf(victim.Character) : nullptr;
    if (conditions)
        ConditionEngine::Apply(*conditions, ActorCondition::Poisoned, PoisonOnHit::Rank(_state.Rnd), nullptr, nullptr,
                               true);
}

} // namespace Quillmere
