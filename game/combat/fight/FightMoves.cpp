/*
 * Moves fighters, lets them rest or defend, and applies the harm that the ground does. CombatWalk
 * does the walking itself; BeginWalk ties it to the fight, so that hazards come back to Meet and
 * shoves go to the cannons. Since a hazard can kill in the middle of a walk, callers must check
 * the walker before they go on with him.
 */
#include "game/combat/fight/FightMoves.hpp"

#include "game/combat/fight/FightCannons.hpp"
#include "game/combat/fight/FightHarm.hpp"
#include "game/combat/fight/FightState.hpp"
#include "game/combat/fight/Fighters.hpp"
#include "game/combat/rules/CombatActions.hpp"
#include "game/text/UiTemplates.hpp"

namespace Quillmere {

CombatWalk FightMoves::BeginWalk()
{
    // The callbacks hold this object's address, so the walk mustn't outlive it.
    CombatWalk walk(_state.Board);
    walk.OnHazard = [this](Combatant& walker, const CombatWalk::Hazard& hazard) { Meet(walker, hazard); };
    walk.OnShove = [this](Combatant& walker, const CombatWalk::Shove& shove) { _cannons.Follow(walker, shove); };
    walk.HoldsLiveCombatant = [this](BoardCell cell) { return _state.Encounter.LiveCombatantAt(cell) != nullptr; };
    return walk;
}

void FightMoves::Meet(Combatant& walker, const CombatWalk::Hazard& hazard)
{
    const StopScope stop(_state, walker);
    switch (hazard.Kind) {
    case CombatWalk::HazardKind::CrystalGround:
        _state.ShowEffect({.Kind = SpellVisualKind::CrystalZap, .Sound = CombatWalk::CrystalGroundSoundId}, nullptr,
                          &walker);
        break;
    case CombatWalk::HazardKind::TileTrap:
        _state.ShowEffect({.Sound = CombatWalk::TileTrapSoundId}, nullptr, &walker);
        break;
    case CombatWalk::HazardKind::CannonShot:
        _cannons.FireAt(walker, hazard);
        // FireAt deals with the cannon's shot entirely, so the harm below must not be added to it.
        return;
    }
    // Harm from the ground is put down to no fighter.
    const DeedScope nobody(_state, nullptr, FloatCause::None);
    _harm.Hurt(walker, hazard.Damage);
}

void FightMoves::Rest(Combatant& who)
{
    _state.Log.Add(UiTemplates::Format(UiTemplates::EnhancedLogRests, {{"actor", _fighters.FullNameOf(who)}}));
    RestAction::Apply(who);
    // A condition stops only the recovery. The rest has already been logged and applied.
    if (RestAction::FirstBlockingCondition(_fighters.ConditionRanksOf(who)))
        return;
    const auto [health, stamina] = _fighters.PoolOf(who);
    _fighters.Recover(who, RestAction::HealAmount(health.Max, stamina.Max), RestAction::HealCapPercent);
}

void FightMoves::Defend(Combatant& who)
{
    _state.Log.Add(UiTemplates::Format(UiTemplates::EnhancedLogDefends, {{"actor", _fighters.FullNameOf(who)}}));
    DefendAction::Apply(who);
}

void FightMoves::EndRound()
{
    CombatGrid& grid = _state.Board.Grid;
    for (const BoardCell cell : CombatGrid::ByRow) {
        // Read before the tick, which may put the fire out, so that ground still burns the fighter
        // on it in its last round.
        const bool burns = grid.TerrainAt(cell) == CombatTerrain::Burning;
        grid.TickTileEffect(cell);
        Combatant* victim = burns ? _state.Encounter.LiveCombatantAt(cell) : nullptr;
        if (victim)
            _harm.Hurt(*victim, CombatFormulas::BurningDamage(_state.Rnd));
    }
}

} // namespace Quillmere
