/*
 * Moves a fighter cell by cell, towards a goal or along a ready path, and reports what he meets
 * through the callbacks. After each step his cell is noted in his staging before its hazards are
 * met, so death can end the walk between two steps. The grid's occupied marks are brought up to
 * date only at the end, from the start cell that was kept. Probe follows the same stepping rule
 * without touching walker or board, and serves to choose a side before a melee walk.
 */
#include "game/combat/rules/board/CombatWalk.hpp"

#include "game/combat/rules/board/CombatMovement.hpp"
#include "game/combat/rules/board/CombatPaths.hpp"
#include "game/combat/rules/board/CombatPlacement.hpp"

namespace Quillmere {

namespace {

/// The diamond that the next step would push. Only a fighter who starts next to the goal pushes.
std::optional<BoardCell> Pushed(const CombatGrid& grid, BoardCell cell, BoardCell to, bool startedBesideIt)
{
    const BoardCell ahead = cell + CombatMovement::DirectionTo(grid, cell, to);
    return startedBesideIt && grid.TerrainAt(ahead) == CombatTerrain::Pushable ? std::optional(ahead) : std::nullopt;
}

void NoteStep(Combatant& walker)
{
    std::vector<BoardCell>& way = walker.Staging.WalkedCells;
    // A walker who couldn't move is still on the cell noted last, which isn't noted twice.
    if (way.empty() || way.back() != walker.Cell)
        way.push_back(walker.Cell);
}

void NoteStart(Combatant& walker)
{
    std::vector<BoardCell>& way = walker.Staging.WalkedCells;
    // With {A, B} noted, a walk from B goes on with that list, and one from C begins anew.
    if (!way.empty() && way.back() != walker.Cell)
        way.clear(); // the cells before belong to another walk
    NoteStep(walker);
}

} // namespace

auto CombatWalk::Walk(Combatant& walker, BoardCell to, int speed) -> WalkResult
{
    NoteStart(walker);
    const BoardCell start = walker.Cell;
    const bool besideIt = CombatGrid::ChebyshevDistance(start, to) == 1;
    WalkResult result{.PathClear = true};
    for (int left = speed; left > 0 && !walker.IsDead(); left--) {
        std::optional<Shove> shove;
        if (const auto pushed = Pushed(_board.Grid, walker.Cell, to, besideIt)) {
            shove = Push(*pushed, *pushed - walker.Cell);
            result.PathClear = false;
            // He follows the diamond into its old cell if it moved or was destroyed. Otherwise he
            // stays, and the try still costs a step.
            if (shove->Result == PushResult::Moved || shove->Result == PushResult::CrystalFired)
                walker.Cell = *pushed;
        } else {
            const auto next = CombatMovement::Step(_board.Grid, walker.Cell, to);
            result.PathClear = next.has_value();
            walker.Cell = next.value_or(walker.Cell);
        }
        NoteStep(walker);
        // The exchange comes before the test of OnShove, so Shoved is set even without a callback,
        // and a second push isn't reported.
        if (shove && !std::exchange(result.Shoved, true) && OnShove)
            OnShove(walker, *shove);
        // Noted before the hazards, because OnHazard gets the walker and could change his cell.
        // The hazards of the goal itself still count.
        const bool arrived = walker.Cell == to;
        MeetHazards(walker); // even when he couldn't move
        if (arrived)
            break;
    }
    result.Arrived = walker.Cell == to;
    CombatPlacement::Moved(_board.Grid, walker, start);
    return result;
}

auto CombatWalk::WalkPath(Combatant& walker, std::span<const BoardCell> path) -> WalkResult
{
    NoteStart(walker);
    const BoardCell start = walker.Cell;
    for (const BoardCell cell : path) {
        walker.Cell = cell;
        NoteStep(walker);
        MeetHazards(walker);
        if (walker.IsDead())
            break;
    }
    // The empty path must be tested first, since it has no last cell. A walker who dies on the
    // last cell has arrived, too.
    const bool arrived = path.empty() || walker.Cell == path.back();
    CombatPlacement::Moved(_board.Grid, walker, start);
    return {.Arrived = arrived, .PathClear = true};
}

auto CombatWalk::MeleeApproach(Combatant& attacker, BoardCell target, int speed) -> std::optional<WalkResult>
{
    const auto side = ApproachSide(_board.Grid, attacker.Cell, target, speed);
    // The probe looks `speed` steps ahead, and the walk may take one more: 3 and 4 for a speed of
    // 3.
    return side ? std::optional(Walk(attacker, *side, speed + 1)) : std::nullopt;
}

auto CombatWalk::Push(BoardCell from, BoardStep by) -> Shove
{
    // Read before TryPush, which moves the thing away or takes it off the board, so that `from` no
    // longer finds it.
    const TrapGridElement* element = _board.ElementAt(from);
    Shove shove{.ElementId = element ? element->ElementId : 0, .From = from, .To = from + by};
    auto [result, firedRun] = _board.TryPush(from, by);
    shove.Result = result;
    shove.FiredRun = std::move(firedRun);
    if (result == PushResult::Moved)
        shove.CannonShots = CannonLine::ShotsOn(_board, shove.To, HoldsLiveCombatant);
    return shove;
}

void CombatWalk::MeetHazards(Combatant& walker) const
{
    const BoardCell cell = walker.Cell;
    switch (_board.Grid.TerrainAt(cell)) {
    case CombatTerrain::Trap: {
        // The effect's timer holds the trap's damage, so it is read before the effect is cleared.
        // The trap is gone before the report and hits once, while a Crystal cell stays and can hit
        // again.
        const int damage = _board.Grid.EffectTimerAt(cell);
        _board.Grid.SetTileEffect(cell, CombatTerrain::Open, CombatGrid::NoEffect);
        Report(walker, HazardKind::TileTrap, damage, cell);
        break;
    }
    case CombatTerrain::Crystal:
        Report(walker, HazardKind::CrystalGround, CrystalDamage, cell);
        break;
    default:
        break;
    }
    for (const CannonLine::Shot& shot : CannonLine::ShotsOn(_board, walker.Cell, HoldsLiveCombatant))
        Report(walker, HazardKind::CannonShot, 0, shot.Cell);
}

void CombatWalk::Report(Combatant& walker, HazardKind kind, int damage, BoardCell source) const
{
    if (OnHazard)
        OnHazard(walker, {.Kind = kind, .Cell = walker.Cell, .Damage = damage, .Source = source});
}

auto CombatWalk::Probe(const CombatGrid& grid, BoardCell from, BoardCell to, int speed, std::vector<BoardCell>* trace)
    -> ProbeResult
{
    const bool besideIt = CombatGrid::ChebyshevDistance(from, to) == 1;
    BoardCell cell = from;
    ProbeResult result{.PathClear = true};
    if (trace)
        trace->push_back(cell);
    // A diamond that has to be pushed ends the loop with PathClear still true, a blocked step with
    // false. With speed 3 and a goal 5 steps away, three free steps give PathClear without
    // Arrived.
    for (int left = speed; left > 0 && cell != to && !Pushed(grid, cell, to, besideIt); left--) {
        const auto next = CombatMovement::Step(grid, cell, to);
        result.PathClear = next.has_value();
        if (!next)
            break;
        cell = *next;
        if (trace)
            trace->push_back(cell);
    }
    result.Arrived = cell == to;
    return result;
}

std::optional<BoardCell> CombatWalk::ApproachSide(const CombatGrid& grid, BoardCell from, BoardCell target, int speed)
{
    const auto sides = CombatPaths::ApproachOrder(from, target);
    // PathClear is enough here, so a side too far for this turn can be chosen if the steps within
    // `speed` are free.
    const auto side = std::ranges::find_if(
        sides, [&](BoardCell cell) { return !grid.IsBlocked(cell) && Probe(grid, from, cell, speed).PathClear; });
    return side == sides.end() ? std::nullopt : std::optional(*side);
}

bool CombatWalk::CellReaches(const CombatGrid& grid, BoardCell from, BoardCell to)
{
    constexpr int farther = 21; // no way across the board is so long
    // This walks as Probe does, without the search for detours in CombatPaths, and stops before a
    // diamond that would have to be pushed.
    return Probe(grid, from, to, farther).Arrived;
}

} // namespace Quillmere
