#pragma once

#include "game/combat/rules/monsters/MonsterProfile.hpp"
#include "game/combat/rules/shots/Quarrels.hpp"

#include <span>
#include <string_view>

namespace Quillmere {

class CombatEncounter;
struct SpellList;
class TrapPuzzle;

enum class AiAction { Flee, Cast, Shoot, MeleeOrMove, Defend, Retreat, Rest };
BOOST_DESCRIBE_ENUM(AiAction, Flee, Cast, Shoot, MeleeOrMove, Defend, Retreat, Rest)

namespace MonsterMorale {
/// Whether a roll decides at all. Underground there is nowhere to run.
constexpr bool ConsumesARoll(int fleeThreshold, bool isUnderground)
{
    return !isUnderground && fleeThreshold != 255;
}
/// The place among the thresholds, which go from worn out to fresh.
int IndexFor(int staminaPercent, int fleeThreshold);
/// Whether a roll of 100 makes a monster run.
bool Breaks(int staminaPercent, int fleeThreshold, int roll, std::span<const int> thresholds);
} // namespace MonsterMorale

/// What some creatures strike with from afar, without a crossbow or a stone.
struct MonsterStrike {
    int Damage = 0;
    int FlightEffect = 0; // in COMBAT.TBL
    int Tint = 0;         // of the fighter who is hit
    // Sights and sounds. 0: none
    int AttackSlot = 0; // the gesture, of CombatAnimSlot
    int LaunchCue = 0;
    int LandingCue = 0;
    SpellVisual Visual; // on the fighter who is hit

    bool operator==(const MonsterStrike&) const = default;
};
BOOST_DESCRIBE_STRUCT(MonsterStrike, (), (Damage, FlightEffect, Tint, AttackSlot, LaunchCue, LandingCue, Visual))

/// What a fighter does with his turn.
struct MonsterDecision {
    AiAction Action = AiAction::MeleeOrMove;
    Combatant* Target = nullptr; // null: there is none
    bool ForgetsTarget = false;  // when the turn is over
    std::string_view Why;        // for the log: "is worn out"

    // For MeleeOrMove
    std::optional<int> MaxSteps; // the monster walks no further, and doesn't strike
    bool StandsStill = false;    // the monster strikes from its place, also at an angle
    // For Shoot
    std::optional<MonsterStrike> Strike; // in place of a quarrel
    int QuarrelKind = Quarrels::AnyKind;
    // For Cast
    int SpellId = -1;
    std::optional<int> CastPower; // none: all that the caster can afford
    bool RollsToHit = false;      // like a blow, before the spell may miss by itself
    // For Rest
    bool Braces = false; // the monster defends, too
};

/// Decides for monsters, and for members while the party fights by itself. FightMonsters carries it out; the
/// resolver only gives the one whose turn it is another target, and lets it lose heart.
///
///     MonsterTurnResolver resolver(fight, board, {.ProfileOf = ..., .CanCast = ...});
///     MonsterDecision decision = resolver.Resolve(monster, dice);
///
/// The same fight and the same rolls give the same decision.
class MonsterTurnResolver {
public:
    /// What the resolver can't see for itself. All is asked often, and asking must change nothing.
    struct Knowledge {
        std::function<MonsterProfile(const Combatant&)> ProfileOf;
        std::function<bool(const Combatant& caster, int spellId)> CanCast; // absent: no fighter can
        const SpellList* Spells = nullptr;
        std::vector<int> FleeThresholds; // of CombatAffinityTables
    };
    MonsterTurnResolver(const CombatEncounter& fight, const TrapPuzzle& board, Knowledge knowledge)
        : _fight(fight), _board(board), _knowledge(std::move(knowledge))
    {
    }

    MonsterDecision Resolve(Combatant& monster, const Dice& rnd) const;

private:
    const CombatEncounter& _fight;
    const TrapPuzzle& _board;
    Knowledge _knowledge;
};

} // namespace Quillmere
