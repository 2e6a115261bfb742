#pragma once

#include "game/combat/rules/CombatCommands.hpp"
#include "game/records/fights/BoardCell.hpp"

#include <limits>

namespace Quillmere {

struct EnhancedCombatLayout;

/// Whether the player can give a command now, and why not.
struct ActionAvailability {
    bool Enabled = true;
    bool Warned = false;   // the command can be given, but will help little
    std::string ReasonKey; // the name of the text `Reason`
    std::string Reason;

    bool operator==(const ActionAvailability&) const = default;
};
BOOST_DESCRIBE_STRUCT(ActionAvailability, (), (Enabled, Warned, ReasonKey, Reason))

enum class ForecastAction { Move, Thrust, Swing, Inspect, Defend, Rest, Retreat, Auto, Pack };
BOOST_DESCRIBE_ENUM(ForecastAction, Move, Thrust, Swing, Inspect, Defend, Rest, Retreat, Auto, Pack)

constexpr bool IsBlow(std::optional<ForecastAction> action)
{
    return action == ForecastAction::Thrust || action == ForecastAction::Swing;
}
/// The action that a command stands for. None for commands that need a target, and for those that aren't actions.
std::optional<ForecastAction> ActionOf(CombatCommand command);
/// The command for an action. Throws Argument for an action with a target.
CombatCommand CommandOf(ForecastAction action);

/// What an action would do, as far as the party can tell.
struct CombatForecast {
    static constexpr int NoTarget = -1;
    static constexpr int NoLimit = std::numeric_limits<int>::max();

    ForecastAction Action{};
    int TargetSlot = NoTarget;   // the enemy's place in the fight
    std::vector<BoardCell> Path; // begins with the actor's own cell
    int HitPips = 0;
    std::optional<int> HitPercentAbout; // only when the party knows the enemy's defence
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

    /// The number of dots: three for a likely hit, two for an even chance, one for a poor one.
    static int HitPipsFor(int hitChance, const EnhancedCombatLayout& layout);
    /// The lowest and the highest damage that the party thinks possible.
    static std::pair<int, int> DamageBandOf(int damage, const EnhancedCombatLayout& layout);

    bool operator==(const CombatForecast&) const = default;
};
BOOST_DESCRIBE_STRUCT(CombatForecast, (),
                      (Action, TargetSlot, Path, HitPips, HitPercentAbout, DamageLow, DamageHigh, DamageAbout,
                       StaminaCost, HealthCost, RestGain, EndsTurn, Allowed, Warned, ReasonKey, Reason))

} // namespace Quillmere
