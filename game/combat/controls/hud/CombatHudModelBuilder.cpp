/*
 * Turns the state of a running fight into one value that displays can compare and draw. Build
 * takes over what the player is choosing or pointing at, then walks the party and the enemies
 * while a Builder makes a coin or a row for each, and last adds what depends on the acting
 * fighter. The fight is only read. An ability that the party hasn't found out gets a placeholder
 * text here, so its number doesn't reach the model.
 */
#include "game/combat/controls/hud/CombatHudModelBuilder.hpp"

#include "game/combat/controls/hud/CombatHudText.hpp"
#include "game/combat/fight/CombatRuntime.hpp"
#include "game/combat/view/BoardMarks.hpp"
#include "game/core/session/EncounterRoster.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/rules/party/ActorLabels.hpp"
#include "game/text/UiTemplates.hpp"

namespace Quillmere {

namespace {

// Label is the middle part of a string key that CombatHudText::AbilityLabel completes, while
// ShortLabel is a whole template key.
struct AbilityRow {
    ActorAttribute Attribute;
    std::string_view Label, ShortLabel;
    bool IsPercent = false;
};
// RowsOf keeps this order, so it is also the order of the rows in each foe's model.
constexpr AbilityRow AbilityRows[] = {
    {ActorAttribute::Health, "health", UiTemplates::HudShortHealth},
    {ActorAttribute::Stamina, "stamina", UiTemplates::HudShortStamina},
    {ActorAttribute::AccuracyCrossbow, "missile", UiTemplates::HudShortMissile, true},
    {ActorAttribute::AccuracyCasting, "cast", UiTemplates::HudShortCast, true},
    {ActorAttribute::Speed, "speed", UiTemplates::HudShortSpeed},
    {ActorAttribute::Strength, "strength", UiTemplates::HudShortStrength},
    {ActorAttribute::AccuracyMelee, "melee", UiTemplates::HudShortMelee, true},
    {ActorAttribute::Defense, "defense", UiTemplates::HudShortDefense, true},
};

// Makes a row for each ability, known or not, so that all foes have equally many rows. The value
// is read in both cases, but goes into the text only when it is known.
std::vector<FoeStatRow> RowsOf(const CombatRuntime& fight, EnemyIndex enemy)
{
    std::vector<FoeStatRow> rows;
    for (const AbilityRow& row : AbilityRows) {
        const bool isKnown = fight.State.Knowledge.Knows(enemy, row.Attribute);
        const int value = fight.Panels.AbilityOf(*fight.State.Encounter.EnemyAt(enemy), row.Attribute);
        rows.push_back({.Label = CombatHudText::AbilityLabel(row.Label),
                        .ShortLabel = UiTemplates::Format(row.ShortLabel),
                        .Value = !isKnown        ? UiTemplates::Format(UiTemplates::HudUnknown)
                                 : row.IsPercent ? UiTemplates::Percent(value)
                                                 : std::to_string(value),
                        .Known = isKnown});
    }
    return rows;
}

// Uses a real minus sign instead of a hyphen. The sign is added by hand, and std::abs keeps
// std::to_string from adding a second one: -3 gives "−3", and 0 gives "+0".
std::string Signed(int number)
{
    return (number < 0 ? "−" : "+") + std::to_string(std::abs(number));
}

// Gives each blow as a total and as its difference from bare strength. With a strength of 20 and a
// thrust total of 23, the texts are "+3" and 23; a total below the strength gives a minus.
std::string WeaponLine(const EquippedGear::Equipped& weapon, int strength)
{
    const auto damage = [&](int base) {
        // A weapon whose condition is 0 is passed as no gear at all, so its base damage and flags
        // don't count.
        const CombatGear gear{.BaseDamage = base, .ConditionPercent = weapon.Condition, .Flags = weapon.Flags};
        return CombatFormulas::MeleeDamage(strength, weapon.Condition > 0 ? std::optional(gear) : std::nullopt, {});
    };
    const int thrust = damage(weapon.Info->ThrustBaseDamage), swing = damage(weapon.Info->SwingBaseDamage);
    return UiTemplates::Format(UiTemplates::HudWeaponLine, {{"thrust", Signed(thrust - strength)},
                                                            {"thrustTotal", thrust},
                                                            {"swing", Signed(swing - strength)},
                                                            {"swingTotal", swing}});
}

// Keeps a reference to the fight, so it must not outlive it; Build makes one for each call.
class Builder {
public:
    explicit Builder(const CombatRuntime& fight) : _fight(fight) {}

