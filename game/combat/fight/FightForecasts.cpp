/*
 * Works out what an order would bring before it is given, with the same path, blow and aim rules
 * that the combat classes offer. A way is found first, and an empty one means refusal; chance,
 * damage and costs are filled in only after that. Everything that could change is tried on a copy
 * or a dummy, so the fight's state stays as it was. The ShortestRoutes setting of the orders picks
 * between two path finders, for moves and thrusts alike.
 */
#include "game/combat/fight/FightForecasts.hpp"

#include "game/combat/fight/FightBlows.hpp"
#include "game/combat/fight/FightFiles.hpp"
#include "game/combat/fight/FightOrders.hpp"
#include "game/combat/fight/FightPanels.hpp"
#include "game/combat/fight/FightState.hpp"
#include "game/combat/fight/Fighters.hpp"
#include "game/combat/rules/CombatActions.hpp"
#include "game/combat/rules/board/CombatPaths.hpp"
#include "game/combat/rules/board/CombatWalk.hpp"
#include "game/combat/rules/shots/CombatEffectSprite.hpp"
#include "game/combat/rules/shots/ProjectileInterception.hpp"
#include "game/records/fights/EnhancedCombatLayout.hpp"
#include "game/rules/spells/SpellStrength.hpp"
#include "game/text/UiTemplates.hpp"

