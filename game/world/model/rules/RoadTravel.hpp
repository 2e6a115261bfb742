#pragma once

#include <cstdint>
#include <functional>
#include <span>

/// How the party follows roads, which lead from cell centre to cell centre in eight directions. The caller says where
/// there is road. 65536 is a full turn: 0 looks north, 0x4000 west.
namespace Quillmere::RoadTravel {

using IsRoad = std::function<bool(int x, int y)>;

inline constexpr int CellSize = 1600;
inline constexpr int HalfCell = CellSize / 2;
inline constexpr int CompassStep = 0x2000;
inline constexpr int HalfTurn = 0x8000;

struct Offset {
    int X = 0;
    int Y = 0;

    bool operator==(const Offset&) const = default;
};

/// Whether this kind of ground is a road or a bridge.
constexpr bool IsRoadKind(int kind)
{
    return kind == 1 || kind == 2;
}
constexpr bool IsCompassHeading(int heading)
{
    return (heading & (CompassStep - 1)) == 0;
}
constexpr int CompassIndex(int heading)
{
    return heading >> 13 & 7;
}
constexpr std::uint16_t Wrap(int angle)
{
    return static_cast<std::uint16_t>(angle);
}
constexpr int Mod(int value, int by)
{
    return (value % by + by) % by;
}
constexpr int CellCentre(int value)
{
    return value - Mod(value, CellSize) + HalfCell;
}
constexpr bool IsOnCellCentre(int x, int y)
{
    return Mod(x, CellSize) == HalfCell && Mod(y, CellSize) == HalfCell;
}

/// How many steps lead from one cell to the next.
constexpr int TicksPerStep(int stepSize)
{
    return stepSize < 1 ? 0 : CellSize / stepSize;
}

/// Rounds a heading to the nearest multiple of `stride`, an angle.
std::uint16_t SnapToStride(std::uint16_t heading, int stride);

/// A move in the compass direction of the heading. A diagonal one goes the whole distance on both axes.
Offset AxisOffset(int heading, int distance);
/// The distance on each axis to the next cell centre along the heading. From a centre it is a whole cell.
int ToNextCentre(int heading, int x, int y);
/// Whether a place lies on a line that leads from cell to cell along the heading.
bool IsOnLatticeLine(int heading, int x, int y);
/// The last cell centre that the party has passed along the heading.
Offset ProbeOrigin(int x, int y, int heading);
/// Whether the road goes on from a cell's centre into the next cell. A diagonal road needs road on both sides of the
/// corner that it passes.
bool ProbeAdjacentCell(int x, int y, int heading, const IsRoad& isRoadAt);
/// Whether the road can be followed along a heading of the compass, from any place on it.
bool LeadsOn(int x, int y, std::uint16_t heading, const IsRoad& isRoadAt);

/// A step along a road.
struct Leg {
    std::uint16_t Heading = 0; // that of the road
    Offset Step;
};
/// A step of at most this distance along a heading of the compass. It ends at the next cell's centre, where the road
/// may turn.
std::optional<Leg> Follow(int x, int y, std::uint16_t heading, int distance, const IsRoad& isRoadAt);
/// The same for a party that can look anywhere: the road lies about where it looks. One that leads on only from the
/// centre of the party's cell counts, too, and the step goes to that centre.
std::optional<Leg> FollowFreely(int x, int y, std::uint16_t look, int distance, const IsRoad& isRoadAt);

enum class RoadSweep { None, Turn, Fork };

struct Continuation {
    RoadSweep Sweep{};
    std::uint16_t Target = 0; // the heading to take
};
/// Where the road goes on from a cell's centre: straight on if it can, else the only way within 135 degrees. Several
/// ways are a fork. With `backward` the party walks backwards; Target is still the way it faces.
Continuation FindContinuation(int x, int y, std::uint16_t heading, bool backward, const IsRoad& isRoadAt);

/// The cells in which a party looks for a road, as steps from its own cell: first that cell, then the three others at
/// the corner nearest to the party.
std::span<const Offset> EngageCandidates(int xInCell, int yInCell);
/// The centre of the first of `EngageCandidates` that has road.
std::optional<Offset> TryEngage(int x, int y, const IsRoad& isRoadAt);

} // namespace Quillmere::RoadTravel
