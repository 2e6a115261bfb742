/*
 * Carries out the player's orders for the party member whose turn it is. Each order asks Acting
 * first, checks its aim, and hands the deed to the class for blows, shots, casts, items or moves.
 * Clearing Ready is what uses up the turn, so it happens only once an order can no longer be
 * refused. Missed differs from Refused in that the turn is gone.
 */
#include "game/combat/fight/FightOrders.hpp"

#include "game/combat/fight/FightBlows.hpp"
#include "game/combat/fight/FightCasts.hpp"
#include "game/combat/fight/FightFiles.hpp"
#include "game/combat/fight/FightItems.hpp"
#include "game/combat/fight/FightMoves.hpp"
#include "game/combat/fight/FightPanels.hpp"
#include "game/combat/fight/FightShots.hpp"
#include "game/combat/fight/FightState.hpp"
#include "game/combat/fight/Fighters.hpp"
#include "game/combat/rules/CombatActions.hpp"
#include "game/combat/rules/CombatItemUse.hpp"
#include "game/combat/rules/board/CombatPaths.hpp"
#include "game/combat/rules/board/CombatPlacement.hpp"
#include "game/combat/rules/shots/Quarrels.hpp"
#include "game/combat/rules/shots/SpellAims.hpp"
#include "game/rules/spells/FieldSpells.hpp"
#include "game/rules/spells/SpellTargetingRules.hpp"