namespace Quillmere {

namespace {

using Way = std::vector<BoardCell>;

CombatForecast Refused(ForecastAction action, std::string_view reasonKey, int target = CombatForecast::NoTarget)
{
    return {.Action = action, .TargetSlot = target, .Allowed = false, .ReasonKey = std::string(reasonKey)};
}

// Puts the start before the found path, because the path finder leaves it out while callers expect
// the fighter's own cell first. No path gives an empty way.
Way From(BoardCell start, const std::optional<CombatPaths::Path>& path)
{
    if (!path)
        return {};
    Way way{start};
    way.insert(way.end(), path->begin(), path->end());
    return way;
}

/// Tries the push on a copy of the board.
bool CanPush(TrapPuzzle board, BoardCell from, BoardCell to)
{
    // TryPush wants a direction, hence the difference of the two cells. Any result but these two
    // means that the fighter can't go there.
    const PushResult result = board.TryPush(to, to - from).Result;
    return result == PushResult::Moved || result == PushResult::CrystalFired;
}

} // namespace

// A pushable thing on a neighbouring cell, diagonals included, is decided by the push alone and
// never by a path finder. Staying where he is counts as no way at all.
Way FightForecasts::WayTo(const Combatant& acting, BoardCell to) const
{
    const CombatGrid& grid = _state.Board.Grid;
    if (to == acting.Cell)
        return {};
    if (grid.TerrainAt(to) == CombatTerrain::Pushable && CombatGrid::ChebyshevDistance(acting.Cell, to) == 1)
        return CanPush(_state.Board, acting.Cell, to) ? Way{acting.Cell, to} : Way();
    if (_orders.ShortestRoutes)
        return From(acting.Cell, CombatPaths::ShortestPath(grid, acting.Cell, to, acting.Speed));
    Way way;
    // Probe fills the way even when it stops short, so a walk that doesn't arrive has to be thrown
    // away here.
    return CombatWalk::Probe(grid, acting.Cell, to, acting.Speed, &way).Arrived ? way : Way();
}

// Leads to a cell from which the target can be struck, not onto the target's cell. A fighter
// already beside it gets a way of one cell, his own, which tells callers that he can strike
// without walking.
Way FightForecasts::WayToThrustAt(const Combatant& acting, const Combatant& target) const
{
    const CombatGrid& grid = _state.Board.Grid;
    // Distance counts diagonal steps as one here, so this is a cheap first test: at speed 3, a
    // target 4 columns away is given up without looking for a path.
    if (target.IsDead() || !_state.Encounter.IndexOf(target) ||
        CombatGrid::ChebyshevDistance(acting.Cell, target.Cell) > acting.Speed)
        return {};
    if (CombatGrid::OrthogonallyAdjacent(acting.Cell, target.Cell))
        return {acting.Cell};
    const int steps = acting.Speed + 1;
    if (_orders.ShortestRoutes)
        return From(acting.Cell, CombatPaths::ShortestApproach(grid, acting.Cell, target.Cell, steps));
    Way way;
    // When no side of the target can be reached, the way stays empty and Melee reports it as out
    // of reach.
    if (const auto side = CombatWalk::ApproachSide(grid, acting.Cell, target.Cell, acting.Speed))
        CombatWalk::Probe(grid, acting.Cell, *side, steps, &way);
    return way;
}

void FightForecasts::WarnOfBeams(CombatForecast& forecast) const
{
    const auto isBeam = [this](BoardCell cell) { return _state.Board.Grid.IsCrystal(cell); };
    // The first cell is where the fighter already stands, so only the cells he would enter count.
    // The order stays allowed; it just carries a warning and its reason.
    forecast.Warned = std::ranges::any_of(forecast.Path | std::views::drop(1), isBeam);
    if (forecast.Warned)
        forecast.ReasonKey = UiTemplates::EnhancedForecastBeam;
}

// The refusals go from place to strength: a swing needs a living foe directly beside, then there
// must be a way, then enough reserves. A dead target gets past the first test but has an empty
// way, and so is refused as out of reach.
CombatForecast FightForecasts::Melee(const Combatant& acting, const Combatant& target, MeleeAttack attack) const
{
    const bool swings = attack == MeleeAttack::Swing;
    const auto enemy = _state.Encounter.IndexOf(target);
    CombatForecast forecast{.Action = swings ? ForecastAction::Swing : ForecastAction::Thrust};
    if (enemy)
        forecast.TargetSlot = static_cast<int>(*enemy);
    const auto refuse = [&](std::string_view why) { return Refused(forecast.Action, why, forecast.TargetSlot); };

    forecast.Path = WayToThrustAt(acting, target);
    if (swings && !target.IsDead() && !CombatGrid::OrthogonallyAdjacent(acting.Cell, target.Cell))
        return refuse(UiTemplates::EnhancedForecastSwingNeedsFoeBeside);
    if (forecast.Path.empty())
        return refuse(UiTemplates::EnhancedForecastOutOfReach);
    // Health and stamina count as one reserve, so a fighter without stamina may still strike on
    // his health.
    if (!HasReservesFor(attack, acting.Health + acting.Stamina)) {
        CombatForecast tired = refuse(UiTemplates::EnhancedAvailCannotNow);
        tired.Reason = UiTemplates::Format(tired.ReasonKey, {{"name", _fighters.NameOf(acting)}});
        return tired;
    }

    const FightBlows::Sides sides = _blows.PeekSides(acting, target, attack);
    const int hitChance = MeleeExchange::HitChance(sides.Attacker, target, sides.Defender);
    Combatant dummy; // takes the blow, and never dies
    dummy.Health = dummy.Stamina = 9999;
    // Resolve deals the damage to whoever it is given, so the dummy spares the real target. Every
    // roll is answered with 0, which keeps the number the same each time the player asks.
    const int damage =
        MeleeExchange::Resolve(sides.Attacker, dummy, sides.Defender, [](int) { return 0; }).Damage.DamageDealt;

    WarnOfBeams(forecast);
    const EnhancedCombatLayout layout;
    forecast.HitPips = CombatForecast::HitPipsFor(hitChance, layout);
    // Without knowledge of the enemy's defence the player gets only a band around the damage and
    // the pips, never the percentage.
    if (enemy && _state.Knowledge.Knows(*enemy, ActorAttribute::Defense)) {
        forecast.HitPercentAbout = hitChance;
        forecast.DamageAbout = forecast.DamageLow = forecast.DamageHigh = damage;
    } else {
        std::tie(forecast.DamageLow, forecast.DamageHigh) = CombatForecast::DamageBandOf(damage, layout);
    }
    // A swing costs one point, from health once stamina is used up: at stamina 0, HealthCost
    // becomes 1 and StaminaCost stays as it was.
    if (swings)
        (acting.Stamina < 1 ? forecast.HealthCost : forecast.StaminaCost) = 1;
    return forecast;
}

CombatForecast FightForecasts::Move(const Combatant& acting, BoardCell to) const
{
    CombatForecast forecast{.Action = ForecastAction::Move, .Path = WayTo(acting, to)};
    if (forecast.Path.empty())
        return Refused(forecast.Action, UiTemplates::EnhancedForecastOutOfReach);
    WarnOfBeams(forecast);
    return forecast;
}

bool FightForecasts::Arrives(const Combatant& from, const Combatant& to, int speed) const
{
    return ProjectileInterception::Arrives(_state.Board, from.Cell, to.Cell, speed, _state.Files->CellSize);
}

// None means that there is no aim to judge, while 0 means that the shot would be stopped on its
// way. The aim's chance can exceed 100 and is cut: 120 is told as 100.
std::optional<int> FightForecasts::ChanceOfShot(const Combatant& acting, const Combatant& target, int quarrelKind) const
{
    const auto aim = _panels.AimOfShot(acting, &target, quarrelKind);
    if (!aim)
        return {};
    return Arrives(acting, target, ProjectileInterception::ShotSpeed) ? std::min(aim->HitChance, 100) : 0;
}

std::optional<int> FightForecasts::ChanceOfSpell(const Combatant& acting, const Combatant& target, int spellId,
                                                 int power) const
{
    const auto aim = _panels.AimOfSpell(acting, &target, spellId, power);
    if (!aim || SpellHitResolution::WorksOnAMiss(spellId))
        return {};
    const bool flies =
        _state.Files->Spells.Find(spellId)->AnimationEffectType == CombatEffectSprite::ProjectileAnimationType;
    // The condition reads as (not flying, or arriving): spells that don't travel as a missile skip
    // the test of the board and keep their chance.
    return !flies || Arrives(acting, target, ProjectileInterception::SpellSpeed) ? std::min(aim->HitChance, 100) : 0;
}

CombatForecast FightForecasts::Inspect(const Combatant& target) const
{
    const auto enemy = _state.Encounter.IndexOf(target);
    const int slot = enemy ? static_cast<int>(*enemy) : CombatForecast::NoTarget;
    if (!enemy || target.IsDead())
        return Refused(ForecastAction::Inspect, UiTemplates::EnhancedForecastOutOfReach, slot);
    return {.Action = ForecastAction::Inspect, .TargetSlot = slot};
}

// Asks the panels, so that a forecast and the command's button agree on whether it can be used and
// why not.
CombatForecast FightForecasts::Command(const Combatant& acting, ForecastAction action) const
{
    const ActionAvailability can = _panels.AvailabilityFor(acting)[CommandOf(action)];
    CombatForecast forecast{.Action = action,
                            .Allowed = can.Enabled,
                            .Warned = can.Warned,
                            .ReasonKey = can.ReasonKey,
                            .Reason = can.Reason};
    if (action == ForecastAction::Pack && can.Enabled) {
        // The pack's note replaces whatever reason the panel gave. The finished text has to go
        // too, or it would still belong to the old key.
        forecast.ReasonKey = UiTemplates::EnhancedForecastPackNote;
        forecast.Reason.clear();
    }
    if (action == ForecastAction::Rest && can.Enabled && !can.Warned)
        forecast.RestGain = RestGain(acting);
    return forecast;
}

// Health and stamina are healed as one sum, up to a share of both maxima. With maxima of 60 and 40
// the limit is exactly HealCapPercent points; a fighter who already has more gains 0, not a
// negative number.
int FightForecasts::RestGain(const Combatant& acting) const
{
    const auto [health, stamina] = _fighters.PoolOf(acting);
    const int most = (health.Max + stamina.Max) * RestAction::HealCapPercent / 100;
    return std::min(RestAction::HealAmount(health.Max, stamina.Max),
                    std::max(most - acting.Health - acting.Stamina, 0));
}

} // namespace Quillmere
