/*
 * Takes a spell from the decision to cast it to its effects on fighters and ground. Resolve is the
 * backbone: it checks the cast, weighs it, charges and trains the caster, finds out who is struck,
 * and then lets the spell land or miss. The steps fill in one Cast as they go, so their order
 * matters. At fixed moments `_spells` adds what is special to single spells. A spell that a wall
 * throws back goes through Resolve again, aimed at its caster.
 */
#include "game/combat/fight/FightCasts.hpp"

#include "game/combat/fight/FightFiles.hpp"
#include "game/combat/fight/FightHarm.hpp"
#include "game/combat/fight/FightHelpers.hpp"
#include "game/combat/fight/FightShots.hpp"
#include "game/combat/fight/FightState.hpp"
#include "game/combat/fight/Fighters.hpp"
#include "game/combat/rules/shots/CombatEffectSprite.hpp"
#include "game/combat/rules/shots/SpellShapes.hpp"
#include "game/combat/view/FightSounds.hpp"
#include "game/combat/view/SpellVisuals.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/log/Logger.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/spells/SpellCastRoutines.hpp"
#include "game/rules/spells/SpellCasting.hpp"
#include "game/rules/spells/SpellSounds.hpp"
#include "game/rules/spells/SpellStrength.hpp"

namespace Quillmere {

using Moment = FightSpells::Moment;

/// How many rounds a decoy lasts.
static int RoundsOf(const Cast& cast)
{
    // Spells that are priced by duration last by strength and duration. For others the usual
    // magnitude is taken as the number of rounds.
    return cast.Spell->Calculation == SpellCalculation::CostTimesDuration
               ? SpellEffectApplication::DurationMagnitude(cast.Strength, cast.Spell->Duration)
               : SpellEffectMagnitude::Calculate(*cast.Spell, cast.SpellId, cast.Strength, false);
}

static std::string Described(const Combatant* who)
{
    return who ? fmt::format("cls{} ({},{})", who->Creature, who->Cell.Column, who->Cell.Row) : std::string();
}

// False means that the spell couldn't begin, or that it missed. Only in the first case has nothing
// been paid, shown or learned.
bool FightCasts::Resolve(Cast cast)
{
    // Find gives null for an unknown spell. CanBegin tests for that, so it has to run before
    // anything reads Spell.
    cast.Spell = _state.Files->Spells.Find(cast.SpellId);
    if (!CanBegin(cast))
        return false;
    const DeedScope deed(_state, cast.Caster, FloatCause::Cast);
    const int kind = cast.Spell->TargetingType;
    Weigh(cast);
    // Such a spell is done entirely by its handler: nothing is billed here, and Land is skipped.
    // It needs a caster and a target that doesn't resist. A resisted one goes on like an ordinary
    // spell. This is decided before the flight can change the target.
    const bool goesItsOwnWay =
        SpellCastTail::HandlerEndsTheCast(cast.SpellId) && cast.Caster && cast.Target && !cast.Resisted;
    if (cast.Caster && !goesItsOwnWay && cast.Caster->CanAct() && SpellCastTail::CasterPays(cast.IsFree(), kind)) {
        // The price rises with amplification but not with the target's weakness, which is why the
        // last argument is false. The strength from Weigh counts both.
        const int amplified = SpellCostModifiers::Effective(cast.Power, cast.Amplified, false);
        Pay(*cast.Caster, SpellCastTail::AmountBilled(cast.Power, amplified, kind));
    }
    // The attempt trains the caster, and a hit trains him once more below.
    Learn(cast);
    const bool hits = Fly(cast);
    // This comes after Fly, so the caster faces the fighter who was really struck, and after Pay,
    // which may have killed him.
    Gesture(cast);
    Logger::For<FightCasts>().LogInformation("Cast {0} pw {1} by {2} at {3}: hit={4}", cast.SpellId, cast.Power,
                                             Described(cast.Caster), Described(cast.Target), hits);

    Weigh(cast); // the spell may have met another fighter
    // A hit uses up the amplification. A plain miss keeps it for the next spell.
    if (cast.Amplified && (hits || goesItsOwnWay))
        _amplified = nullptr;
    if (goesItsOwnWay) {
        _spells.Do(Moment::InsteadOfAll, cast);
        return true;
    }
    if (hits) {
        Learn(cast);
        Land(cast);
    } else {
        _spells.Do(Moment::HitOrMiss, cast);
        // Some spells work even on a miss, and a moment may have put a number over the target
        // already. In both cases the word for a miss would be misleading.
        if (cast.Target && !cast.Target->Staging.DamageFloat && !SpellHitResolution::WorksOnAMiss(cast.SpellId))
            _harm.TellMiss(*cast.Target);
        // Called for its effect, not its answer: a wall can send back a missile that missed, too.
        IsThrownBack(cast);
    }
    return hits;
}

bool FightCasts::CanBegin(const Cast& cast) const
{
    // A power of 0 is no cast at all. Without a caster the power must be negative: 5 is refused
    // and -5 goes on.
    if (!cast.Spell || cast.Power == 0 || (!cast.Caster && !cast.IsFree()))
        return false;
    const bool isMuddled =
        cast.Caster && _state.Encounter.Effects.Find(*cast.Caster, SpellIds::MistedMind) != ActiveSpellEffectPool::None;
    // A caster under MistedMind can't cast spells of the healing kind.
    if (isMuddled && SpellCastTail::DeliveryFor(cast.Spell->TargetingType) == SpellCastTail::Delivery::Heal)
        return false;
    // The distance rule needs both fighters. Distance is the larger of the two differences, so
    // cells (2,3) and (5,4) are 3 apart.
    return !cast.Caster || !cast.Target ||
           !SpellCastTail::PallbearersHandEndsTheCast(
               cast.SpellId, CombatGrid::ChebyshevDistance(cast.Caster->Cell, cast.Target->Cell));
}

void FightCasts::Weigh(Cast& cast) const
{
    // The null test matters: when nobody is amplified `_amplified` is null too, and a spell
    // without a caster would match it. The values here are made anew from Power and the current
    // target, so a second call doesn't double the strength twice.
    cast.Amplified = cast.Caster && cast.Caster == _amplified;
    cast.Resisted = cast.Target && _fighters.Resists(*cast.Target, cast.SpellId);
    const bool isWeak = cast.Target && _fighters.IsWeakAgainst(*cast.Target, cast.SpellId);
    cast.Strength = SpellCostModifiers::Effective(cast.Power, cast.Amplified, isWeak);
}

void FightCasts::Pay(Combatant& caster, int cost)
{
    // The cost is taken like damage with no protection against it, so a spell can kill its own
    // caster.
    const bool isSpent = CombatFormulas::ApplyDamage(caster, cost, {}, _state.Rnd).Died;
    _fighters.WriteBack(caster);
    if (isSpent)
        _harm.Kill(caster, CombatEncounter::Fall::Shown);

    // Only members have their pack searched for a staff. The lines below rely on
    // DrainsCrystalStaff being false when none is found.
    const RuntimeContainerPtr pack = caster.IsPartyMember() ? _fighters.PackOf(caster) : nullptr;
    const RuntimeItemPtr staff = SpellCasting::FindPowerSource({.Inventory = pack}, true);
    if (cost > 0 && SpellCastTail::DrainsCrystalStaff(_state.Session->Progress.Chapter, staff != nullptr)) {
        staff->Variable = static_cast<std::uint8_t>(SpellCastTail::DrainStaff(staff->Variable, cost));
        pack->Changed();
    }
}

void FightCasts::Learn(const Cast& cast) const
{
    if (!cast.Caster || cast.IsFree() || !SpellEffectApplication::AwardsCastingSkill(cast.Spell->TargetingType))
        return;
    if (const SkillUse learns = _fighters.LearningOf(*cast.Caster))
        learns(ActorAttribute::AccuracyCasting);
}

bool FightCasts::Hits(const Combatant& caster, const Combatant& target) const
{
    const int skill = _fighters.PeekEffectiveStat(caster, ActorAttribute::AccuracyCasting, StatReadMode::Stored);
    // With a chance of 70, a roll of 69 hits and a roll of 70 misses.
    return _state.Rnd(100) <
           CombatFormulas::RangedHitChance(skill, CombatGrid::ChebyshevDistance(caster.Cell, target.Cell));
}

bool FightCasts::Flies(const Cast& cast) const
{
    // A missile needs a fighter to fly at. A spell that is aimed at a bare cell doesn't count as
    // flying, whatever its animation.
    return cast.Target && cast.Spell->AnimationEffectType == CombatEffectSprite::ProjectileAnimationType;
}

/// True when the spell hits its target, another fighter, or its cell.
bool FightCasts::Fly(Cast& cast)
{
    // Hits needs both fighters. A spell without a caster gets past CanBegin only if it is free,
    // and a free spell can't miss.
    const bool canMiss = SpellHitResolution::CanMiss(cast.Spell->TargetingType, cast.IsFree(), cast.Target);
    const bool isWellAimed = !canMiss || Hits(*cast.Caster, *cast.Target);
    if (!cast.Caster || !Flies(cast))
        return isWellAimed;

    const int shape = CombatEffectSprite::ForSpell(cast.SpellId);
    // The aim is just one input of the flight. Ground that stops the missile or a fighter in its
    // way can change who is struck.
    const auto flight = ProjectileFlight::Fly(_state.Board, _state.Encounter, *cast.Caster, *cast.Target,
                                              {ProjectileInterception::SpellSpeed, shape}, isWellAimed,
                                              _state.Files->CellSize, _state.Rnd);
    if (flight.Stopped)
        _shots.ShowInterception(*flight.Stopped, *cast.Target);
    // If nobody was struck, the old target stays, so that the missile, the caster's facing and the
    // word for a miss still have someone to refer to.
    cast.Target = flight.Struck ? flight.Struck : cast.Target;
    _shots.ShowMissile(*cast.Caster, *cast.Target, shape, flight.End);
    return flight.Struck;
}

void FightCasts::Gesture(const Cast& cast)
{
    // Without a caster the launch is heard with the target's landing cues. Flies makes sure that
    // there is a target.
    if (Flies(cast))
        (cast.Caster ? cast.Caster->Staging.SwingCues : cast.Target->Staging.LandingCues)
            .push_back(SpellProjectileSound::LaunchCue);
    const auto cue = SpellCastSound::ForCombatCast(cast.Spell->TargetingType, cast.IsFree());
    if (!cue || !cast.Caster)
        return;
    const bool aims = *cue == SpellCastSound::RangedWindupCue;
    CombatantStaging& staging = cast.Caster->Staging;
    staging.SwingCues.push_back(*cue);
    // The price may have killed the caster. His sound stays, but a dead fighter neither turns nor
    // takes a pose.
    if (cast.Caster->IsDead())
        return;
    if (cast.Target)
        CombatEncounter::FaceToward(*cast.Caster, *cast.Target,
                                    aims ? CombatEncounter::Facing::Octants : CombatEncounter::Facing::Quarters);
    // An aimed spell has a windup pose and turns its caster in octants. Other spells use the
    // casting pose and quarters.
    staging.PendingAttackSlot = aims ? CombatAnimSlot::Windup : CombatAnimSlot::CastSwing;
    staging.SwingPending = true;
}

void FightCasts::Land(Cast& cast)
{
    const bool isFelt = !cast.Target || SpellPerSpellHandlers::WintersLamentAffects(cast.Target->Creature);
    if (cast.Cell)
        LandOnGround(cast);
    // The sound waits with the fighter at whose moment it should be heard. A spell on bare ground
    // has nobody to carry it, so it becomes an effect of its own.
    const auto cue = SpellCastSound::ForCombatSpell(cast.SpellId, isFelt);
    if (cue && cast.Caster && cast.SpellId == SpellIds::Beckoning) // heard when the target begins to walk
        cast.Caster->Staging.SwingCues.push_back(*cue);
    else if (cue && cast.Target)
        cast.Target->Staging.LandingCues.push_back(*cue);
    else if (cue)
        _state.ShowEffect({.Sound = *cue}, nullptr, nullptr);
    if (cast.Target)
        LandOnTarget(cast);
}

// Needs a cell. The effects are independent of each other: one spell may change the ground, call a
// helper and place a decoy.
void FightCasts::LandOnGround(Cast& cast)
{
    if (const auto kind = cast.Spell->TileEffectId())
        Build(*cast.Cell, *kind, SpellEffectApplication::GridElementStrength(cast.Strength, cast.Spell->Duration));
    if (const auto creature = cast.Spell->SummonedCreatureId())
        _helpers.Call(*creature, *cast.Cell);
    if (SpellCastTail::PlacesDecoy(cast.SpellId) && cast.Target)
        _helpers.PlaceDecoy(*cast.Target, RoundsOf(cast), *cast.Cell);
    // With a target, LandOnTarget runs the spell's moments instead.
    if (!cast.Target)
        _spells.Do(Moment::OnGround, cast);
}

void FightCasts::LandOnTarget(Cast& cast)
{
    using namespace SpellCastTail;
    Combatant& target = *cast.Target;
    if (Flies(cast))
        target.Staging.LandingCues.push_back(SpellProjectileSound::ImpactCue);
    LeaveLasting(cast);
    if (cast.Resisted)
        target.Staging.LandingCues.push_back(SpellCastSound::ResistedCue);
    const bool isGravewalker = target.Creature == CreatureIds::Gravewalker;
    // For a spell whose magnitude is zeroed, Magnitude keeps its 0. It has to be settled before
    // the moments below, which get the cast with it.
    if (!SpellPerSpellHandlers::ZeroesMagnitude(cast.SpellId, isGravewalker))
        cast.Magnitude =
            SpellEffectMagnitude::Calculate(*cast.Spell, cast.SpellId, cast.Strength, _fighters.HasMetalGear(target));
    _spells.Do(Moment::HitOrMiss, cast);
    _spells.Do(Moment::Hit, cast);
    // Healing ends here, so it has no visual, does no harm and isn't thrown back by a wall.
    if (DeliveryFor(cast.Spell->TargetingType) == Delivery::Heal) {
        target.Staging.LandingCues.push_back(SpellCastSound::PoolDeliveryCue);
        Heal(target, cast.Magnitude);
        return;
    }
    if (cast.Spell->AnimationEffectType == SpellEffectArmSound::WalkWithSoundKind)
        target.Staging.LandingCues.push_back(SpellEffectArmSound::TouchCue);
    _state.Host->PlaySpellSound(cast.Spell->AnimationEffectType);
    _state.ShowEffect(SpellVisuals::OneShot(cast.SpellId, *cast.Spell, cast.Magnitude), cast.Caster, &target);
    _spells.Do(Moment::Seen, cast);
    // A wall between the two spares the target the damage. The steps above have been done by then.
    if (!IsThrownBack(cast))
        _harm.Hurt(target, cast.Magnitude);
}

/// Leaves a lasting spell on the target, or on the ground below.
void FightCasts::LeaveLasting(const Cast& cast)
{
    Combatant& target = *cast.Target;
    // A spell that builds on the ground does so even if the target resists, as it changes his cell
    // and not him.
    if (cast.Spell->Calculation == SpellCalculation::CombatGridElement) {
        Build(target.Cell, cast.Spell->Damage,
              SpellEffectApplication::GridElementStrength(cast.Strength, cast.Spell->Duration));
        return;
    }
    // Decoys are left out because LandOnGround has placed them with their own number of rounds.
    if (cast.Spell->Calculation != SpellCalculation::CostTimesDuration || cast.Resisted ||
        SpellCastTail::PlacesDecoy(cast.SpellId))
        return;
    const int rounds = SpellEffectApplication::AdjustDurationForTarget(
        SpellEffectApplication::DurationMagnitude(cast.Strength, cast.Spell->Duration),
        target.Has(CombatantFlags::Ready));
    _spells.KeepOn(target, cast.SpellId, cast.Strength, rounds);
}

void FightCasts::Build(BoardCell cell, int kind, int strength)
{
    // Only kinds from 0 to 255 are built, so 300 or -1 leaves the ground alone instead of being
    // taken for some other terrain. So does a strength below 1.
    if (strength > 0 && std::in_range<std::uint8_t>(kind))
        _state.Board.Grid.SetTileEffect(cell, static_cast<CombatTerrain>(kind), strength);
}

void FightCasts::Heal(Combatant& target, int points)
{
    if (points < 1 || !_fighters.CanBeHealed(target))
        return;
    // Recover tells how much was really gained, and a gain of 0 isn't shown.
    if (const int gain = _fighters.Recover(target, points, SpellCastRoutines::HealTargetPercent))
        _harm.NoteGain(target, gain);
}

/// A wall in the way throws the spell back at its caster. Such a spell has no caster, so it isn't thrown back again.
bool FightCasts::IsThrownBack(const Cast& cast)
{
    if (!cast.Caster || !Flies(cast))
        return false;
    const auto wall = SpellShapes::ReflectorBetween(_state.Board.Grid, cast.Caster->Cell, cast.Target->Cell);
    // Any wall in between makes the answer true. For a spell that doesn't come back, it merely
    // stops the damage.
    if (wall && SpellCastTail::ComesBack(cast.SpellId)) {
        _amplified = nullptr;
        _state.ShowEffect({.Sound = SpellCastSound::ThrownBackCue}, cast.Caster, nullptr);
        Logger::For<FightCasts>().LogDebug("A Glassward at {0},{1} threw {2} back at its caster.", wall->Column,
                                           wall->Row, cast.Spell->Name);
        // The spell returns with the strength it had, not with its power. A power of 5 that was
        // doubled against a weak target comes back as -10, which is free and can't miss.
        Resolve({.SpellId = cast.SpellId, .Power = -cast.Strength, .Target = cast.Caster});
    }
    return wall.has_value();
}

} // namespace Quillmere
