/*
 * Answers a monster's questions about the fight and searches the other side for a target. Both
 * searches keep the nearest opponent so far and shrink the radius with each find. FindFromAfar
 * wants the monster's side to keep clear of the target, while FindToStrike wants a cell to strike
 * from and spreads the attackers over the opponents.
 */
#include "game/combat/rules/monsters/MonsterView.hpp"

#include "game/combat/rules/board/TrapPuzzle.hpp"
#include "game/combat/rules/monsters/MonsterWalks.hpp"
#include "game/combat/rules/shots/CombatLineOfFire.hpp"

namespace Quillmere {

bool MonsterView::SeesClearly(const Combatant& other) const
{
    return CombatLineOfFire::SeesClearly(Fight, Board, Self, other);
}

bool MonsterView::MatchesRole(const Combatant& opponent, TargetRole role) const
{
    switch (role) {
    case TargetRole::Anyone:
        return true;
    case TargetRole::Spellcaster:
        return Knowledge.ProfileOf(opponent).CanCastSpells;
    case TargetRole::Wounded:
        // Exactly 50 percent still counts as wounded.
        return Knowledge.ProfileOf(opponent).PoolPercent <= 50;
    case TargetRole::MissileCapable:
        return Knowledge.ProfileOf(opponent).CanShoot;
    case TargetRole::Engaged:
        // A fighter whose target has died is Disengaged instead; one without a target fits neither
        // role.
        return opponent.Target && !opponent.Target->IsDead();
    case TargetRole::TargetingTheLeader:
        // The first of Enemies counts as the leader. The list is checked before, because front()
        // needs at least one entry.
        return opponent.Target && !Fight.Enemies.empty() && opponent.Target == Fight.Enemies.front().get();
    case TargetRole::Disengaged:
        return opponent.Target && opponent.Target->IsDead();
    }
    return false;
}

int MonsterView::AlliesWithin(const Combatant& of, int range) const
{
    return static_cast<int>(std::ranges::count_if(Fight.AlliesOf(Self), [&](const CombatantPtr& ally) {
        // With a range of 3, an ally two cells away counts and one three cells away doesn't. A
        // range of 0 or less counts nobody, which switches off the clearance rule in FindFromAfar.
        return CombatGrid::ChebyshevDistance(ally->Cell, of.Cell) < range;
    }));
}

Combatant* MonsterView::FindFromAfar(const Search& search) const
{
    Combatant* found = nullptr;
    int nearest = search.Radius;
    for (const CombatantPtr& opponent : Fight.OpponentsOf(Self)) {
        const int distance = CombatGrid::ChebyshevDistance(Self.Cell, opponent->Cell);
        // The radius itself is within reach: with a radius of 5, opponents at 5, 3 and 3 give the
        // third. The role comes last, so profiles are asked for only when the other tests pass.
        if (distance <= nearest && !opponent->IsDead() && AlliesWithin(*opponent, search.Clearance) == 0 &&
            MatchesRole(*opponent, search.Role)) {
            found = opponent.get();
            nearest = distance;
        }
    }
    return found;
}

bool MonsterView::CanApproach(const Combatant& opponent) const
{
    // The monster's own cell is accepted even if it is blocked, so a monster that already stands
    // there can strike.
    return std::ranges::any_of(MonsterWalks::ApproachCells(Self.Cell, opponent.Cell),
                               [&](BoardCell cell) { return cell == Self.Cell || !Board.Grid.IsBlocked(cell); });
}

int MonsterView::AttackersAimedAt(const Combatant& opponent) const
{
    // Dead allies give up their claim on an opponent. The monster itself counts while he is its
    // target.
    return static_cast<int>(std::ranges::count_if(
        Fight.AlliesOf(Self), [&](const CombatantPtr& ally) { return !ally->IsDead() && ally->Target == &opponent; }));
}

Combatant* MonsterView::FindToStrike(TargetRole role, int radius) const
{
    const auto& opponents = Fight.OpponentsOf(Self);
    // The share is rounded up: five living attackers and two living opponents give (5 + 2 - 1) / 2
    // = 3.
    const int share = TargetChoice::MaxAttackersPerCandidate(CombatEncounter::LiveCount(Fight.AlliesOf(Self)),
                                                             CombatEncounter::LiveCount(opponents));
    Combatant* found = nullptr;
    int nearest = radius;
    for (const CombatantPtr& opponent : opponents) {
        const int distance = CombatGrid::ChebyshevDistance(Self.Cell, opponent->Cell);
        // Unlike in FindFromAfar, the radius itself is out of reach, and the first of equally near
        // opponents stays.
        if (distance < nearest && !opponent->IsDead() && AttackersAimedAt(*opponent) < share &&
            CanApproach(*opponent) && MatchesRole(*opponent, role)) {
            found = opponent.get();
            nearest = distance;
        }
    }
    return found;
}

Combatant* MonsterView::TargetOrAnybody() const
{
    Combatant* target = Self.Target;
    // A living target is kept without asking whether he can be reached or how many others attack
    // him.
    return target && !target->IsDead() ? target : FindToStrike(TargetRole::Anyone, MonsterChoices::Anywhere);
}

std::string_view MonsterChoices::WhyOf(TargetRole role)
{
    switch (role) {
    case TargetRole::Spellcaster:
        return "who casts spells";
    case TargetRole::Wounded:
        return "who is weak";
    case TargetRole::MissileCapable:
        return "who shoots";
    case TargetRole::Engaged:
        return "who fights somebody";
    case TargetRole::TargetingTheLeader:
        return "who threatens the leader";
    case TargetRole::Disengaged:
        return "who has won a fight";
    default:
        return "who is near";
    }
}

} // namespace Quillmere
