#pragma once

#include "game/combat/rules/CombatEncounter.hpp"
#include "game/combat/rules/board/CombatGrid.hpp"
#include "game/combat/rules/monsters/MonsterAttempts.hpp"
#include "game/combat/rules/monsters/MonsterSpecies.hpp"
#include "game/combat/rules/monsters/MonsterTurnResolver.hpp"

namespace Quillmere {

/// What a monster goes by while it decides.
struct MonsterView {
    const CombatEncounter& Fight;
    const TrapPuzzle& Board;
    const MonsterTurnResolver::Knowledge& Knowledge;
    Combatant& Self;
    const Dice& Rnd;
    MonsterProfile Profile = Knowledge.ProfileOf(Self);

    int OpponentDistance() const { return Fight.OpponentDistance(Self, Self.Cell); }
    /// No thing and no fighter stands between.
    bool SeesClearly(const Combatant& other) const;
    bool CanCast(int spellId) const { return Knowledge.CanCast && Knowledge.CanCast(Self, spellId); }

    struct Search {
        TargetRole Role{};
        int Radius = 0;
        int Clearance = 0; // none of its own side, itself included, stands nearer to the target
    };
    /// The nearest opponent that fits, of two the later. Null when there is none.
    Combatant* FindFromAfar(const Search& search) const;
    /// An opponent whom it can reach and whom the others leave to it: they share out their opponents.
    Combatant* FindToStrike(TargetRole role, int radius) const;
    /// Its target as long as that lives, then the nearest opponent to strike.
    Combatant* TargetOrAnybody() const;

private:
    bool Matches(const Combatant& opponent, TargetRole role) const;
    bool CanApproach(const Combatant& opponent) const;
};

/// The parts of a decision. They give the monster a new target on the way.
namespace MonsterChoices {

inline constexpr int Anywhere = 100; // a radius

/// Goes on with its target if that stands beside it, and looks for another if not. None without an opponent.
std::optional<MonsterDecision> ToFollow(const MonsterView& view, TargetRole role, int radius);
MonsterDecision ToFight(const MonsterView& view);
MonsterDecision ToShoot(const MonsterView& view);
MonsterDecision ToCast(const MonsterView& view);
/// For creatures with rules of their own.
MonsterDecision OfSpecies(const MonsterView& view, SpeciesRoutine routine);

std::string_view WhyOf(TargetRole role);

} // namespace MonsterChoices

} // namespace Quillmere
