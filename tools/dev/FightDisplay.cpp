/*
 * Makes up models of the fight display, so that it can be looked at without a fight. Turn builds
 * the basic state, and each entry of Moments is a name with a function that changes this state
 * into another. MomentOfFight builds a new model at each call and applies the one change asked
 * for, so moments never mix. Since the changes reach into the hero, the foes and the party by
 * position, they depend on what Turn puts there.
 */
#include "tools/dev/FightDisplay.hpp"

#include "engine/base/Errors.hpp"
#include "game/text/UiStrings.hpp"
#include "game/text/UiTemplates.hpp"

namespace Quillmere::Tools {

using Texts = UiTemplates;

namespace {

// Takes the values in the order of the rows below; a negative one means that the party doesn't
// know it. A value of 0 is known and shown as a number.
std::vector<FoeStatRow> Abilities(std::array<int, 8> known)
{
    // The first part goes into the key of the long label, the second is the short one. There must
    // be eight rows, in the order the callers use.
    constexpr std::pair<const char*, std::string_view> rows[] = {
        {"health", Texts::HudShortHealth}, {"stamina", Texts::HudShortStamina}, {"missile", Texts::HudShortMissile},
        {"cast", Texts::HudShortCast},     {"speed", Texts::HudShortSpeed},     {"strength", Texts::HudShortStrength},
        {"melee", Texts::HudShortMelee},   {"defense", Texts::HudShortDefense}};
    std::vector<FoeStatRow> all;
    for (std::size_t i = 0; i < known.size(); i++) {
        std::string label = UiStrings::Get(fmt::format("base:uistring:combat.assess_{}_label", rows[i].first));
        // Cuts colons and spaces off the end: "Health: " becomes "Health". If nothing else is in
        // the label, npos + 1 is 0 and the whole text goes.
        label.erase(label.find_last_not_of(": ") + 1);
        all.push_back({std::move(label), Texts::Format(rows[i].second),
                       known[i] < 0 ? Texts::Format(Texts::HudUnknown) : std::to_string(known[i]), known[i] >= 0});
    }
    return all;
}

// Shows each bonus with a plus and its sum with strength: 4, 9 and 22 give "+4" with 26 and "+9"
// with 31.
std::string WeaponLine(int thrust, int swing, int strength)
{
    return Texts::Format(Texts::HudWeaponLine, {{"thrust", fmt::format("+{}", thrust)},
                                                {"thrustTotal", thrust + strength},
                                                {"swing", fmt::format("+{}", swing)},
                                                {"swingTotal", swing + strength}});
}

// Speed lies above its base and strength below, so both a raised and a lowered value can be seen.
// The 22 given to WeaponLine has to match Strength, or the totals would contradict the card.
HeroCardModel Tansy()
{
    return {.Name = "Tansy",
            .HeadId = 0,
            .Conditions = {"poisoned", "drunk"},
            .Health = 48,
            .HealthMax = 58,
            .Stamina = 40,
            .StaminaMax = 40,
            .Speed = 5,
            .SpeedBase = 4,
            .Strength = 22,
            .StrengthBase = 24,
            .Weapon = KitItemModel{"Ferry sword", 92, WeaponLine(4, 9, 22)},
            .Armour = KitItemModel{"Leather coat", 71, Texts::Format(Texts::HudArmourLine, {{"n", 14}})}};
}

/// The party's turn, with nothing chosen.
CombatHudModel Turn()
{
    // The first of the party is the hero shown above, so slot, name, health and stamina must agree
    // with Tansy and ActorSlot.
    CombatHudModel model{
        .ActorSlot = 1,
        .Hero = Tansy(),
        .Party = {{1, "Tansy", 0, RingVariant::Active, 48, 58, 40, 40},
                  {2, "Borage", 1, RingVariant::Acted, 51, 62, 20, 50},
                  {3, "Sorrel", 2, RingVariant::Ready, 21, 44, 24, 40},
                  {0, "lamp moth", -1, RingVariant::Summon, 20, 20, 15, 15}},
        .LogLines = {"Tansy thrusts at Dusk moth A: 14 damage", "Borage shoots Brine newt C: 11 damage",
                     "Brine newt C falls", "Borage rests", "Dusk moth A thrusts at Sorrel: a miss", "Sorrel defends"},
        .Round = 3,
        .Waiting = true,
    };
    // Seven foes, a number that the loop below and the one in "aim" repeat. Names occur twice on
    // purpose of the letters: only A and B tell the two moths apart.
    const struct {
        const char* name;
        int seen;
        bool isNear;
    } foes[] = {{"Dusk moth", 14, true},  {"Dusk moth", 0, true},       {"Brine newt", 25, false},
                {"Brine newt", 6, false}, {"Gravel slinker", 0, false}, {"Gravel slinker", 0, false},
                {"Mine robber", 0, false}};
    for (int i = 0; i < 7; i++) {
        const auto& [name, seen, isNear] = foes[i];
        // This is foe C, 'A' + 2, whose fall the log lines tell of. A fallen foe is neither near
        // nor far.
        const bool isDown = i == 2;
        model.Foes.push_back({.Slot = EnemyIndex(i),
                              .Letter = static_cast<char>('A' + i),
                              .Name = name,
                              .Thrust = isNear,
                              .Swing = i == 0,
                              .Seen = seen,
                              .Far = !isNear && !isDown,
                              .Down = isDown,
                              .Rows = Abilities(i == 0 ? std::array{31, 18, -1, -1, 6, 14, 55, -1}
                                                       : std::array{-1, -1, -1, -1, -1, -1, -1, -1})});
    }
    model.Sentence = Texts::Format(Texts::HudTurnOf, {{"name", "Tansy"}});
    const std::string foe = Texts::Format(Texts::EnhancedAvailFoeAdjacent, {{"name", "Tansy"}});
    // Shooting and resting are refused with the reason that a foe is adjacent, which fits the two
    // moths marked as near.
    model.Stones = {{CombatCommand::Shoot, {false, false, std::string(Texts::EnhancedAvailFoeAdjacent), foe}},
                    {CombatCommand::Rest, {false, false, std::string(Texts::EnhancedAvailFoeAdjacent), foe}},
                    {CombatCommand::AutoResolve, {true, true, "", Texts::Format(Texts::EnhancedAvailAutoRefused)}}};
    return model;
}

// Three cells make two steps: from the first down to the second, then across to the third.
const std::vector<BoardCell> TwoSteps{{3, 2}, {3, 3}, {4, 3}};

CombatForecast Thrust()
{
    return {.Action = ForecastAction::Thrust,
            .TargetSlot = 0,
            .Path = TwoSteps,
            .HitPips = 3,
            .DamageLow = 15,
            .DamageHigh = 20};
}

// Same foe and path as Thrust, so that the two can stand side by side as a choice: fewer pips, but
// more damage and a cost in stamina.
CombatForecast Swing()
{
    return {.Action = ForecastAction::Swing,
            .TargetSlot = 0,
            .Path = TwoSteps,
            .HitPips = 2,
            .DamageLow = 21,
            .DamageHigh = 30,
            .StaminaCost = 4};
}

// The lambdas capture nothing, which lets them serve as plain function pointers. A name must occur
// once, since the search stops at the first match.
const struct {
    std::string_view name;
    void (*change)(CombatHudModel&);
} Moments[] = {
    {"turn", [](CombatHudModel&) {}},
    {"swing",
     [](CombatHudModel& model) {
         model.Forecast = Thrust();
         model.Alternative = Swing();
         model.CardFoe = EnemyIndex(0);
     }},
    {"refused",
     [](CombatHudModel& model) {
         model.Forecast = Thrust();
         model.Alternative = Swing();
         model.CardFoe = EnemyIndex(0);
         // Alternative has to be filled before this, as the arrow reaches into its value.
         model.Alternative->Allowed = false;
         model.Alternative->Reason = Texts::Format(Texts::EnhancedForecastSwingNeedsFoeBeside);
     }},
    {"walk",
     [](CombatHudModel& model) {
         // Replaces the whole forecast, so it has no target, pips or damage.
         model.Forecast = {.Action = ForecastAction::Move, .Path = TwoSteps, .EndsTurn = false};
     }},
    {"aim",
     [](CombatHudModel& model) {
         model.Waiting = false;
         model.Sentence = Texts::Format(Texts::HudChooseTarget, {{"action", Texts::Format(Texts::HudStoneShoot)}});
         // The chances fall by 9 from foe to foe: 78 for A, 69 for B, down to 24 for G. C is left
         // out because it is down.
         for (int i = 0; i < 7; i++)
             if (i != 2)
                 model.Foes[i].AimPercent = 78 - i * 9;
     }},
    {"foe",
     [](CombatHudModel& model) {
         model.CardFoe = EnemyIndex(0);
         model.Forecast = {.Action = ForecastAction::Inspect, .TargetSlot = 0};
     }},
    {"member", [](CombatHudModel& model) { model.CardHero = Tansy(); }},
    {"theirs",
     [](CombatHudModel& model) {
         model.TheirTurn = true;
         model.Waiting = false;
         model.ActorSlot = 0;
         model.Stones.clear();
         // The letter B belongs to the second foe, so the name, the card and the acting mark on
         // Foes[1] have to go together.
         const std::string name = Texts::Format(Texts::EnhancedLogFoe, {{"creature", "Dusk moth"}, {"letter", 'B'}});
         model.Hero = HeroCardModel{.Name = name, .IsFoe = true, .Letter = 'B'};
         model.Sentence = Texts::Format(Texts::HudTurnOf, {{"name", name}});
         // Turn made this member the active one; without the change, two fighters would seem to
         // act at once.
         model.Party[0].State = RingVariant::Acted;
         model.Foes[1].Acting = true;
     }},
    {"helper", // takes no orders
     [](CombatHudModel& model) {
         model.Waiting = false;
         model.ActorSlot = 0;
         // A new card rather than a changed one, so nothing of Tansy's weapon, armour or
         // conditions remains.
         model.Hero =
             HeroCardModel{.Name = "Ember sprite", .Health = 20, .HealthMax = 20, .Stamina = 15, .StaminaMax = 15};
         model.Sentence = Texts::Format(Texts::HudTurnOf, {{"name", "Ember sprite"}});
         model.Party[0].State = RingVariant::Acted;
     }},
    {"auto",
     [](CombatHudModel& model) {
         model.AutoRunning = true;
         model.Waiting = false;
     }},
    {"weary",
     [](CombatHudModel& model) {
         // Works because Turn always gives the hero a weapon and armour; without them the arrows
         // below would have nothing to reach.
         model.Hero->Conditions = {"sick", "plagued", "poisoned", "drunk"};
         model.Hero->Weapon->Name = "Two-handed ferry sword, blunt";
         model.Hero->Armour->Name = "Coat of boiled leather scales";
     }},
    {"long", // tests the longest names that mods may bring
     [](CombatHudModel& model) {
         // The foe's name contains markup, which makes it visible whether a display shows names as
         // they are or interprets them.
         const std::string member = "Ermentrude Wolfeschlegelsteinhausen",
                           foe = "Ambassador <b>of</b> all gravel slinkers";
         model.Forecast = Thrust();
         model.Alternative = Swing();
         // The card and the party's row show the same person, so both get the name.
         model.Hero->Name = model.Party[0].Name = member;
         model.Hero->Conditions = {"sick", "plagued", "poisoned", "drunk", "healing", "starving", "near death"};
         model.Hero->Weapon->Name = "Blunderbuss of the seventeenth lamplighter";
         model.Sentence = Texts::Format(Texts::HudTurnOf, {{"name", member}});
         for (FoeRowModel& one : model.Foes)
             one.Name = foe;
         // Only the last line of the log changes; the others keep the short names beside it.
         model.LogLines.back() = fmt::format("{} A thrusts at {}: 14 damage", foe, member);
     }},
    {"long foes",
     [](CombatHudModel& model) {
         const std::string foe = "Ambassador <b>of</b> all gravel slinkers";
         for (FoeRowModel& one : model.Foes)
             one.Name = foe;
         model.TheirTurn = true;
         model.Waiting = false;
         model.Hero = HeroCardModel{.Name = foe + " B", .IsFoe = true, .Letter = 'B'};
         model.Sentence = Texts::Format(Texts::HudTurnOf, {{"name", foe + " B"}});
         model.Party[0].Name = "Ermentrude Wolfeschlegelsteinhausen";
     }},
};

} // namespace

// Throws NotFound for an unknown name, with the known ones in the message.
CombatHudModel MomentOfFight(std::string_view name)
{
    CombatHudModel model = Turn();
    for (const auto& moment : Moments) {
        if (moment.name == name) {
            moment.change(model);
            return model;
        }
    }
    // Each name brings its own leading space, so the list follows directly on "but" in the
    // message.
    std::string names;
    for (const auto& moment : Moments)
        names += fmt::format(" {}", moment.name);
    throw Errors::NotFound(fmt::format("There is no moment \"{}\", but{}.", name, names));
}

} // namespace Quillmere::Tools
