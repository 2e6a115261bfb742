/*
 * Fires a trap's cannons when a fighter walks into their line, or pushes a diamond into it. A shot
 * is first flown across the board to learn where it ends. Fire then leaves its flight in the
 * current stop for the screen, and for a struck fighter Hit casts the cannon's spell through
 * FightCasts. A diamond that lets shots through has its own path in FireAtPushed, since such a
 * shot may strike someone further on.
 */
#include "game/combat/fight/FightCannons.hpp"

#include "game/combat/fight/FightCasts.hpp"
#include "game/combat/fight/FightFiles.hpp"
#include "game/combat/fight/FightShots.hpp"
#include "game/combat/fight/FightState.hpp"
#include "game/combat/rules/shots/CombatEffectSprite.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

namespace {

/// The last cell of a shot that nothing stops.
BoardCell EdgeBeyond(BoardCell from, BoardCell through)
{
    // On a board whose last column is 7, a shot from (2,3) through (4,3) steps by (1,0) and ends
    // at (7,3). A zero step would never leave the board, so the loop doesn't run with one.
    const BoardStep step = (through - from).Unit();
    while (step != BoardStep{} && CombatGrid::InBounds(through + step))
        through = through + step;
    return through;
}

} // namespace

void FightCannons::FireAt(Combatant& walker, const CombatWalk::Hazard& shot)
{
    // Without the spell's record FightCasts would refuse the cast, so the shot isn't shown either.
    if (!_state.Files->Spells.Find(CannonLine::SpellId)) {
        Logger::For<FightCannons>().LogDebug(
            "A cannon at {0},{1} had line but SPELLS.DAT is not loaded, so it fired nothing.", shot.Source.Column,
            shot.Source.Row);
        return;
    }
    const auto way = ProjectileInterception::StraightPath(shot.Source, shot.Cell);
    const auto outcome = ProjectileInterception::Fly(_state.Board, way, CombatEffectSprite::Emberlash);
    // Only a shot that reaches the walker's cell hurts him. Otherwise it is drawn to the cell
    // where it ended, and the interception is shown.
    if (outcome.Fate == ProjectileInterception::Fate::Reaches) {
        Fire(shot.Source, shot.Cell, &walker);
        Hit(walker);
    } else {
        Fire(shot.Source, outcome.Cell, nullptr);
        Logger::For<FightCannons>().LogInformation(
            "A cannon shot from {0},{1} at {2},{3} ended on crystal ground at {4},{5}: {6}.", shot.Source.Column,
            shot.Source.Row, shot.Cell.Column, shot.Cell.Row, outcome.Cell.Column, outcome.Cell.Row, outcome.Fate);
        _shots.ShowInterception(outcome, walker);
    }
}

void FightCannons::Follow(Combatant& pusher, const CombatWalk::Shove& shove)
{
    if (shove.Result == PushResult::CrystalFired) {
        // The diamond's new cell comes first, followed by the cells of the run that fired with it.
        std::vector<BoardCell> cells{shove.To};
        cells.insert(cells.end(), shove.FiredRun.begin(), shove.FiredRun.end());
        _state.ShowEffect({.Kind = SpellVisualKind::DiamondFired,
                           .Colour = 111,
                           .Spread = 25,
                           .Cells = std::move(cells),
                           .Shape = shove.ElementId,
                           .Sound = CombatWalk::CrystalGroundSoundId},
                          &pusher, nullptr);
    }
    for (const CannonLine::Shot& shot : shove.CannonShots) {
        // Each cannon gets a stop of its own, because Fire overwrites the Shot of the current one.
        const StopScope stop(_state, pusher);
        FireAtPushed(pusher, shove, shot.Cell);
    }
}

void FightCannons::FireAtPushed(Combatant& pusher, const CombatWalk::Shove& shove, BoardCell cannon)
{
    // A diamond of another kind ends the shot in the cell it was pushed to, and nobody is hurt.
    if (shove.ElementId != TrapElementIds::DiamondPassthrough) {
        Fire(cannon, shove.To, nullptr);
        return;
    }
    const CombatEncounter& fight = _state.Encounter;
    // The flight goes on behind the diamond and can end in three ways: at the first living
    // fighter, at something that stops it, or at the edge of the board.
    const auto flight = ProjectileInterception::FlyOnPast(
        _state.Board, cannon, shove.To, [&](BoardCell cell) { return fight.LiveCombatantAt(cell) != nullptr; });
    if (flight.Victim) {
        Combatant& victim = *fight.LiveCombatantAt(*flight.Victim);
        Fire(cannon, *flight.Victim, &victim);
        Hit(victim);
    } else {
        Fire(cannon, flight.Stopped ? flight.Stopped->Cell : EdgeBeyond(cannon, shove.To), nullptr);
        if (flight.Stopped)
            _shots.ShowInterception(*flight.Stopped, pusher);
    }
}

// Needs a current stop. The flight ends in the middle of the cell, so (3,2) becomes (3.5, 2.5).
// With a victim no end cue is set here, as the spell that Hit casts brings its own sounds.
void FightCannons::Fire(BoardCell cannon, BoardCell to, Combatant* victim)
{
    const Vec2 middle{static_cast<float>(to.Column) + 0.5f, static_cast<float>(to.Row) + 0.5f};
    CellFlight shot{CombatEffectSprite::Emberlash, cannon, middle};
    shot.FiringCues = {CannonLine::MuzzleCue, CannonLine::FireCue};
    if (victim)
        shot.Victim = victim->shared_from_this();
    else
        shot.EndCues = {CannonLine::MuzzleCue};
    _state.CurrentStop->Shot = std::move(shot);
}

void FightCannons::Hit(Combatant& victim)
{
    // The negative power makes the spell free and unable to miss. FightCasts accepts a spell
    // without a caster on no other terms.
    _casts.Resolve({.SpellId = CannonLine::SpellId, .Power = -CannonLine::Intensity, .Target = &victim});
}

} // namespace Quillmere
