/*
 * Resolves shots, thrown rocks and the ranged attacks of creatures, and leaves behind what is
 * needed to show them. Shoot spends the quarrel, rolls the dice, lets the missile fly and then
 * either lands it or reports a miss; a creature's own attack skips the roll and the flight. The
 * rules are settled at once, while pictures and sounds are queued in the Staging of the shooter
 * and of whoever is struck. The crossbow is worn only after chance and damage have been read from
 * it, an order that has to stay.
 */
#include "game/combat/fight/FightShots.hpp"

#include "engine/base/Numbers.hpp"
#include "game/combat/fight/FightFiles.hpp"
#include "game/combat/fight/FightHarm.hpp"
#include "game/combat/fight/FightState.hpp"
#include "game/combat/fight/Fighters.hpp"
#include "game/combat/rules/blows/HitReaction.hpp"
#include "game/combat/rules/blows/ItemDegradation.hpp"
#include "game/combat/rules/board/CombatWalk.hpp"
#include "game/combat/rules/monsters/MonsterTurnResolver.hpp"
#include "game/combat/rules/shots/CombatEffectSprite.hpp"
#include "game/combat/rules/shots/ThrownRockFlight.hpp"
#include "game/combat/view/FightSounds.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/rules/items/InventoryConsume.hpp"

