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
/// Whether a monster may flee at all. Underground there is nowhere to run.
constexpr bool ConsumesARoll(int fleeThreshold, bool isUnderground)
{
    return !isUnderground && fleeThreshold != 255;
}
/// The index into the `thresholds` of Breaks, from 0 to 9.
int IndexFor(int staminaPercent, int fleeThreshold);
/// Whether a monster begins to flee. `roll` is from 0 to 99; `thresholds` are chances in percent.
bool Breaks(int staminaPercent, int fleeThreshold, int roll, std::span<const int> thresholds);
} // namespace MonsterMorale

/// The ranged attack of some creatures, which needs no weapon.
struct MonsterStrike {
    int Damage = 0;
    int FlightEffect = 0; // the missile's picture in COMBAT.TBL
    int Tint = 0;         // colours of the fighter who is hit, see HitReaction
    // Sights and sounds. 0: none
    int AttackSlot = 0; // the attacker's movement, of CombatAnimSlot
    int LaunchCue = 0;
    int LandingCue = 0;
    SpellVisual Visual; // the effect on the fighter who is hit

    bool operator==(const MonsterStrike&) const = default;
};
BOOST_DESCRIBE_STRUCT(MonsterStrike, (), (Damage, FlightEffect, Tint, AttackSlot, LaunchCue, LandingCue, Visual))

/// What a fighter does with his turn.
struct MonsterDecision {
    AiAction Action = AiAction::MeleeOrMove;
    Combatant* Target = nullptr;
    bool ForgetsTarget = false; // the target is given up after the turn
    std::string_view Why;       // the reason for the log, such as "is worn out"

    // Only for MeleeOrMove
    std::optional<int> MaxSteps; // if set, the monster only walks, and no further than this
    bool StandsStill = false;    // the monster doesn't walk, but strikes a target next to it, also diagonally
    // Only for Shoot
    std::optional<MonsterStrike> Strike; // replaces a shot with quarrels
    int QuarrelKind = Quarrels::AnyKind;
    // Only for Cast
    int SpellId = -1;
    std::optional<int> CastPower; // none: all that the caster can afford
    bool RollsToHit = false;      // there is an extra roll to hit first; after a miss nothing is cast
    // Only for Rest
    bool Braces = false; // the monster also defends
};

/// Decides what monsters do, and what members do while the party fights by itself. FightMonsters carries the decisions
/// out. Resolve only changes the monster's target, and may mark the monster as fleeing.
///
///     MonsterTurnResolver resolver(fight, board, {.ProfileOf = ..., .CanCast = ...});
///     MonsterDecision decision = resolver.Resolve(monster, dice);
class MonsterTurnResolver {
public:
    /// What the resolver has to ask. The functions are called often, and must change nothing.
    struct Knowledge {
        std::function<MonsterProfile(const Combatant&)> ProfileOf;
        std::function<bool(const Combatant& caster, int spellId)> CanCast; // empty: no fighter can
        const SpellList* Spells = nullptr;
        std::vector<int> FleeThresholds; // AiFleeThresholds of CombatAffinityTables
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
