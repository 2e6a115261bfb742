#pragma once

#include "game/combat/rules/CombatEncounter.hpp"
#include "game/combat/rules/board/CombatGrid.hpp"
#include "game/combat/rules/monsters/MonsterAttempts.hpp"
#include "game/combat/rules/monsters/MonsterSpecies.hpp"
#include "game/combat/rules/monsters/MonsterTurnResolver.hpp"

namespace Quillmere {

/// What a monster knows when it decides.
struct MonsterView {
    const CombatEncounter& Fight;
    const TrapPuzzle& Board;
    const MonsterTurnResolver::Knowledge& Knowledge;
    Combatant& Self;
    const Dice& Rnd;
    MonsterProfile Profile = Knowledge.ProfileOf(Self);

    int OpponentDistance() const { return Fight.OpponentDistance(Self, Self.Cell); }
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

private:
    bool Matches(const Combatant& opponent, TargetRole role) const;
    bool CanApproach(const Combatant& opponent) const;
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
