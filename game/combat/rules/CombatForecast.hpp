#pragma once

#include "game/combat/rules/CombatCommands.hpp"
#include "game/records/fights/BoardCell.hpp"

#include <limits>

namespace Quillmere {

struct EnhancedCombatLayout;

/// Whether the player can give a command now, and why not. What the player isn't told of can be given.
struct ActionAvailability {
    bool Enabled = true;
    bool Warned = false;   // it can be given, but will help little
    std::string ReasonKey; // of a template
    std::string Reason;    // filled in

    bool operator==(const ActionAvailability&) const = default;
};
BOOST_DESCRIBE_STRUCT(ActionAvailability, (), (Enabled, Warned, ReasonKey, Reason))

enum class ForecastAction { Move, Thrust, Swing, Inspect, Defend, Rest, Retreat, Auto, Pack };
BOOST_DESCRIBE_ENUM(ForecastAction, Move, Thrust, Swing, Inspect, Defend, Rest, Retreat, Auto, Pack)

/// What is foretold of a command. None for one that chooses its target later, or means nothing in a turn.
std::optional<ForecastAction> ActionOf(CombatCommand command);
/// The way back. Throws Argument for an action with a target.
CombatCommand CommandOf(ForecastAction action);

/// What an action would do, for as much as the party knows.
struct CombatForecast {
    static constexpr int NoTarget = -1;
    static constexpr int NoLimit = std::numeric_limits<int>::max();

    ForecastAction Action{};
    int TargetSlot = NoTarget;   // an enemy's place
    std::vector<BoardCell> Path; // from the cell where the actor stands
    int HitPips = 0;
    std::optional<int> HitPercentAbout; // only of those whose defence is known
    int DamageLow = 0;
    int DamageHigh = 0; // may be NoLimit
    std::optional<int> DamageAbout;
    int StaminaCost = 0;
    int HealthCost = 0;
    int RestGain = 0;
    bool EndsTurn = true;
    bool Allowed = true;
    bool Warned = false;
    std::string ReasonKey;
    std::string Reason;

    /// Three for a likely hit, two for an even chance, one for a poor one.
    static int HitPipsFor(int hitChance, const EnhancedCombatLayout& layout);
    /// What the party guesses of a damage, as lowest and highest.
    static std::pair<int, int> DamageBandOf(int damage, const EnhancedCombatLayout& layout);

    bool operator==(const CombatForecast&) const = default;
};
BOOST_DESCRIBE_STRUCT(CombatForecast, (),
                      (Action, TargetSlot, Path, HitPips, HitPercentAbout, DamageLow, DamageHigh, DamageAbout,
                       StaminaCost, HealthCost, RestGain, EndsTurn, Allowed, Warned, ReasonKey, Reason))

} // namespace Quillmere
