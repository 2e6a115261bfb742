/*
 * Works out which cells and enemies the acting fighter can reach, and turns that into quads and a
 * path to draw. Marks() is the cache in the middle: it compares the numbers from Inputs() with
 * those of the last call and runs Make() only when they differ. Version() calls Marks() and then
 * adds changes of the cursor and of IsArmed, which need no new marks. Shapes() draws from the
 * cached marks, while the path to the cursor is looked up at each call.
 */
#include "game/combat/board/TurnMarks.hpp"

#include "engine/base/Numbers.hpp"
#include "game/combat/fight/CombatRuntime.hpp"
#include "game/combat/rules/CombatActions.hpp"

namespace Quillmere {

const Combatant* TurnMarks::Acting() const
{
    return _board.Fight->Orders.Acting();
}

// Flattens what the marks depend on into plain numbers, so that one vector comparison finds any
// change. Whatever else Make() comes to depend on must be added here too, or Marks() keeps stale
// marks.
std::vector<std::int64_t> TurnMarks::Inputs(const Combatant& acting) const
{
    const FightState& state = _board.Fight->State;
    std::vector<std::int64_t> inputs{acting.PartySlot, state.Log.Round, _board.Fight->Orders.ShortestRoutes};
    for (const Combatant* who : state.Encounter.AllCombatants())
        inputs.insert(inputs.end(), {who->Cell.Column, who->Cell.Row, who->Speed, who->Health, who->Stamina,
                                     static_cast<int>(who->Flags)});
    // Terrain and occupancy share one number, with occupancy in the lowest bit: terrain 3 gives 6
    // when free and 7 when occupied.
    for (const BoardCell cell : CombatGrid::ByRow)
        inputs.push_back(static_cast<int>(state.Board.Grid.TerrainAt(cell)) * 2 + state.Board.Grid.IsOccupied(cell));
    return inputs;
}

const BoardMarks& TurnMarks::Marks()
{
    const Combatant* const acting = Acting();
    // Empty inputs stand for nobody acting. They can't be mistaken for a real turn, since Inputs()
    // starts with three numbers.
    auto inputs = acting ? Inputs(*acting) : std::vector<std::int64_t>();
    if (inputs != _inputs) {
        _marks = acting ? Make(*acting) : BoardMarks();
        _inputs = std::move(inputs);
        _version++;
    }
    return _marks;
}

int TurnMarks::Version()
{
    // Must come before the return, because it may raise `_version` itself.
    Marks();
    // Stands on its own line so that `||` below can't skip it. Both old values must be replaced at
    // each call, or the same change would count again next time.
    const bool isElsewhere = std::exchange(_cursorBefore, Cursor) != Cursor;
    if (std::exchange(_wasArmed, IsArmed) != IsArmed || isElsewhere)
        _version++;
    return _version;
}

BoardMarks TurnMarks::Make(const Combatant& acting) const
{
    const CombatRuntime& fight = *_board.Fight;
    const CombatEncounter& encounter = fight.State.Encounter;
    BoardMarks marks;
    for (const BoardCell cell : CombatGrid::ByRow) {
        // The first and last cells of row 0 are left out of the reach, even if a way leads there.
        const bool isNearCorner = cell.Row == 0 && (cell.Column == 0 || cell.Column == CombatGrid::Width - 1);
        // The search for a way comes last, so it runs only for cells without a living fighter.
        if (!isNearCorner && !encounter.LiveCombatantAt(cell) && !fight.Forecasts.WayTo(acting, cell).empty())
            marks.Reach.insert(cell);
    }
    for (int i = 0; i < std::ssize(encounter.Enemies); i++) {
        const Combatant& enemy = *encounter.Enemies[i];
        if (enemy.IsDead())
            continue;
        if (!fight.Forecasts.WayToThrustAt(acting, enemy).empty())
            marks.ThrustTargets.insert(EnemyIndex(i));
        // Between neighbours at distance 1, the test against Speed comes down to a Speed of at
        // least 1. Health and stamina count as one reserve for the swing.
        if (CombatGrid::OrthogonallyAdjacent(acting.Cell, enemy.Cell) &&
            CombatGrid::ChebyshevDistance(acting.Cell, enemy.Cell) <= acting.Speed &&
            HasReservesFor(MeleeAttack::Swing, acting.Health + acting.Stamina))
            marks.SwingTargets.insert(EnemyIndex(i));
    }
    return marks;
}

/// The path from the fighter's cell to the cursor. Empty when there is none, or none is needed.
std::vector<BoardCell> TurnMarks::WayToCursor(const Combatant& acting) const
{
    // While a target is being chosen, the cursor picks that target and no walk is shown.
    if (!Cursor || IsArmed)
        return {};
    const CombatRuntime& fight = *_board.Fight;
    const Combatant* const there = fight.State.Encounter.LiveCombatantAt(*Cursor);
    if (!there)
        return fight.Forecasts.WayTo(acting, *Cursor);
    // Only someone whom IndexOf knows gets a path to a thrust. Any other living fighter on the
    // cell gives an empty one.
    return fight.State.Encounter.IndexOf(*there) ? fight.Forecasts.WayToThrustAt(acting, *there)
                                                 : std::vector<BoardCell>();
}

auto TurnMarks::Shapes(float halfCell) -> std::vector<Shape>
{
    using enum ArenaOverlayKind;
    const Combatant* const acting = Acting();
    const CombatArenaPlacement placement = _board.Placement();
    std::vector<Shape> shapes;
    if (!acting || placement.CellSize < 1)
        return shapes;
    // Rounds down to whole units: a cell of 61 and a `halfCell` of 0.5 give 30.
    const int half = Truncate<int>(static_cast<float>(placement.CellSize) * halfCell);
    // Adds a square around the cell's centre, its corners in order around the edge. `inset` makes
    // it smaller on all sides.
    const auto add = [&](ArenaOverlayKind kind, BoardCell cell, int inset = 0) {
        const auto [across, away] = CombatArenaPlacement::CellOffset(cell, placement.CellSize);
        const int side = half - inset;
        shapes.push_back(
            {kind,
             {placement.PointAt({across - side, away - side}), placement.PointAt({across + side, away - side}),
              placement.PointAt({across + side, away + side}), placement.PointAt({across - side, away + side})}});
    };
    const BoardMarks& marks = Marks();
    for (const BoardCell cell : marks.Reach)
        add(ReachFill, cell);
    add(Actor, acting->Cell);
    const auto& enemies = _board.Fight->State.Encounter.Enemies;
    for (int i = 0; i < std::ssize(enemies); i++) {
        const Combatant& enemy = *enemies[i];
        if (enemy.IsDead())
            continue;
        if (marks.ThrustTargets.contains(EnemyIndex(i)))
            add(ThrustMark, enemy.Cell);
        // The insets differ so that several marks on one enemy stay visible. With a half of 30,
        // the thrust mark reaches 30 from the centre, the target 25 and the swing mark 20.
        if (marks.SwingTargets.contains(EnemyIndex(i)))
            add(SwingMark, enemy.Cell, half / 3);
        if (Cursor == enemy.Cell)
            add(Target, enemy.Cell, half / 6);
    }
    const auto way = WayToCursor(*acting);
    // A way of a single cell has no line to draw, so it gets no end mark either.
    if (way.size() > 1) {
        Shape path{Path, {}};
        for (const BoardCell cell : way)
            path.Points.push_back(placement.CentreOf(cell));
        shapes.push_back(std::move(path));
        add(WalkEnd, way.back(), half / 4);
    }
    return shapes;
}

std::vector<EnemyIndex> TurnMarks::Plates() const
{
    std::vector<EnemyIndex> plates;
    if (!Acting())
        return plates;
    const auto& enemies = _board.Fight->State.Encounter.Enemies;
    for (int i = 0; i < std::ssize(enemies); i++) {
        if (!enemies[i]->IsDead() && Cursor == enemies[i]->Cell)
            plates.push_back(EnemyIndex(i));
    }
    return plates;
}

} // namespace Quillmere