namespace Quillmere {

namespace {

constexpr SpellVisual FlamingBurst()
{
    return {.Kind = SpellVisualKind::SparkBurst,
            .Colour = 200,
            .Spread = 10,
            .Tint = 1,
            .TintFrames = SpellVisual::TintThroughBurst};
}

} // namespace

// The choice itself lies with SelectKind. The callback tells it how many quarrels of a kind the
// shooter has, so only the kinds it asks about are counted.
int FightShots::KindFor(const Combatant& shooter, int wanted) const
{
    return Quarrels::SelectKind(shooter.Creature, wanted,
                                [&](int kind) { return _fighters.QuarrelsOf(shooter, kind); });
}

// Without a usable crossbow the skill goes into the formula unchanged. Distance is the larger of
// the two differences: from (2,3) to (5,4) it is 3, so a diagonal step costs no more than a
// straight one.
int FightShots::HitChance(int skill, const Combatant& shooter, const Combatant& target, int kind) const
{
    const auto crossbow = _fighters.GearOf(shooter, ObjectType::Crossbow);
    if (crossbow)
        skill =
            Quarrels::EffectiveSkill(skill, crossbow->Info->SwingAccuracy_ArmorMod_BowAccuracy, crossbow->Condition);
    return CombatFormulas::RangedHitChance(skill, CombatGrid::ChebyshevDistance(shooter.Cell, target.Cell),
                                           Quarrels::AccuracyOf(kind, *_state.Session->Containers.ObjectInfo()));
}

// A missing crossbow adds 0. For a kind that isn't spent, such as a rock, there is no object to
// look up, and RangedDamage gets an empty value instead of a number. If it has no answer, the
// damage is 0. The dice are a parameter so that a panel can pass ones that always give 0.
int FightShots::Damage(const Combatant& shooter, int kind, const Dice& rnd) const
{
    const auto crossbow = _fighters.GearOf(shooter, ObjectType::Crossbow);
    const ObjectInfo* quarrel = Quarrels::Spends(kind)
                                    ? _state.Session->Containers.ObjectInfo()->GetById(Quarrels::ObjectIdByKind[kind])
                                    : nullptr;
    return Quarrels::RangedDamage(kind, crossbow ? crossbow->Info->SwingBaseDamage : 0,
                                  quarrel ? std::optional(quarrel->SwingBaseDamage) : std::nullopt, rnd)
        .value_or(0);
}

bool FightShots::Shoot(Combatant& shooter, Combatant& target, int kind)
{
    const DeedScope deed(_state, &shooter, FloatCause::Shoot);
    const bool isRock = kind == Quarrels::ThrownRockKind;
    // Remembered now, because the crossbow may no longer count as gear after the wear at the end.
    const bool hasCrossbow = _fighters.GearOf(shooter, ObjectType::Crossbow).has_value();
    const SkillUse learns = _fighters.LearningOf(shooter);
    // The quarrel is gone whether or not it hits. A shooter without a pack shoots without spending
    // anything.
    if (const auto pack = _fighters.PackOf(shooter); pack && Quarrels::Spends(kind))
        InventoryConsume::TryConsumeOne(*pack, Quarrels::ObjectIdByKind[kind],
                                        *_state.Session->Containers.ObjectInfo());
    // Shooting teaches once here and a second time below if the roll succeeds. This first lesson
    // comes before the skill is read, so a gain already counts for this shot.
    if (learns)
        learns(ActorAttribute::AccuracyCrossbow);

    const int skill = _fighters.EffectiveStat(shooter, ActorAttribute::AccuracyCrossbow);
    // With a chance of 65, a roll of 64 is on target and 65 is not. This is only the aim: the
    // flight decides who is struck.
    const bool isOnTarget = _state.Rnd(100) < HitChance(skill, shooter, target, kind);
    CombatEncounter::FaceToward(shooter, target, CombatEncounter::Facing::Octants);
    CombatantStaging& staging = shooter.Staging;
    staging.SwingPending = true;
    staging.PendingAttackSlot = CombatAnimSlot::Crossbow;
    staging.PendingAttackRuns = shooter.Creature == CreatureIds::FenDrossik ? 2 : 1;
    if (hasCrossbow && !isRock)
        staging.SwingCues = {RangedShotSound::FiringCue};
    if (isOnTarget && learns)
        learns(ActorAttribute::AccuracyCrossbow);

    const auto projectile =
        isRock ? ProjectileFlight::Projectile{ThrownRockFlight::Speed, CombatEffectSprite::Rock}
               : ProjectileFlight::Projectile{ProjectileInterception::ShotSpeed, CombatEffectSprite::Arrow};
    // The missile can be stopped on its way or strike somebody other than the target. From here on
    // `struck` counts, not `isOnTarget`; null means that nobody was hit.
    const auto flight = ProjectileFlight::Fly(_state.Board, _state.Encounter, shooter, target, projectile, isOnTarget,
                                              _state.Files->CellSize, _state.Rnd);
    Combatant* const struck = flight.Struck;
    if (flight.Stopped)
        ShowInterception(*flight.Stopped, target);
    ShowMissile(shooter, struck ? *struck : target, CombatEffectSprite::ForShot(kind, shooter.Creature), flight.End);
    if (isRock) {
        // The arc is only a picture, and its dice come from EngineRandom, not through the fight's
        // Rnd. The first argument points from the target back to the shooter: (5,2) and (2,2) give
        // (3,0).
        const auto arc = ThrownRockFlight::Launch(shooter.Cell - target.Cell, _state.Files->CellSize, struck != nullptr,
                                                  EngineRandom().AsDice());
        staging.FlightArcSteps = arc.ArcSteps;
        staging.FlightArcDelta = arc.ArcDelta;
    }
    // Sounds of the landing wait with the fighter who is struck, or with the shooter when there is
    // none. Land appends to the same list, so a rock's impact comes first, then the hit, then the
    // snapping crossbow.
    std::vector<int>& landing = (struck ? struck : &shooter)->Staging.LandingCues;
    if (isRock)
        landing.push_back(RangedShotSound::RockImpactCue);
    if (struck)
        Land(*struck, Damage(shooter, kind, _state.Rnd), kind);
    else
        _harm.TellMiss(target);
    if (hasCrossbow && _fighters.WearOut(shooter, ObjectType::Crossbow, ItemDegradation::Shot))
        landing.push_back(ItemDegradation::SnapSoundId);
    return struck;
}

// `missEnd` is stored even when empty, which clears the end point of an earlier miss.
void FightShots::ShowMissile(Combatant& from, const Combatant& to, int effect, std::optional<Vec2> missEnd)
{
    from.Staging.FlightEffectId = effect;
    from.Staging.FlightTo = _fighters.IdentityOf(to);
    from.Staging.FlightMissEnd = missEnd;
    if (effect == CombatEffectSprite::Emberlash)
        ProjectileInterception::BurnBetween(_state.Board, from.Cell,
                                            missEnd ? BoardCell{Floor(missEnd->x), Floor(missEnd->y)} : to.Cell);
}

// Sounds and pictures are queued first, then the damage is reduced by armour, noted and, if fatal,
// followed by the kill. Shoot calls this for whoever was struck, which may be somebody on the
// shooter's own side.
void FightShots::Land(Combatant& struck, int damage, int kind)
{
    std::vector<int>& cues = struck.Staging.LandingCues;
    const auto hitCues = RangedShotSound::HitCues(kind);
    cues.insert(cues.end(), hitCues.begin(), hitCues.end());
    if (kind == Quarrels::FlamingKind)
        struck.Staging.LandingVisuals.push_back(FlamingBurst());

    std::optional<CombatGear> gear;
    if (const auto armor = _fighters.GearOf(struck, ObjectType::Armor))
        gear = {.Rating = armor->Info->SwingAccuracy_ArmorMod_BowAccuracy, .ConditionPercent = armor->Condition};
    // 0, and not the quarrel's own kind of damage: as in the old game, neither its poison nor its fire does anything
    DamageProtection protection = _harm.ProtectionOf(struck, 0);
    // The rating from ProtectionOf is replaced by one made from Defense and the worn armour; the
    // other protections are kept. `gear` is empty for a fighter without armour.
    protection.ArmorRating =
        CombatFormulas::ArmorRating(_fighters.EffectiveStat(struck, ActorAttribute::Defense), gear);
    const auto harm = CombatFormulas::ApplyDamage(struck, damage, protection, _state.Rnd);
    _harm.Note(struck, harm, HitReaction::BlowRemap);
    if (harm.Died)
        _harm.Kill(struck, CombatEncounter::Fall::Shown);
    // The armour wears after the damage is settled, so this hit still met it in its earlier
    // condition. It wears even if the hit did no harm or killed.
    _fighters.WearOut(struck, ObjectType::Armor, ItemDegradation::ArmorRangedHit);
}

// In a MonsterStrike, 0 means none: without an attack slot the creature neither turns nor swings,
// without a cue there is no sound. The damage goes straight to Hurt with the strike's own tint,
// not through Land.
void FightShots::StrikeFromAfar(Combatant& attacker, Combatant& target, const MonsterStrike& strike)
{
    const DeedScope deed(_state, &attacker, FloatCause::Shoot);
    CombatantStaging& staging = attacker.Staging;
    ShowMissile(attacker, target, strike.FlightEffect);
    if (strike.AttackSlot != 0) {
        const bool fromQuarters =
            strike.AttackSlot == CombatAnimSlot::Thrust; // thrusts only have pictures for four sides
        CombatEncounter::FaceToward(
            attacker, target, fromQuarters ? CombatEncounter::Facing::Quarters : CombatEncounter::Facing::Octants);
        staging.PendingAttackSlot = strike.AttackSlot;
        staging.SwingPending = true;
    }
    if (strike.LaunchCue != 0)
        staging.SwingCues = {strike.LaunchCue};
    if (strike.LandingCue != 0)
        target.Staging.LandingCues.push_back(strike.LandingCue);
    if (strike.Visual.Kind != SpellVisualKind::None)
        target.Staging.LandingVisuals.push_back(strike.Visual);
    _harm.Hurt(target, strike.Damage, strike.Tint);
}

// Any other fate shows nothing. The missile itself has already been dealt with by the flight.
void FightShots::ShowInterception(const ProjectileInterception::Outcome& outcome, Combatant& target)
{
    if (outcome.Fate == ProjectileInterception::Fate::Collapsed) {
        _state.ShowEffect({.Kind = SpellVisualKind::DiamondFired, .Colour = 111, .Spread = 25, .Cells = {outcome.Cell}},
                          &target, nullptr);
    } else if (outcome.Fate == ProjectileInterception::Fate::Zapped) {
        _state.ShowEffect(
            {.Kind = SpellVisualKind::CrystalZap, .Cells = outcome.LitRun, .Sound = CombatWalk::CrystalGroundSoundId},
            nullptr, &target);
    }
}

} // namespace Quillmere
