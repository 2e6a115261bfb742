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
    std::string ReasonKey; // the template of `Reason`
    std::string Reason;

    bool operator==(const ActionAvailability&) const = default;
};
BOOST_DESCRIBE_STRUCT(ActionAvailability, (), (Enabled, Warned, ReasonKey, Reason))

enum class ForecastAction { Move, Thrust, Swing, Inspect, Defend, Rest, Retreat, Auto, Pack };
BOOST_DESCRIBE_ENUM(ForecastAction, Move, Thrust, Swing, Inspect, Defend, Rest, Retreat, Auto, Pack)

/// The action whose forecast belongs to a command. None for a command that chooses its target later, or means nothing
/// in a turn.
std::optional<ForecastAction> ActionOf(CombatCommand command);
/// The command that carries out an action. Throws Argument for an action with a target.
CombatCommand CommandOf(ForecastAction action);

/// What an action would do, as far as the party can tell.
struct CombatForecast {
    static constexpr int NoTarget = -1;
    static constexpr int NoLimit = std::numeric_limits<int>::max();

    ForecastAction Action{};
    int TargetSlot = NoTarget;   // an EnemyIndex
    std::vector<BoardCell> Path; // from the cell where the actor stands
    int HitPips = 0;
    std::optional<int> HitPercentAbout; // only for an enemy whose defence is known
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
    /// The lowest and the highest damage that the party thinks possible.
    static std::pair<int, int> DamageBandOf(int damage, const EnhancedCombatLayout& layout);

    bool operator==(const CombatForecast&) const = default;
};
BOOST_DESCRIBE_STRUCT(CombatForecast, (),
                      (Action, TargetSlot, Path, HitPips, HitPercentAbout, DamageLow, DamageHigh, DamageAbout,
                       StaminaCost, HealthCost, RestGain, EndsTurn, Allowed, Warned, ReasonKey, Reason))

} // namespace Quillmere
