#pragma once

#include "game/combat/rules/CombatCapability.hpp"
#include "game/combat/rules/CombatEncounter.hpp"
#include "game/combat/rules/board/CombatGrid.hpp"
#include "game/combat/rules/monsters/MonsterAttempts.hpp"
#include "game/combat/rules/monsters/MonsterSpecies.hpp"
#include "game/combat/rules/monsters/MonsterTurnResolver.hpp"

namespace Quillmere {

namespace TargetChoice {

/// How far a shooter's whole side must be from his target, in cells.
constexpr int AllyClearanceForAccuracy(int crossbowAccuracy)
{
    return std::max(4 - (crossbowAccuracy + 24) / 25, 0);
}
/// How far a caster's whole side must be from his target, in cells. 0 or less: anywhere.
constexpr int AllyClearanceForSkill(int castingSkill)
{
    return 4 - castingSkill / 25;
}
/// How many fighters may strike the same opponent, so that each gets his share. Both numbers are of the living.
constexpr int MaxAttackersPerCandidate(int attackers, int candidates)
{
    return candidates == 0 ? 1 : std::max((attackers + candidates - 1) / candidates, 1);
}

} // namespace TargetChoice

/// What a monster knows when it decides.
struct MonsterView {
    const CombatEncounter& Fight;
    const TrapPuzzle& Board;
    const MonsterTurnResolver::Knowledge& Knowledge;
    Combatant& Self;
    const Dice& Rnd;
    MonsterProfile Profile = Knowledge.ProfileOf(Self);

    int OpponentDistance() const { return Fight.OpponentDistance(Self, Self.Cell); }
    bool RangeIsClear() const { return CombatCapability::RangeIsClear(OpponentDistance()); }
    bool SeesClearly(const Combatant& other) const;
    bool CanCast(int spellId) const { return Knowledge.CanCast && Knowledge.CanCast(Self, spellId); }

    struct Search {
        TargetRole Role{};
        int Radius = 0;
        int Clearance = 0; // how far the monster's whole side must be from the target, in cells
    };
    /// The nearest opponent that fits; of equally near ones the last. Null when there is none.
    Combatant* FindFromAfar(const Search& search) const;
    /// The nearest opponent whom the monster can reach. Those whom enough others attack already don't count. Null when
    /// nobody is left.
    Combatant* FindToStrike(TargetRole role, int radius) const;
    /// The monster's target while he lives, or else the result of FindToStrike for anyone.
    Combatant* TargetOrAnybody() const;

    bool MatchesRole(const Combatant& opponent, TargetRole role) const;
    /// Whether there is a free cell from which the monster can strike.
    bool CanApproach(const Combatant& opponent) const;
    /// How many of the monster's side are nearer to a fighter than `range`, in cells. The monster and the dead count.
    int AlliesWithin(const Combatant& of, int range) const;
    int AttackersAimedAt(const Combatant& opponent) const;
};

/// Decisions for MonsterTurnResolver. These functions may give the monster a new target.
namespace MonsterChoices {

inline constexpr int Anywhere = 100; // a radius that covers the whole board

/// Attacks the present target if he stands beside the monster, or else the one whom FindToStrike finds. None when it
/// finds nobody.
std::optional<MonsterDecision> ToFollow(const MonsterView& view, TargetRole role, int radius);
MonsterDecision ToFight(const MonsterView& view);
MonsterDecision ToShoot(const MonsterView& view);
MonsterDecision ToCast(const MonsterView& view);
MonsterDecision OfSpecies(const MonsterView& view, SpeciesRoutine routine);

std::string_view WhyOf(TargetRole role);

} // namespace MonsterChoices

} // namespace Quillmere
