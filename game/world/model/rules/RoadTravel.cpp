/*
 * Moves a party over a lattice of square cells, using integer arithmetic and the caller's answer
 * to whether a point is road. `Follow` and `FollowFreely` find the centre last passed, ask
 * `ProbeAdjacentCell` whether the next cell can be entered, and end the step at a centre at the
 * latest. There `FindContinuation` can give the next heading, while `TryEngage` finds a first
 * centre for a party off the road. Nothing is kept between calls.
 */
#include "game/world/model/rules/RoadTravel.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Numbers.hpp"

namespace Quillmere {

using namespace RoadTravel;

namespace {

// Indexed by `CompassIndex`: north comes first and each next entry lies an eighth of a turn
// further left, so 0x4000 gives index 2, west.
constexpr Offset Directions[] = {{0, 1}, {-1, 1}, {-1, 0}, {-1, -1}, {0, -1}, {1, -1}, {1, 0}, {1, 1}};

void Require(const IsRoad& isRoadAt)
{
    if (!isRoadAt)
        throw Errors::ArgumentNull("isRoadAt");
}

} // namespace

std::uint16_t RoadTravel::SnapToStride(std::uint16_t heading, int stride)
{
    // Adding half a stride before the integer division rounds to the nearest, halves upwards. With
    // a stride of 0x2000, 0xF000 becomes 0x10000, which wraps to 0.
    return stride < 1 ? heading : Wrap(stride * ((stride / 2 + heading) / stride));
}

Offset RoadTravel::AxisOffset(int heading, int distance)
{
    const Offset direction = Directions[CompassIndex(heading)];
    return {direction.X * distance, direction.Y * distance};
}

int RoadTravel::ToNextCentre(int heading, int x, int y)
{
    const Offset way = Directions[CompassIndex(heading)];
    // The distance past a centre, counted along the heading. Going north at y = 1000, 200 are
    // passed and 1400 remain; going west at x = 1000, -200 wraps to 1400 and 200 remain.
    const int passed = way.X != 0 ? way.X * (x - HalfCell) : way.Y * (y - HalfCell);
    return CellSize - Mod(passed, CellSize);
}

bool RoadTravel::IsOnLatticeLine(int heading, int x, int y)
{
    const int xInCell = Mod(x, CellSize), yInCell = Mod(y, CellSize);
    switch (CompassIndex(heading)) {
    case 0:
    case 4:
        return xInCell == HalfCell;
    case 2:
    case 6:
        return yInCell == HalfCell;
    case 3:
    case 7:
        return xInCell == yInCell;
    default:
        // Along this diagonal x + y is 1600 within a cell, but at the cell's corner both are 0.
        return xInCell + yInCell == CellSize || (xInCell == 0 && yInCell == 0);
    }
}

Offset RoadTravel::ProbeOrigin(int x, int y, int heading)
{
    // Going west from x = 800, the half cell back would reach 1600, which is in the cell behind,
    // so a centre has to answer for itself.
    if (IsOnCellCentre(x, y))
        return {x, y};
    const Offset back = AxisOffset(heading + HalfTurn, HalfCell);
    return {CellCentre(x + back.X), CellCentre(y + back.Y)};
}

bool RoadTravel::ProbeAdjacentCell(int x, int y, int heading, const IsRoad& isRoadAt)
{
    constexpr int beside = HalfCell + 10,
                  before = HalfCell - 10; // just across one edge of the cell, just short of the other
    Require(isRoadAt);
    const Offset next = AxisOffset(heading, CellSize);
    if (!isRoadAt(x + next.X, y + next.Y))
        return false;
    if ((heading & CompassStep) == 0)
        return true;
    // From (800, 800) with the way {1, 1} this asks at (1610, 1590) and (1590, 1610), one point in
    // each of the two cells beside the corner.
    const Offset way = Directions[CompassIndex(heading)];
    return isRoadAt(x + way.X * beside, y + way.Y * before) && isRoadAt(x + way.X * before, y + way.Y * beside);
}

bool RoadTravel::LeadsOn(int x, int y, std::uint16_t heading, const IsRoad& isRoadAt)
{
    const Offset centre = ProbeOrigin(x, y, heading);
    return IsCompassHeading(heading) && IsOnLatticeLine(heading, x, y) &&
           ProbeAdjacentCell(centre.X, centre.Y, heading, isRoadAt);
}

std::optional<Leg> RoadTravel::Follow(int x, int y, std::uint16_t heading, int distance, const IsRoad& isRoadAt)
{
    if (!LeadsOn(x, y, heading, isRoadAt))
        return {};
    return Leg{heading, AxisOffset(heading, std::min(distance, ToNextCentre(heading, x, y)))};
}

std::optional<Leg> RoadTravel::FollowFreely(int x, int y, std::uint16_t look, int distance, const IsRoad& isRoadAt)
{
    constexpr int widest = 3 * CompassStep / 4; // between the look and the road
    const std::uint16_t nearest = SnapToStride(look, CompassStep);
    const int beside = Quillmere::Wrap<std::int16_t>(look - nearest);
    std::vector<std::uint16_t> headings{nearest};
    // The second heading is tried only within 0x1800 of the look. A look of 0x2900 tries 0x2000,
    // then 0x4000, which is 0x1700 away; 0x2400 tries 0x2000 alone.
    if (CompassStep - std::abs(beside) <= widest)
        headings.push_back(Wrap(nearest + (beside < 0 ? -CompassStep : CompassStep)));
    for (const std::uint16_t heading : headings) {
        if (const auto way = Follow(x, y, heading, distance, isRoadAt))
            return way;
    }
    // No road could be followed from the place itself, so the step goes towards the centre,
    // limited on each axis, while the heading returned is already that of the road.
    const Offset centre{CellCentre(x), CellCentre(y)};
    for (const std::uint16_t heading : headings) {
        if (isRoadAt(centre.X, centre.Y) && ProbeAdjacentCell(centre.X, centre.Y, heading, isRoadAt))
            return Leg{heading,
                       {std::clamp(centre.X - x, -distance, distance), std::clamp(centre.Y - y, -distance, distance)}};
    }
    return {};
}

Continuation RoadTravel::FindContinuation(int x, int y, std::uint16_t heading, bool backward, const IsRoad& isRoadAt)
{
    Continuation found{RoadSweep::None, heading};
    if (!IsCompassHeading(heading))
        return found;
    const int facing = backward ? HalfTurn : 0;
    const int ahead = heading + facing;
    const auto leadsOn = [&](int way) { return ProbeAdjacentCell(x, y, Wrap(way), isRoadAt); };
    if (leadsOn(ahead))
        return {RoadSweep::Turn, heading};
    // The way straight back is left out, so a dead end gives None. Small bends come first, and a
    // second way found makes a fork that keeps the first as its target.
    for (int side = CompassStep; side <= 3 * CompassStep; side += CompassStep) {
        for (const int way : {ahead + side, ahead - side}) {
            if (!leadsOn(way))
                continue;
            if (found.Sweep == RoadSweep::Turn)
                return {RoadSweep::Fork, found.Target};
            // Walking backwards adds the half turn a second time: facing 0, a road at 0xA000 gives
            // 0x12000, which wraps to 0x2000.
            found = {RoadSweep::Turn, Wrap(way + facing)};
        }
    }
    return found;
}

std::span<const Offset> RoadTravel::EngageCandidates(int xInCell, int yInCell)
{
    // Static, because the span returned refers to these arrays after the call.
    static constexpr Offset northEast[] = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    static constexpr Offset northWest[] = {{0, 0}, {-1, 1}, {0, 1}, {-1, 0}};
    static constexpr Offset southEast[] = {{0, 0}, {1, 0}, {0, -1}, {1, -1}};
    static constexpr Offset southWest[] = {{0, 0}, {-1, 0}, {-1, -1}, {0, -1}};
    if (yInCell >= HalfCell)
        return xInCell >= HalfCell ? northEast : northWest;
    return xInCell >= HalfCell ? southEast : southWest;
}

std::optional<Offset> RoadTravel::TryEngage(int x, int y, const IsRoad& isRoadAt)
{
    Require(isRoadAt);
    for (const Offset cell : EngageCandidates(Mod(x, CellSize), Mod(y, CellSize))) {
        const Offset centre{CellCentre(x) + cell.X * CellSize, CellCentre(y) + cell.Y * CellSize};
        if (isRoadAt(centre.X, centre.Y))
            return centre;
    }
    return {};
}

} // namespace Quillmere
