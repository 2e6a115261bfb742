#pragma once

#include "game/combat/rules/CombatForecast.hpp"
#include "game/records/fights/EnemyNumbers.hpp"
#include "game/records/fights/RingVariant.hpp"

#include <map>

namespace Quillmere {

struct KitItemModel {
    std::string Name;
    int ConditionPercent = -1; // -1: the item doesn't wear out
    std::string Stats;         // a text whose parts are joined by " · "

    bool operator==(const KitItemModel&) const = default;
};
BOOST_DESCRIBE_STRUCT(KitItemModel, (), (Name, ConditionPercent, Stats))

/// The acting fighter, or a member at whom the player points. A foe has only a name and a letter.
struct HeroCardModel {
    std::string Name;
    int HeadId = -1; // the face in HEADS.BMX; -1 for all but members
    std::vector<std::string> Conditions;
    int Health = 0;
    int HealthMax = 0;
    int Stamina = 0;
    int StaminaMax = 0;
    int Speed = 0;
    int SpeedBase = 0; // his speed if he were healthy
    int Strength = 0;
    int StrengthBase = 0;
    std::optional<KitItemModel> Weapon;
    std::optional<KitItemModel> Armour;
    bool IsFoe = false;
    char Letter = ' '; // a foe's letter on the board

    bool operator==(const HeroCardModel&) const = default;
};
BOOST_DESCRIBE_STRUCT(HeroCardModel, (),
                      (Name, HeadId, Conditions, Health, HealthMax, Stamina, StaminaMax, Speed, SpeedBase, Strength,
                       StrengthBase, Weapon, Armour, IsFoe, Letter))

/// A fighter on the party's side.
struct PartyCoinModel {
    int Slot = 0; // a member's place in the party, from 1; 0 for helpers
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
    int Seen = 0;     // the damage that the party has seen the foe take
    bool Far = false; // the acting member can't reach the foe
    bool Inspected = false;
    bool Down = false;
    bool RanOff = false; // then he is down, too
    bool Acting = false;
    std::vector<FoeStatRow> Rows;
    std::optional<int> AimPercent; // the chance to hit, while a shot or a spell waits for its target

    bool operator==(const FoeRowModel&) const = default;
};
BOOST_DESCRIBE_STRUCT(FoeRowModel, (),
                      (Slot, Letter, Name, Thrust, Swing, Seen, Far, Inspected, Down, RanOff, Acting, Rows, AimPercent))

/// All that the enhanced displays show of a fight, as it is at one moment.
struct CombatHudModel {
    int ActorSlot = 0;                      // the acting member's place in the party, from 1; 0: no member acts
    std::optional<HeroCardModel> Hero;      // the acting fighter, who may be a foe
    std::vector<PartyCoinModel> Party;      // members, then helpers
    std::optional<CombatForecast> Forecast; // what the chosen action would do
    std::vector<std::string> LogLines;      // the end of the log, the newest line last
    std::vector<FoeRowModel> Foes;          // dead ones stay in the list
    std::optional<EnemyIndex> CardFoe;      // the foe whose abilities show
    /// Which command buttons work in a member's turn, and why others don't. Buttons that aren't listed work.
    std::map<CombatCommand, ActionAvailability> Stones;
    bool TheirTurn = false;
    std::string Sentence; // "Owen's turn"
    /// What a swing would do in place of a thrust, or a thrust in place of a swing.
    std::optional<CombatForecast> Alternative;
    int Round = 0;                         // the first round is 1
    std::optional<HeroCardModel> CardHero; // the member at whom the player points
    bool AutoRunning = false;              // the party fights by itself
    bool Waiting = false;                  // a member waits for an order

    bool operator==(const CombatHudModel&) const = default;
};
BOOST_DESCRIBE_STRUCT(CombatHudModel, (),
                      (ActorSlot, Hero, Party, Forecast, LogLines, Foes, CardFoe, Stones, TheirTurn, Sentence,
                       Alternative, Round, CardHero, AutoRunning, Waiting))

} // namespace Quillmere
