#include "game/combat/rules/monsters/MonsterSpecies.hpp"

#include "game/combat/rules/monsters/MonsterView.hpp"
#include "game/records/spells/Spells.hpp"

namespace Quillmere {

namespace {

constexpr std::string_view FromAfar = "who keeps away";

int Between(int least, int most, const Dice& rnd)
{
    return least + rnd(most - least + 1);
}

MonsterDecision Shoot(const MonsterStrike& strike)
{
    return {.Action = AiAction::Shoot, .Why = FromAfar, .Strike = strike};
}

MonsterDecision ThrowStone()
{
    return {.Action = AiAction::Shoot, .Why = FromAfar, .QuarrelKind = Quarrels::ThrownRockKind};
}

MonsterDecision Cast(int spellId, std::optional<int> power = {})
{
    return {.Action = AiAction::Cast, .Why = FromAfar, .SpellId = spellId, .CastPower = power};
}

MonsterStrike HeavyShot(int creature, const Dice& rnd)
{
    MonsterStrike strike{
        .AttackSlot = CombatAnimSlot::Crossbow,
        .LaunchCue = 18,
        .LandingCue = 21,
        .Visual = {.Kind = SpellVisualKind::SparkBurst,
                   .Colour = 160,
                   .Spread = 45,
                   .TintFrames = SpellVisual::TintThroughBurst},
    };
    switch (creature) {
    case CreatureIds::BulldrakeWyvern:
        strike.FlightEffect = 2;
        strike.Tint = 1;
        break;
    case CreatureIds::GrandsireWyvern:
        strike.FlightEffect = 3;
        strike.Tint = 3;
        break;
    case CreatureIds::ConjuredShooter:
        strike.AttackSlot = CombatAnimSlot::Windup;
        [[fallthrough]];
    default:
        strike.FlightEffect = 50;
        strike.Tint = 3;
        break;
    }
    strike.Visual.Tint = strike.Tint;
    strike.Damage = Between(20, 29, rnd);
    return strike;
}

MonsterStrike LightShot(const Dice& rnd)
{
    return {
        .Damage = Between(4, 8, rnd), .FlightEffect = 5, .Tint = 1, .AttackSlot = CombatAnimSlot::Thrust, .Visual = {}};
}

/// One of three strikes, the weaker the less health the creature has.
MonsterStrike ServitorsStrike(int healthPercent, const Dice& rnd)
{
    constexpr struct {
        int effect, least, most, tint;
    } variants[] = {{2, 15, 34, 1}, {3, 5, 34, 2}, {4, 5, 14, 3}};
    const auto& variant = variants[rnd(static_cast<int>(std::size(variants)))];
    const int damage = Between(variant.least, variant.most, rnd);
    return {.Damage = ScaleByHealth(damage, healthPercent), .FlightEffect = variant.effect, .Tint = variant.tint};
}

/// The ranged attack of a creature with rules of its own. None when it fights at close range. The dice are rolled
/// before the distance counts, so they are the same wherever the opponent stands.
std::optional<MonsterDecision> StrikeFromAfar(const MonsterView& view, SpeciesRoutine routine,
                                              const Combatant& opponent)
{
    const Dice& rnd = view.Rnd;
    const int distance = CombatGrid::ChebyshevDistance(view.Self.Cell, opponent.Cell);
    const bool sees = view.SeesClearly(opponent);
    switch (routine) {
    case SpeciesRoutine::MeleeAdjacentElseCastOrShoot: {
        const int roll = rnd(10);
        if (distance < 2)
            return {};
        return roll < distance ? ThrowStone() : Cast(SpellIds::Emberlash);
    }
    case SpeciesRoutine::WalkRandomTileThenAttackOrBrace: {
        const int roll = rnd(100);
        const int power = view.Self.Health / 2;
        if (distance < 2)
            return {};
        if (roll < 80 && power != 1 && sees)
            return Cast(roll < 50 ? SpellIds::Cloudbrand : SpellIds::Emberlash, power);
        return MonsterDecision{.Action = AiAction::Rest, .Why = "bides its time", .Braces = roll > 50};
    }
    case SpeciesRoutine::RangedAttackTurn: {
        const int roll = rnd(100);
        const int heavy = rnd(4);
        if (roll < 50 || !sees)
            return {};
        const int creature = view.Self.Creature;
        return Shoot(heavy < 3 || creature == CreatureIds::ConjuredShooter ? HeavyShot(creature, rnd) : LightShot(rnd));
    }
    case SpeciesRoutine::RangedKnockbackElseCloseIn:
        if (!sees || distance < 2)
            return {};
        return Shoot({.Damage = Between(15, 34, rnd),
                      .FlightEffect = 59,
                      .Tint = 1,
                      .LaunchCue = 81,
                      .LandingCue = 29,
                      .Visual = {SpellVisualKind::KnockbackSweep, 0, 4}});
    case SpeciesRoutine::ShootAtRangeElseDelegate: {
        const int roll = rnd(100);
        return sees && distance > 2 && roll > 4 ? std::optional(ThrowStone()) : std::nullopt;
    }
    case SpeciesRoutine::RandomRangedVariantBeyondTwoTiles:
        return sees && distance > 2 ? std::optional(Shoot(ServitorsStrike(view.Profile.HealthPercent, rnd)))
                                    : std::nullopt;
    case SpeciesRoutine::RangedPoisonAttack:
        if (!sees || distance < 2)
            return {};
        return Shoot({.Damage = Between(45, 74, rnd),
                      .FlightEffect = 4,
                      .Tint = 4,
                      .LandingCue = 21,
                      .Visual = {SpellVisualKind::SparkBurst, 232, 35}});
    }
    return {};
}

} // namespace

MonsterDecision MonsterChoices::OfSpecies(const MonsterView& view, SpeciesRoutine routine)
{
    Combatant* nearest = view.Fight.NearestOpponent(view.Self);
    if (auto decision = nearest ? StrikeFromAfar(view, routine, *nearest) : std::nullopt) {
        decision->Target = nearest;
        return *decision;
    }
    switch (routine) {
    case SpeciesRoutine::MeleeAdjacentElseCastOrShoot:
    case SpeciesRoutine::WalkRandomTileThenAttackOrBrace:
        view.Self.Target = nearest;
        return {.Target = nearest,
                .Why = WhyOf(TargetRole::Anyone),
                .StandsStill = routine == SpeciesRoutine::MeleeAdjacentElseCastOrShoot};
    case SpeciesRoutine::RangedKnockbackElseCloseIn:
        if (view.OpponentDistance() < 2)
            return {.Action = AiAction::Retreat, .Target = view.Self.Target, .Why = "too near to strike"};
        [[fallthrough]];
    default:
        return ToFight(view);
    }
}

} // namespace Quillmere
