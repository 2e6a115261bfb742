/*
 * Gives some creatures turns of their own in place of the usual patterns. OfSpecies measures
 * against the nearest opponent and asks StrikeFromAfar for a ranged attack, which rolls the dice
 * and leaves most of the choosing to the functions of MonsterTurnRoutines. These take plain
 * numbers and rolls, so they give the same choice for the same input. If no ranged attack comes of
 * it, the monster goes for the nearest opponent, retreats, or fights by its melee pattern,
 * depending on the routine.
 */
#include "game/combat/rules/monsters/MonsterSpecies.hpp"

#include "game/combat/rules/monsters/MonsterStatRoll.hpp"
#include "game/combat/rules/monsters/MonsterView.hpp"
#include "game/records/spells/Spells.hpp"

namespace Quillmere {

namespace {

constexpr std::string_view FromAfar = "who keeps away";

MonsterDecision ThrowStone()
{
    // No target is set here or in the other helpers; OfSpecies fills it in afterwards.
    return {.Action = AiAction::Shoot, .Why = FromAfar, .QuarrelKind = Quarrels::ThrownRockKind};
}

MonsterDecision Cast(int spellId, std::optional<int> power = {})
{
    return {.Action = AiAction::Cast, .Why = FromAfar, .SpellId = spellId, .CastPower = power};
}

MonsterDecision Strike(const MonsterStrikeKind& kind, const Dice& rnd, int healthPercent = 100)
{
    MonsterStrike strike = kind.Strike;
    // The damage is rolled from the range of the kind first and then scaled. Callers that give no
    // percentage get the full 100.
    strike.Damage = ScaleByHealth(MonsterStatRoll::RollOne(kind.Damage, rnd), healthPercent);
    return {.Action = AiAction::Shoot, .Why = FromAfar, .Strike = strike};
}

/// The ranged attack of a creature with rules of its own. None when it fights at close range. Some dice are rolled
/// before the distance counts, and may then decide nothing: fights by fixed dice rely on their number and order.
std::optional<MonsterDecision> StrikeFromAfar(const MonsterView& view, SpeciesRoutine routine,
                                              const Combatant& opponent)
{
    const Dice& rnd = view.Rnd;
    const int distance = CombatGrid::ChebyshevDistance(view.Self.Cell, opponent.Cell);
    const bool sees = view.SeesClearly(opponent);
    switch (routine) {
    case SpeciesRoutine::MeleeAdjacentElseCastOrShoot:
        // The die is rolled even when the opponent is adjacent and CloseOrRanged ignores it.
        return MonsterTurnRoutines::CloseOrRanged(distance, rnd(10));
    case SpeciesRoutine::WalkRandomTileThenAttackOrBrace:
        return MonsterTurnRoutines::AfterWandering(distance, rnd(100), view.Self.Health / 2, sees);
    case SpeciesRoutine::RangedAttackTurn: {
        // Both dice are rolled before sight is considered, the abort roll first. The damage die
        // follows in Strike, and only if there is a shot.
        const int abortRoll = rnd(100);
        const int heavyRoll = rnd(4);
        const auto shot = MonsterTurnRoutines::ChooseRangedTurn(sees, abortRoll, heavyRoll, view.Self.Creature);
        return shot ? std::optional(Strike(*shot, rnd)) : std::nullopt;
    }
    case SpeciesRoutine::RangedKnockbackElseCloseIn:
        if (!sees || distance < 2)
            return {};
        return Strike({{15, 34},
                       {.FlightEffect = 59,
                        .Tint = 1,
                        .LaunchCue = 81,
                        .LandingCue = 29,
                        .Visual = {SpellVisualKind::KnockbackSweep, 0, 4}}},
                      rnd);
    case SpeciesRoutine::ShootAtRangeElseDelegate: {
        const int roll = rnd(100);
        // Rolls from 0 to 4 give up the throw, so 95 in 100 go through when the opponent is seen
        // and at least 3 cells away.
        return sees && distance > 2 && roll > 4 ? std::optional(ThrowStone()) : std::nullopt;
    }
    case SpeciesRoutine::RandomRangedVariantBeyondTwoTiles:
        if (!sees || distance < 3)
            return {};
        // The variant is rolled before its damage. This is the one strike that weakens with the
        // monster's health.
        return Strike(MonsterTurnRoutines::VariantFor(rnd(3)), rnd, view.Profile.HealthPercent);
    case SpeciesRoutine::RangedPoisonAttack:
        if (!sees || distance < 2)
            return {};
        return Strike(
            {{45, 74},
             {.FlightEffect = 4, .Tint = 4, .LandingCue = 21, .Visual = {SpellVisualKind::SparkBurst, 232, 35}}},
            rnd);
    }
    return {};
}

} // namespace

std::optional<MonsterDecision> MonsterTurnRoutines::CloseOrRanged(int distance, int roll)
{
    if (distance < 2)
        return {};
    // The farther the opponent, the likelier a stone: at distance 4, rolls from 0 to 3 throw one
    // and 4 to 9 cast Emberlash. From 10 cells on it is always a stone.
    return roll < distance ? ThrowStone() : Cast(SpellIds::Emberlash);
}

std::optional<MonsterDecision> MonsterTurnRoutines::AfterWandering(int distance, int roll, int halfHealth, bool sees)
{
    if (distance < 2)
        return {};
    // Rolls below 50 cast Cloudbrand, 50 to 79 Emberlash, both with half the health as power. A
    // monster with 2 or 3 health has a half of 1 and doesn't cast.
    if (roll < 80 && halfHealth != 1 && sees)
        return Cast(roll < 50 ? SpellIds::Cloudbrand : SpellIds::Emberlash, halfHealth);
    // Reached by rolls from 80 up, and by lower ones when the cast was ruled out. A roll of 30
    // without sight therefore rests without bracing, while 60 braces.
    return MonsterDecision{.Action = AiAction::Rest, .Why = "bides its time", .Braces = roll > 50};
}

std::optional<MonsterStrikeKind> MonsterTurnRoutines::ChooseRangedTurn(bool sees, int abortRoll, int heavyRoll,
                                                                       int creature)
{
    if (!sees || abortRoll < 50)
        return {};
    // Three rolls in four are heavy, and a ConjuredShooter's always are.
    const bool isHeavy = heavyRoll < 3 || creature == CreatureIds::ConjuredShooter;
    // Creatures missing from the table of heavy shots fall back to the light one, so a monster
    // that gets this far always shoots.
    return isHeavy ? HeavyShotFor(creature).value_or(LightShot()) : LightShot();
}

std::optional<MonsterStrikeKind> MonsterTurnRoutines::HeavyShotFor(int creature)
{
    // Each row holds what differs between the creatures; damage, cues and burst are shared below.
    // A creature without a row gets no heavy shot.
    constexpr struct {
        int creature, effect, tint, attackSlot;
    } shots[] = {
        {CreatureIds::BulldrakeWyvern, 2, 1, CombatAnimSlot::Crossbow},
        {CreatureIds::GrandsireWyvern, 3, 3, CombatAnimSlot::Crossbow},
        {CreatureIds::HatchlingWyvern, 50, 3, CombatAnimSlot::Crossbow},
        {CreatureIds::ConjuredShooter, 50, 3, CombatAnimSlot::Windup},
    };
    for (const auto& shot : shots) {
        if (shot.creature == creature)
            return MonsterStrikeKind{{20, 29},
                                     {.FlightEffect = shot.effect,
                                      .Tint = shot.tint,
                                      .AttackSlot = shot.attackSlot,
                                      .LaunchCue = 18,
                                      .LandingCue = 21,
                                      .Visual = {.Kind = SpellVisualKind::SparkBurst,
                                                 .Colour = 160,
                                                 .Spread = 45,
                                                 .Tint = shot.tint,
                                                 .TintFrames = SpellVisual::TintThroughBurst}}};
    }
    return {};
}

MonsterStrikeKind MonsterTurnRoutines::LightShot()
{
    return {{4, 8}, {.FlightEffect = 5, .Tint = 1, .AttackSlot = CombatAnimSlot::Thrust, .Visual = {}}};
}

MonsterStrikeKind MonsterTurnRoutines::VariantFor(int roll)
{
    const std::array<MonsterStrikeKind, 3> variants{{
        {{15, 34}, {.FlightEffect = 2, .Tint = 1, .Visual = {}}},
        {{5, 34}, {.FlightEffect = 3, .Tint = 2, .Visual = {}}},
        {{5, 14}, {.FlightEffect = 4, .Tint = 3, .Visual = {}}},
    }};
    // The roll must be from 0 to 2; at() throws for anything else.
    return variants.at(roll);
}

MonsterDecision MonsterChoices::OfSpecies(const MonsterView& view, SpeciesRoutine routine)
{
    Combatant* nearest = view.Fight.NearestOpponent(view.Self);
    // Without an opponent no dice are rolled, and `nearest` stays null for the code below. A
    // ranged attack aims at the nearest opponent without changing the monster's own target.
    if (auto decision = nearest ? StrikeFromAfar(view, routine, *nearest) : std::nullopt) {
        decision->Target = nearest;
        return *decision;
    }
    if (!HandsOffToMeleeRow(routine)) {
        view.Self.Target = nearest;
        // The monster's own target is replaced here, even by null when nobody is left.
        return {.Target = nearest,
                .Why = WhyOf(TargetRole::Anyone),
                .StandsStill = routine == SpeciesRoutine::MeleeAdjacentElseCastOrShoot};
    }
    // This routine has no strike against an adjacent opponent or an unseen one, so it gives ground
    // while the range isn't clear and otherwise fights by its melee pattern.
    if (routine == SpeciesRoutine::RangedKnockbackElseCloseIn && !view.RangeIsClear())
        return {.Action = AiAction::Retreat, .Target = view.Self.Target, .Why = "too near to strike"};
    return ToFight(view);
}

} // namespace Quillmere
