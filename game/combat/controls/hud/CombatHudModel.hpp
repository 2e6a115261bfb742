#pragma once

#include "game/combat/rules/CombatForecast.hpp"
#include "game/records/fights/EnemyNumbers.hpp"
#include "game/records/fights/RingVariant.hpp"

#include <map>

namespace Quillmere {

struct KitItemModel {
    std::string Name;
    int ConditionPercent = -1; // -1: the item doesn't wear out
    std::string Stats;         // worded, its parts joined by " · "

    bool operator==(const KitItemModel&) const = default;
};
BOOST_DESCRIBE_STRUCT(KitItemModel, (), (Name, ConditionPercent, Stats))

/// The acting fighter, or a member at whom the player points. Of a foe only the name and the letter are told.
struct HeroCardModel {
    std::string Name;
    int HeadId = -1; // in HEADS.BMX; -1 for all but members
    std::vector<std::string> Conditions;
    int Health = 0;
    int HealthMax = 0;
    int Stamina = 0;
    int StaminaMax = 0;
    int Speed = 0;
    int SpeedBase = 0; // without spells and the like
    int Strength = 0;
    int StrengthBase = 0;
    std::optional<KitItemModel> Weapon;
    std::optional<KitItemModel> Armour;
    bool IsFoe = false;
    char Letter = ' '; // of a foe

    bool operator==(const HeroCardModel&) const = default;
};
BOOST_DESCRIBE_STRUCT(HeroCardModel, (),
                      (Name, HeadId, Conditions, Health, HealthMax, Stamina, StaminaMax, Speed, SpeedBase, Strength,
                       StrengthBase, Weapon, Armour, IsFoe, Letter))

/// A fighter on the party's side.
struct PartyCoinModel {
    int Slot = 0; // from 1 for members; 0 for helpers
    std::string Name;
    int HeadId = -1;
    RingVariant State{};
    int Health = 0;
    int HealthMax = 0;
    int Stamina = 0;
    int StaminaMax = 0;

    bool operator==(const PartyCoinModel&) const = default;
};
BOOST_DESCRIBE_STRUCT(PartyCoinModel, (), (Slot, Name, HeadId, State, Health, HealthMax, Stamina, StaminaMax))

struct FoeStatRow {
    std::string Label;
    std::string ShortLabel; // "HP"
    std::string Value;      // "?" until the party has found it out
    bool Known = false;

    bool operator==(const FoeStatRow&) const = default;
};
BOOST_DESCRIBE_STRUCT(FoeStatRow, (), (Label, ShortLabel, Value, Known))

struct FoeRowModel {
    EnemyIndex Slot{};
    char Letter = ' ';
    std::string Name;
    bool Thrust = false; // the acting member can thrust at the foe
    bool Swing = false;
    int Seen = 0;     // the damage that the party has seen
    bool Far = false; // out of reach
    bool Inspected = false;
    bool Down = false;
    bool Acting = false;
    std::vector<FoeStatRow> Rows;  // always the same eight
    std::optional<int> AimPercent; // the chance to hit, while a shot or a spell waits for its target

    bool operator==(const FoeRowModel&) const = default;
};
BOOST_DESCRIBE_STRUCT(FoeRowModel, (),
                      (Slot, Letter, Name, Thrust, Swing, Seen, Far, Inspected, Down, Acting, Rows, AimPercent))

/// All that the enhanced displays show of a fight, as it is at one moment.
struct CombatHudModel {
    int ActorSlot = 0;                                  // of the acting member, from 1; 0: none acts
    std::optional<HeroCardModel> Hero;                  // the acting fighter, foes included
    std::vector<PartyCoinModel> Party;                  // members, then helpers
    std::optional<CombatForecast> Forecast;             // of the action that is chosen or pointed at
    std::vector<std::string> LogLines;                  // the newest lines, from old to new
    std::vector<FoeRowModel> Foes;                      // the dead included
    std::optional<EnemyIndex> CardFoe;                  // the foe of whom all that is known shows
    std::map<CombatCommand, ActionAvailability> Stones; // a command that isn't there can be given
    bool TheirTurn = false;
    std::string Sentence;                      // "Owen's turn"
    std::optional<CombatForecast> Alternative; // a swing beside a thrust, or the other way round
    int Round = 0;                             // from 1
    std::optional<HeroCardModel> CardHero;     // a member who is pointed at
    bool AutoRunning = false;                  // the party fights by itself

    bool operator==(const CombatHudModel&) const = default;
};
BOOST_DESCRIBE_STRUCT(CombatHudModel, (),
                      (ActorSlot, Hero, Party, Forecast, LogLines, Foes, CardFoe, Stones, TheirTurn, Sentence,
                       Alternative, Round, CardHero, AutoRunning))

} // namespace Quillmere
