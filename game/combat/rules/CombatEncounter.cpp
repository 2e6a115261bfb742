/*
 * Keeps both sides of a fight and runs its rounds. BeginRound makes the fighters ready, PickNext
 * chooses who acts, EndTurn takes his readiness away, and RoundComplete tells when nobody can act
 * any more. The dead stay in the lists, so searches and counts have to leave them out by their
 * flags. The grid keeps its own record of occupied cells, which Kill updates when it is given one.
 */
#include "game/combat/rules/CombatEncounter.hpp"

#include "game/combat/rules/CombatCapability.hpp"
#include "game/combat/rules/board/ArenaFacing.hpp"
#include "game/records/creatures/CreatureIds.hpp"

#include <algorithm>
#include <ranges>

namespace Quillmere {

namespace {

// Searches the party's side first, so it wins if fighters of both sides pass the test. The pointer
// doesn't own the fighter.
template <class Test>
Combatant* FirstOf(const CombatEncounter& fight, const Test& test)
{
    for (const auto* side : {&fight.Party, &fight.Enemies}) {
        for (const CombatantPtr& combatant : *side) {
            if (test(*combatant))
                return combatant.get();
        }
    }
    return nullptr;
}

} // namespace

CombatEncounter::~CombatEncounter()
{
    // Fighters are shared and may outlive the fight. Their links to one another are cut here, so
    // that none is left pointing to a fighter who is gone.
    for (Combatant* combatant : AllCombatants()) {
        combatant->Target = nullptr;
        combatant->Staging.DamageFloatBy = nullptr;
        combatant->Staging.Stops.clear();
    }
}

std::vector<Combatant*> CombatEncounter::AllCombatants() const
{
    std::vector<Combatant*> all;
    all.reserve(Party.size() + Enemies.size());
    for (const auto* side : {&Party, &Enemies}) {
        for (const CombatantPtr& combatant : *side)
            all.push_back(combatant.get());
    }
    return all;
}

std::optional<EnemyIndex> CombatEncounter::IndexOf(const Combatant& enemy) const
{
    // Compares addresses, not contents: two creatures of the same kind are still told apart.
    const auto found = std::ranges::find(Enemies, &enemy, &CombatantPtr::get);
    return found == Enemies.end() ? std::nullopt : std::optional(EnemyIndex(found - Enemies.begin()));
}

bool CombatEncounter::IsOnPartySide(const Combatant& combatant) const
{
    return std::ranges::find(Party, &combatant, &CombatantPtr::get) != Party.end();
}

Combatant* CombatEncounter::LiveCombatantAt(BoardCell cell) const
{
    return FirstOf(*this, [&](const Combatant& c) { return c.Cell == cell && !c.IsDead(); });
}

Combatant* CombatEncounter::BodyAt(BoardCell cell) const
{
    return FirstOf(*this, [&](const Combatant& c) { return c.Cell == cell && c.LeavesBody(); });
}

int CombatEncounter::LiveCount(const std::vector<CombatantPtr>& side)
{
    return static_cast<int>(std::ranges::count_if(side, [](const CombatantPtr& c) { return !c->IsDead(); }));
}

int CombatEncounter::PartyAlive() const
{
    return static_cast<int>(
        std::ranges::count_if(Party, [](const CombatantPtr& c) { return c->IsPartyMember() && !c->IsDead(); }));
}

int CombatEncounter::EnemiesAlive() const
{
    // Unlike LiveCount, this also leaves out an enemy whose health is used up but who isn't marked
    // as dead yet.
    return static_cast<int>(
        std::ranges::count_if(Enemies, [](const CombatantPtr& c) { return !c->IsDead() && c->Health > 0; }));
}

bool CombatEncounter::ObjectiveIsMet() const
{
    // As in the old game, a member who died on the exit has reached it, too.
    return ObjectiveExitRow && std::ranges::any_of(Party, [&](const CombatantPtr& c) {
               return c->IsPartyMember() && c->Cell.Row >= *ObjectiveExitRow;
           });
}

bool CombatEncounter::AutoResolveAllowed(const CombatGrid& grid) const
{
    const auto isBeam = [&](BoardCell cell) { return grid.IsCrystal(cell); };
    return !ObjectiveExitRow && std::ranges::none_of(CombatGrid::ByRow, isBeam);
}

bool CombatEncounter::IsOver() const
{
    // In a trap, the enemies must be beaten and the exit reached; one alone doesn't end the fight.
    // Without an exit row, beating the enemies is enough.
    return PartyAlive() == 0 || (EnemiesAlive() == 0 && (!ObjectiveExitRow || ObjectiveIsMet()));
}

void CombatEncounter::DeployFacings()
{
    for (const CombatantPtr& combatant : Party)
        combatant->FacingOctant = PartyDeployFacing;
    for (const CombatantPtr& combatant : Enemies)
        combatant->FacingOctant = EnemyDeployFacing;
}

void CombatEncounter::BeginRound(CombatGrid* grid)
{
    for (Combatant* combatant : AllCombatants()) {
        // Runs for the dead, too, so their effects also go on running down.
        const bool decoyIsOver = Effects.TickActor(*combatant);
        if (decoyIsOver && !combatant->IsDead()) {
            Kill(*combatant, Fall::Unseen, grid);
            continue;
        }
        if (IsOnPartySide(*combatant)) {
            if (combatant->IsDead() || combatant->Has(CombatantFlags::Fleeing))
                continue;
        } else if (combatant->Target && combatant->Target->IsDead()) {
            // Without a target, FaceTarget falls back to the nearest opponent.
            combatant->Target = nullptr;
        }
        // The flag set by RestAction::Apply lasts until the next round begins. Parry isn't cleared
        // here, but in PickNext.
        combatant->Clear(CombatantFlags::DefendCommand);
        combatant->Set(CombatantFlags::Ready);
    }
}

bool CombatEncounter::RoundComplete() const
{
    return std::ranges::none_of(AllCombatants(), &Combatant::CanTakeTurn);
}

Combatant* CombatEncounter::PickNext()
{
    // Reset first, so that EndTurn does nothing after a call that found nobody.
    Current = nullptr;
    if (IsOver())
        return nullptr;
    int best = 0;
    for (Combatant* combatant : AllCombatants()) {
        const int speed = EffectiveSpeed(*combatant);
        // With equal speeds the later fighter in the list wins: if a member and an enemy both have
        // 5, the enemy goes first.
        if (speed >= best && combatant->CanTakeTurn()) {
            Current = combatant;
            best = speed;
        }
    }
    // A defender's parry holds until his own next turn, which may come in the following round.
    if (Current)
        Current->Clear(CombatantFlags::Parry);
    return Current;
}

void CombatEncounter::EndTurn()
{
    if (Current)
        Current->Clear(CombatantFlags::Ready);
}

int CombatEncounter::EffectiveSpeed(const Combatant& combatant)
{
    // This creature counts as at least 1 even when dead. For others, a speed of 0 is raised to 1
    // only while they live.
    if (combatant.Creature == CreatureIds::WindElemental)
        return std::max(combatant.Speed, 1);
    return combatant.Speed != 0 || combatant.IsDead() ? combatant.Speed : 1;
}

DeathOutcome CombatEncounter::Kill(Combatant& combatant, Fall fall, CombatGrid* grid)
{
    Effects.ClearActor(combatant);
    combatant.Incapacitated = false;
    combatant.Health = combatant.Stamina = 0;
    // Has to be asked before Dead is set below. Killing somebody twice then neither changes his
    // place in the order of deaths nor frees the cell again.
    if (!combatant.IsDead()) {
        combatant.Staging.DeathOrder = ++_deaths;
        if (grid)
            grid->SetOccupied(combatant.Cell, false); // only once: later another fighter may stand there
    }
    combatant.Set(CombatantFlags::Dead);
    if (combatant.IsPartyMember())
        LastFallenMember = &combatant;

    // Stays as it is for an unseen fall, and for kinds that vanish without being conjured by an AI
    // summon.
    DeathOutcome outcome = DeathOutcome::RemovedFromField;
    // Nothing is left to show, so the death counts as shown already.
    if (fall == Fall::Unseen)
        combatant.Staging.DeathShown = true;
    else if (!CreatureIds::VanishesOnDeath(combatant.Creature))
        outcome = DeathOutcome::LeavesCorpse;
    else if (combatant.Has(CombatantFlags::AiSummon) && CreatureIds::IsConjured(combatant.Creature))
        outcome = DeathOutcome::Unsummoned;
    combatant.Death = outcome;
    return outcome;
}

void CombatEncounter::FaceTarget(Combatant& actor) const
{
    const Combatant* other = actor.Target ? actor.Target : NearestOpponent(actor);
    if (other)
        FaceToward(actor, *other, Facing::Octants);
}

void CombatEncounter::FaceToward(Combatant& actor, const Combatant& other, Facing how)
{
    const std::optional<int> octant = ArenaFacing::OctantToward(other.Cell - actor.Cell);
    // On the same cell there is no direction, and he keeps his facing. Clearing the lowest bit
    // turns a diagonal back to the straight way before it: 3 becomes 2, and 7 becomes 6.
    if (octant && !actor.IsDead())
        actor.FacingOctant = how == Facing::Quarters ? *octant & ~1 : *octant;
}

Combatant* CombatEncounter::NearestOpponent(const Combatant& actor) const
{
    Combatant* nearest = nullptr;
    for (const CombatantPtr& other : OpponentsOf(actor)) {
        // Only a smaller distance replaces the choice, so the first in the list wins a tie.
        if (!other->IsDead() && (!nearest || CombatGrid::ChebyshevDistance(actor.Cell, other->Cell) <
                                                 CombatGrid::ChebyshevDistance(actor.Cell, nearest->Cell)))
            nearest = other.get();
    }
    return nearest;
}

int CombatEncounter::OpponentDistance(const Combatant& of, BoardCell from) const
{
    // The cell needn't be the fighter's own, so a place can be judged before he goes there.
    int nearest = CombatCapability::NobodyNear;
    for (const CombatantPtr& other : OpponentsOf(of)) {
        if (!other->IsDead())
            nearest = std::min(nearest, CombatGrid::ChebyshevDistance(from, other->Cell));
    }
    return nearest;
}

} // namespace Quillmere