    HeroCardModel Hero(const Combatant& who) const;
    HeroCardModel Foe(const Combatant& who) const;
    PartyCoinModel Coin(const Combatant& who) const;
    FoeRowModel FoeRow(EnemyIndex enemy, const BoardMarks& marks) const;

private:
    RingVariant StateOf(const Combatant& who) const;

    const CombatRuntime& _fight;
    // Initialized from _fight, so it must stay declared after it.
    const CombatEncounter& _encounter = _fight.State.Encounter;
};

int HeadOf(const Combatant& who)
{
    return who.IsPartyMember() ? who.Character : -1;
}

HeroCardModel Builder::Hero(const Combatant& who) const
{
    const Fighters& fighters = _fight.Fighters;
    const auto [health, stamina] = fighters.PoolOf(who);
    const auto now = [&](ActorAttribute ability) { return fighters.PeekEffectiveStat(who, ability); };
    // The same ability read without scaling, which gives the healthy value beside the present one.
    const auto base = [&](ActorAttribute ability) {
        return fighters.PeekEffectiveStat(who, ability, StatReadMode::Unscaled);
    };
    HeroCardModel card{.Name = fighters.NameOf(who),
                       .HeadId = HeadOf(who),
                       .Health = who.Health,
                       .HealthMax = health.Max,
                       .Stamina = who.Stamina,
                       .StaminaMax = stamina.Max,
                       .Speed = now(ActorAttribute::Speed),
                       .SpeedBase = base(ActorAttribute::Speed),
                       .Strength = now(ActorAttribute::Strength),
                       .StrengthBase = base(ActorAttribute::Strength)};
    const auto ranks = fighters.ConditionRanksOf(who);
    // The ranks stand in the order of AllActorConditions, so one index serves both. A rank of 0
    // means that he is free of the condition.
    for (std::size_t condition = 0; condition < ranks.size(); condition++) {
        if (ranks[condition] > 0)
            card.Conditions.push_back(ActorLabels::ConditionName(AllActorConditions[condition]));
    }
    // Reads card.Strength, so the card must be filled by now. The damage thus follows his present
    // strength and not the healthy one.
    if (const auto weapon = fighters.WornBy(who, ObjectType::Sword))
        card.Weapon = {weapon->Info->Name, weapon->Condition, WeaponLine(*weapon, card.Strength)};
    if (const auto armour = fighters.WornBy(who, ObjectType::Armor))
        card.Armour = {
            armour->Info->Name, armour->Condition,
            UiTemplates::Format(UiTemplates::HudArmourLine, {{"n", armour->Info->SwingAccuracy_ArmorMod_BowAccuracy}})};
    return card;
}

// Leaves the pools, abilities and gear at their defaults. A fighter without an index among the
// enemies gets a blank for his letter.
HeroCardModel Builder::Foe(const Combatant& who) const
{
    const auto enemy = _encounter.IndexOf(who);
    return {
        .Name = _fight.Fighters.FullNameOf(who), .IsFoe = true, .Letter = enemy ? BoardMarks::LetterFor(*enemy) : ' '};
}

// The first match wins, so the order matters: a dead fighter is Down even while he is the current
// one, and a helper whose turn it is counts as Active and not as Summon.
RingVariant Builder::StateOf(const Combatant& who) const
{
    if (who.IsDead())
        return RingVariant::Down;
    if (&who == _encounter.Current)
        return RingVariant::Active;
    if (!who.IsPartyMember())
        return RingVariant::Summon;
    return who.Has(CombatantFlags::Ready) ? RingVariant::Ready : RingVariant::Acted;
}

PartyCoinModel Builder::Coin(const Combatant& who) const
{
    const auto [health, stamina] = _fight.Fighters.PoolOf(who);
    return {.Slot = who.PartySlot,
            .Name = _fight.Fighters.NameOf(who),
            .HeadId = HeadOf(who),
            .State = StateOf(who),
            .Health = who.Health,
            .HealthMax = health.Max ? health.Max : who.Health, // a decoy has no maximum
            .Stamina = who.Stamina,
            .StaminaMax = stamina.Max};
}

// `enemy` must be an index into the encounter's enemies. Far and AimPercent are left for Build,
// which knows the orders and the aim.
FoeRowModel Builder::FoeRow(EnemyIndex enemy, const BoardMarks& marks) const
{
    const Combatant& who = *_encounter.EnemyAt(enemy);
    return {.Slot = enemy,
            .Letter = BoardMarks::LetterFor(enemy),
            .Name = _fight.State.Session->Roster.CreatureNameOf(who.Creature),
            .Thrust = marks.ThrustTargets.contains(enemy),
            .Swing = marks.SwingTargets.contains(enemy),
            .Seen = who.DamageSeen,
            .Inspected = _fight.State.Knowledge.Inspected(enemy),
            .Down = who.IsDead(),
            .RanOff = who.HasRunOff(),
            .Acting = &who == _encounter.Current,
            .Rows = RowsOf(_fight, enemy)};
}

} // namespace

CombatHudModel CombatHudModelBuilder::Build(const CombatRuntime& fight, const BoardMarks& marks, const Moment& moment)
{
    const FightState& state = fight.State;
    const CombatEncounter& encounter = state.Encounter;
    // Null when nobody has the turn; TheirTurn is then false.
    const Combatant* const current = encounter.Current;
    const Builder builder(fight);
    CombatHudModel model{.Forecast = moment.Forecast,
                         .LogLines = state.Log.Last(static_cast<std::size_t>(moment.LogLines),
                                                    moment.LogUpTo.value_or(state.Log.Count())),
                         .CardFoe = moment.CardFoe,
                         .TheirTurn = current && !encounter.IsOnPartySide(*current),
                         .Alternative = moment.Alternative,
                         .Round = state.Log.Round};
    for (const CombatantPtr& who : encounter.Party) {
        model.Party.push_back(builder.Coin(*who));
        // Only the first fighter with the wanted place gets the card, so a later one with the same
        // place can't replace it.
        if (moment.CardHero && who->PartySlot == *moment.CardHero && !model.CardHero)
            model.CardHero = builder.Hero(*who);
    }
    for (int i = 0; i < std::ssize(encounter.Enemies); i++) {
        FoeRowModel row = builder.FoeRow(EnemyIndex(i), marks);
        // Goes by thrusts alone: a foe who can be swung at but not thrust at still counts as far.
        // Foes who are down don't, nor does anyone while no member is acting.
        row.Far = fight.Orders.Acting() && !row.Thrust && !row.Down;
        // Calling an empty std::function would throw, so the test is needed whenever nothing is
        // being aimed.
        if (moment.ChanceToHit)
            row.AimPercent = moment.ChanceToHit(*encounter.Enemies[i]);
        model.Foes.push_back(std::move(row));
    }
    // Without a current fighter, Hero, Sentence and Stones stay empty and ActorSlot stays 0.
    if (!current)
        return model;
    model.Hero = model.TheirTurn ? builder.Foe(*current) : builder.Hero(*current);
    model.Sentence = UiTemplates::Format(UiTemplates::HudTurnOf, {{"name", model.Hero->Name}});
    // A helper's turn comes here too. His place is 0, so ActorSlot stays 0, and ButtonFor takes
    // that as no member's turn.
    if (!model.TheirTurn) {
        model.ActorSlot = current->PartySlot;
        model.Stones = fight.Panels.AvailabilityFor(*current);
    }
    return model;
}

} // namespace Quillmere