namespace Quillmere {

Combatant* FightOrders::Acting() const
{
    Combatant* current = _state.Encounter.Current;
    // Null while the fight is over or advancing, and on the turn of an enemy or a called creature.
    // Since every order starts here, none can reach into a turn that isn't the player's.
    const bool waits = !_state.HasEnded && !_state.IsAdvancing && current && current->IsPartyMember();
    return waits && current->CanTakeTurn() ? current : nullptr;
}

bool FightOrders::IsFoe(const Combatant& target) const
{
    return !target.IsDead() && _state.Encounter.IndexOf(target);
}

void FightOrders::EndTurn()
{
    if (Combatant* acting = Acting())
        acting->Clear(CombatantFlags::Ready);
}

// Walks up to the enemy if need be and then strikes, all in one turn.
auto FightOrders::Thrust(Combatant& target) -> Result
{
    Combatant* const acting = Acting();
    // The distance is the larger of the column and row gaps. From (2,2) to (5,4) it is 3, so a
    // speed of 3 passes and 2 is refused. Passing doesn't promise that he gets there, so adjacency
    // is tested again after the walk.
    if (!acting || !IsFoe(target) || CombatGrid::ChebyshevDistance(acting->Cell, target.Cell) > acting->Speed)
        return Result::Refused;
    if (!CombatGrid::OrthogonallyAdjacent(acting->Cell, target.Cell)) {
        acting->Target = &target;
        if (!Approach(*acting, target.Cell))
            return Result::Refused;
    }
    // Cleared before the checks below, so a walk that falls short still costs the turn.
    acting->Clear(CombatantFlags::Ready);
    // A trap may have stopped him.
    if (acting->IsDead() || !acting->CanAct() || !CombatGrid::OrthogonallyAdjacent(acting->Cell, target.Cell))
        return Result::Done;
    return _blows.Strike(*acting, target, MeleeAttack::Thrust).Hit ? Result::Done : Result::Missed;
}

auto FightOrders::Swing(Combatant& target) -> Result
{
    Combatant* const acting = Acting();
    // Unlike a thrust, a swing never walks: the enemy must already be straight beside him. It also
    // needs enough health and stamina together.
    if (!acting || !IsFoe(target) || acting->Speed < 1 ||
        !CombatGrid::OrthogonallyAdjacent(acting->Cell, target.Cell) ||
        !HasReservesFor(MeleeAttack::Swing, acting->Health + acting->Stamina))
        return Result::Refused;
    acting->Clear(CombatantFlags::Ready);
    return _blows.Strike(*acting, target, MeleeAttack::Swing).Hit ? Result::Done : Result::Missed;
}

auto FightOrders::Shoot(Combatant& target, int quarrelKind) -> Result
{
    Combatant* const acting = Acting();
    constexpr int likeAttacks = 0; // spells that fly to an enemy in sight
    if (!acting || !SpellAims::Takes(_state.Encounter, _state.Board, likeAttacks, *acting, target) ||
        _panels.WhyNotShoot(*acting) != CombatCapability::ShootRefusal::None)
        return Result::Refused;
    const int kind = _shots.KindFor(*acting, quarrelKind);
    if (kind == Quarrels::None)
        return Result::Refused;
    // Ready goes only after a usable quarrel has been found, so an order without ammunition costs
    // nothing.
    acting->Clear(CombatantFlags::Ready);
    return _shots.Shoot(*acting, target, kind) ? Result::Done : Result::Missed;
}

bool FightOrders::CanCast(const Combatant& acting, const Spell& spell, int spellId, int power) const
{
    const SpellCastContext context = _fighters.CastingOf(acting);
    if (FieldSpells::IsFieldSpell(spellId) || _panels.WhyNotCast(acting) != CombatCapability::CastRefusal::None ||
        !SpellCasting::IsCastable(spellId, spell, context))
        return false;
    const PowerRange range = SpellCasting::GetPowerRange(spell, context);
    // Both ends of the range are allowed: with 4 to 10, powers 4 and 10 pass while 3 and 11 fail.
    // A power of 0 fails even if the minimum is 0.
    return power > 0 && power >= range.Minimum && power <= range.Maximum;
}

/// Gives the cast its target or cell. False when the aim won't do.
bool FightOrders::Aim(Quillmere::Cast& cast, int targetingType, const AimedAt& aim) const
{
    // A decoy spell needs a cell where a helper may stand. Unless its targeting type does without
    // a target, it needs a valid target too, so both parts of the aim are then checked.
    const bool placesDecoy = SpellCastTail::PlacesDecoy(cast.SpellId);
    const bool needsNobody = SpellTargetingRules::CastsWithoutATarget(targetingType);
    if (placesDecoy || needsNobody) {
        cast.Cell = aim.Cell;
        if (!aim.Cell || !(placesDecoy ? CombatPlacement::AcceptsSummon(_state.Board.Grid, *aim.Cell)
                                       : SpellAims::Takes(_state.Encounter, _state.Board, targetingType, *aim.Cell)))
            return false;
    }
    if (needsNobody)
        return true;
    cast.Target = aim.Target;
    // The caster must already be set in the cast, since the check measures from him.
    return aim.Target && SpellAims::Takes(_state.Encounter, _state.Board, targetingType, *cast.Caster, *aim.Target);
}

auto FightOrders::Cast(int spellId, int power, const AimedAt& aim) -> Result
{
    Combatant* const acting = Acting();
    const Spell* const spell = _state.Files->Spells.Find(spellId);
    if (!acting || !spell || !CanCast(*acting, *spell, spellId, power))
        return Result::Refused;

    Quillmere::Cast cast{.SpellId = spellId, .Power = power, .Caster = acting};
    if (!Aim(cast, spell->TargetingType, aim))
        return Result::Refused;
    // A spell aimed only at a cell has no target, so this also drops the one he had before.
    acting->Target = cast.Target;
    const bool hits = _casts.Resolve(cast);
    acting->Clear(CombatantFlags::Ready); // after the cast, or else a spell on himself would last a round longer
    return hits ? Result::Done : Result::Missed;
}

auto FightOrders::Use(int objectId, const AimedAt& aim) -> Result
{
    Combatant* const acting = Acting();
    const CombatItemUse* const use = CombatItemUse::For(objectId);
    // An amplifier is refused to a member who couldn't cast now anyway, before the item is
    // touched.
    const bool needsSpell = use && use->Effect == CombatItemUse::Effect::AmplifiedCast;
    if (!acting || (needsSpell && _panels.WhyNotCast(*acting) != CombatCapability::CastRefusal::None))
        return Result::Refused;
    const auto outcome = _items.Use(*acting, objectId, aim);
    // GoesOn leaves the turn open but is still reported as Done. EndTurn asks Acting again, so
    // nothing is cleared if the item has left the user unable to take a turn.
    if (outcome == FightItems::Outcome::Done)
        EndTurn();
    return outcome == FightItems::Outcome::Refused ? Result::Refused : Result::Done;
}

// True means that a way was found, not that he arrived; Thrust looks at his cell afterwards for
// that.
bool FightOrders::Approach(Combatant& acting, BoardCell target)
{
    CombatWalk walk = _moves.BeginWalk();
    if (!ShortestRoutes)
        return walk.MeleeApproach(acting, target, acting.Speed).has_value();
    const auto way = CombatPaths::ShortestApproach(_state.Board.Grid, acting.Cell, target, acting.Speed + 1);
    if (way)
        walk.WalkPath(acting, *way);
    return way.has_value();
}

auto FightOrders::MoveTo(BoardCell cell) -> Result
{
    Combatant* const acting = Acting();
    if (!acting || !CombatGrid::InBounds(cell))
        return Result::Refused;
    const BoardCell start = acting->Cell;
    // A pushable thing right next to him, diagonals included, is left to Walk even when
    // ShortestRoutes is on.
    const bool pushes =
        _state.Board.Grid.TerrainAt(cell) == CombatTerrain::Pushable && CombatGrid::ChebyshevDistance(start, cell) == 1;
    CombatWalk walk = _moves.BeginWalk();
    if (!ShortestRoutes || pushes)
        walk.Walk(*acting, cell, acting->Speed);
    else if (const auto way = CombatPaths::ShortestPath(_state.Board.Grid, start, cell, acting->Speed))
        walk.WalkPath(*acting, *way);
    // Not having moved means that no way was found or the first step was blocked, and costs
    // nothing. If he died where he stood, the order still counts as carried out.
    if (acting->Cell == start && !acting->IsDead())
        return Result::Refused;
    acting->Target = nullptr;
    acting->Clear(CombatantFlags::Ready);
    return Result::Done;
}

void FightOrders::Rest()
{
    if (Combatant* acting = Acting())
        _moves.Rest(*acting);
}

void FightOrders::Defend()
{
    if (Combatant* acting = Acting())
        _moves.Defend(*acting);
}

auto FightOrders::Retreat() -> RetreatOutcome
{
    Combatant* const acting = Acting();
    if (!acting)
        return {.DialogRecord = CombatRetreat::RefusalDialog(false)};
    const CombatEncounter& fight = _state.Encounter;
    const auto isDead = [](const CombatantPtr& c) { return c->IsDead(); };
    // Only real members count as down for the chance to escape. The refusal dialogue below looks
    // at everyone on the party's side, so a dead helper changes the dialogue but not the chance.
    const bool memberDown =
        std::ranges::any_of(fight.Party, [&](const CombatantPtr& c) { return c->IsPartyMember() && c->IsDead(); });
    if (CombatRetreat::Succeeds(_state.Rnd(100), fight.EscapeAllowed, memberDown))
        return {true, CombatRetreat::EscapeDialog};
    // A failed try costs the turn. After a success Ready is left alone.
    acting->Clear(CombatantFlags::Ready);
    return {false, CombatRetreat::RefusalDialog(std::ranges::any_of(fight.Party, isDead))};
}

} // namespace Quillmere
