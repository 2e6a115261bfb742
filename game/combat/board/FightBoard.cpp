/*
 * Translates the state of a fight into places, figures and lines for drawing, and places in the
 * scene back into cells. The lists are built anew from the fight at each call, so they are
 * snapshots that a caller can compare with earlier ones. Cells become world points through the
 * fight's placement, and PlaceOf and PlaceAt go on to scene units. The board changes nothing in
 * the fight; the caller sets IsEnhanced and RingedCells.
 */
#include "game/combat/board/FightBoard.hpp"

#include "engine/base/Numbers.hpp"
#include "game/combat/board/TurnMarks.hpp"
#include "game/combat/fight/CombatRuntime.hpp"
#include "game/combat/fight/FightFiles.hpp"
#include "game/combat/rules/board/ArenaFacing.hpp"
#include "game/combat/rules/board/CannonLine.hpp"
#include "game/combat/rules/board/RisingProps.hpp"
#include "game/combat/view/CombatGridOutline.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"

namespace Quillmere {

// TurnMarks gets a board that is still being built. Fight is ready because it is declared first,
// but IsEnhanced and RingedCells aren't, so its constructor must not use them.
FightBoard::FightBoard(std::shared_ptr<CombatRuntime> fight)
    : Fight(std::move(fight)), Marks(std::make_shared<TurnMarks>(*this))
{
}

CombatArenaPlacement FightBoard::Placement() const
{
    return Fight->State.Placement();
}

Vec3 FightBoard::PlaceOf(BoardCell cell) const
{
    const auto [x, y] = Placement().CentreOf(cell);
    return OrvCoordinateConverter::ConvertPosition(static_cast<int>(x), static_cast<int>(y), 0);
}

Vec3 FightBoard::PlaceAt(Vec2 cells) const
{
    const CombatArenaPlacement placement = Placement();
    const auto size = static_cast<float>(placement.CellSize);
    // Offsets are measured from the centre of the first cell, hence the 0.5 taken off below. (1.5,
    // 0.5) lies one whole cell across from there, and (0, 0) half a cell back both ways.
    const auto [across, away] = CombatArenaPlacement::CellOffset({0, 0}, placement.CellSize);
    const auto [x, y] = placement.PointAt(
        {across + Truncate<int>((cells.x - 0.5f) * size), away + Truncate<int>((cells.y - 0.5f) * size)});
    return OrvCoordinateConverter::ConvertPosition(static_cast<int>(x), static_cast<int>(y), 0);
}

std::optional<BoardCell> FightBoard::CellAt(Vec3 place) const
{
    const auto [x, y] = OrvCoordinateConverter::ToOrvXY(place);
    return Placement().CellAt({x, y});
}

static bool IsSeen(const Combatant& who)
{
    // The dead who leave no body stay in the picture until their death has been shown and no stops
    // are left in their staging.
    return !who.IsDead() || who.LeavesBody() || !who.Staging.DeathShown || !who.Staging.Stops.empty();
}

auto FightBoard::Fighters() const -> std::vector<Fighter>
{
    const CombatArenaPlacement placement = Placement();
    std::vector<Fighter> fighters;
    for (Combatant* who : Fight->State.Encounter.AllCombatants()) {
        // A negative creature number means that there are no pictures to draw.
        if (who->Creature < 0 || !IsSeen(*who))
            continue;
        // The entry shares ownership, so a list that is kept never points to a fighter who is
        // gone. IsDown stays false while RunOffPending is set, although IsDead is already true.
        fighters.push_back({.Who = who->shared_from_this(),
                            .Identity = Fight->Fighters.IdentityOf(*who),
                            .Creature = who->Creature,
                            .Place = placement.CentreOf(who->Cell),
                            .Facing = FacingOf(who->FacingOctant),
                            .IsDown = who->IsDead() && !who->Staging.RunOffPending});
    }
    return fighters;
}

std::uint16_t FightBoard::FacingOf(int octant) const
{
    constexpr int eighth = 0x2000, quarter = 0x4000;
    // A quarter turn lies between the board's heading and octant 0. The cast wraps at a full turn:
    // heading 0xC000 and octant 3 give 0x16000, which becomes 0x6000.
    return static_cast<std::uint16_t>(Placement().Heading + octant * eighth + quarter);
}

CombatantPtr FightBoard::Find(RosterIdentity identity) const
{
    // Searches everyone in the encounter, including those whom Fighters leaves out.
    for (Combatant* who : Fight->State.Encounter.AllCombatants()) {
        if (Fight->Fighters.IdentityOf(*who) == identity)
            return who->shared_from_this();
    }
    return nullptr;
}

auto FightBoard::Props(const std::function<CombatTerrain(BoardCell)>& terrainAt) const -> std::vector<Prop>
{
    const CombatArenaPlacement placement = Placement();
    std::vector<Prop> props;
    for (const TrapGridElement& element : Fight->State.Board.Elements) {
        if (!element.IsOnGrid() || !RisingProps::Rises(element.ElementId))
            continue;
        // Props face as the board does. For a cannon, the direction in which it fires is added,
        // and the cast below wraps the sum.
        int facing = placement.Heading;
        if (element.ElementId == TrapElementIds::Cannon) {
            const BoardStep fires = CannonLine::FiringDirection(
                terrainAt ? terrainAt(element.Cell) : Fight->State.Board.Grid.TerrainAt(element.Cell));
            facing += ArenaFacing::HeadingTo(fires.Columns, fires.Rows);
        }
        props.push_back(
            {element.ElementId, element.Cell, placement.CentreOf(element.Cell), static_cast<std::uint16_t>(facing)});
    }
    return props;
}

auto FightBoard::Effects() const -> std::vector<Effect>
{
    constexpr int wall = 12, trap = 13;
    const CombatGrid& grid = Fight->State.Board.Grid;
    std::vector<Effect> effects;
    for (const BoardCell cell : CombatGrid::ByColumn) {
        const CombatTerrain terrain = grid.TerrainAt(cell);
        const bool isWall = terrain == CombatTerrain::Wall;
        // The timer tells what a spell left from the same terrain without one, which isn't listed.
        if (grid.EffectTimerAt(cell) != CombatGrid::NoEffect && (isWall || terrain == CombatTerrain::Trap))
            effects.push_back({isWall ? wall : trap, Placement().CentreOf(cell)});
    }
    return effects;
}

auto FightBoard::CrystalRunThrough(BoardCell cell) const -> std::vector<Point>
{
    const CombatGrid& grid = Fight->State.Board.Grid;
    // A crystal to the left or right makes the run go across. Otherwise it goes along the column,
    // even if there is no crystal there either.
    const bool isAcross = grid.IsCrystal(cell + BoardStep{1, 0}) || grid.IsCrystal(cell + BoardStep{-1, 0});
    const BoardStep along = isAcross ? BoardStep{1, 0} : BoardStep{0, 1};
    BoardCell next = cell;
    // Goes back to the run's first crystal. Both loops can ask about cells beyond the edge and end
    // only when IsCrystal denies them.
    while (grid.IsCrystal(next - along))
        next = next - along;
    std::vector<Point> run;
    // The second condition takes in the cell itself when it holds no crystal. With crystals in
    // columns 2, 3 and 5 and the cell in column 4, the run is 2, 3, 4, 5.
    for (; grid.IsCrystal(next) || next == cell; next = next + along)
        run.push_back(Placement().CentreOf(next));
    return run;
}

auto FightBoard::Outline() const -> std::vector<Line>
{
    const CombatArenaPlacement placement = Placement();
    const TrapPuzzle& board = Fight->State.Board;
    std::vector<Line> lines;
    for (const auto& [from, to] : CombatGridOutline::Lines(board.Grid, placement.CellSize))
        lines.push_back({ArenaOverlayKind::Grid, placement.PointAt(from), placement.PointAt(to)});
    for (auto first = board.Elements.begin(); first != board.Elements.end(); ++first) {
        // Starting after `first` takes each pair once and none with itself: 4 elements make 6
        // pairs.
        for (auto second = first + 1; second != board.Elements.end(); ++second) {
            if (first->IsOnGrid() && second->IsOnGrid() && TrapPuzzle::Aligned(*first, *second))
                lines.push_back(
                    {ArenaOverlayKind::Link, placement.CentreOf(first->Cell), placement.CentreOf(second->Cell)});
        }
    }
    return lines;
}

std::optional<int> FightBoard::OutlinePen() const
{
    return CombatGridOutline::PenFor(Fight->State.Files->Pens, Fight->State.Session->Place.CurrentZone);
}

auto FightBoard::Rings() const -> std::vector<Line>
{
    const CombatArenaPlacement placement = Placement();
    // Multiplied before dividing, as these are whole numbers; 128 / 300 alone would be 0. A cell
    // of 300 gets a ring 256 wide, so rings of neighbouring cells don't touch.
    const int half = placement.CellSize * 128 / 300;
    std::vector<Line> lines;
    // Calling an empty function would throw, so without one there are no rings.
    for (const auto& [kind, cell] : RingedCells ? RingedCells() : std::vector<Mark>()) {
        const auto [across, away] = CombatArenaPlacement::CellOffset(cell, placement.CellSize);
        const Point corners[] = {
            placement.PointAt({across - half, away - half}), placement.PointAt({across + half, away - half}),
            placement.PointAt({across + half, away + half}), placement.PointAt({across - half, away + half})};
        // The corners go round in order, and the remainder joins the last to the first, which
        // closes the ring.
        for (std::size_t i = 0; i < std::size(corners); i++)
            lines.push_back({kind, corners[i], corners[(i + 1) % std::size(corners)]});
    }
    return lines;
}

} // namespace Quillmere
