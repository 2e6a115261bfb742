/*
 * Converts between board points, scene places and places in the picture, and searches for the
 * camera distance that shows the whole board. The conversions rest on AxesNow, which derives the
 * board's axes from the placement at each call. FitWholeBoard tries out Pose at many distances and
 * leaves its choice in Lowered, which Pose and PitchForHorizon read through LiftDegrees. It
 * therefore has to run before the poses that are to match its distance.
 */
#include "game/combat/staging/BoardFraming.hpp"

#include "game/records/world/OrvCoordinateConverter.hpp"

#include <numbers>

namespace Quillmere {

static float Degrees(float tangent)
{
    return std::atan(tangent) * 180 / std::numbers::pi_v<float>;
}

/// Measures far from the party, since places are rounded to whole units, which would make a gliding camera tremble.
auto BoardFraming::AxesNow() const -> Axes
{
    constexpr int far = 10000; // world units, enough for a direction
    const auto place = [this](CombatArenaPlacement::Offset offset) {
        const auto [x, y] = Board.PointAt(offset);
        return OrvCoordinateConverter::ConvertPosition(static_cast<int>(x), static_cast<int>(y), 0);
    };
    const Vec3 party = place({});
    // Dividing by the distance also shrinks the rounding: one unit off at the far end is 1/10000
    // of a unit in the axis.
    return {party, (place({far, 0}) - party) / far, (place({0, far}) - party) / far};
}

Vec3 BoardFraming::PlaceOf(Vec2 point, float height) const
{
    const auto [party, right, forward] = AxesNow();
    return party + right * point.x + forward * point.y + Vec3{0, height / OrvCoordinateConverter::WorldScale, 0};
}

// The axes aren't of length 1 in the scene, so each share is divided by the square of its axis.
// With an axis 0.5 long, a point 10 units to the right gives 2.5 / 0.25 = 10. This needs Right and
// Forward to be at right angles.
Vec2 BoardFraming::PointUnder(Vec3 place) const
{
    const auto [party, right, forward] = AxesNow();
    const Vec3 way = place - party;
    return {Dot(way, right) / Dot(right, right), Dot(way, forward) / Dot(forward, forward)};
}

/// How far the camera is turned down, so that its target is in the middle of the free part.
float BoardFraming::LiftDegrees(const Camera& lens) const
{
    // Counted in half heights from the picture's middle, which is why Lowered is doubled. With
    // Bottom 0.25, Top 1 and Lowered 0, the target belongs 0.25 half heights above the middle.
    return Degrees((Bottom + Top - 2 * Lowered - 1) * lens.HalfHeight());
}

Camera BoardFraming::Pose(const Camera& lens, const ArenaOrbit& orbit) const
{
    const Vec3 eye = orbit.EyePosition();
    Camera posed = lens;
    posed.position = PlaceOf({eye.x, eye.z}, eye.y);
    posed.rotation = Quaternion::Looking(PlaceOf(orbit.Centre()) - posed.position) *
                     Quaternion::Around({1, 0, 0}, LiftDegrees(lens));
    return posed;
}

// The lift is subtracted because Pose adds it again. A `fromTop` of 0.25 lies half a HalfHeight
// above the middle, 0.5 in the middle itself.
float BoardFraming::PitchForHorizon(const Camera& lens, float fromTop) const
{
    return Degrees((1 - 2 * fromTop) * lens.HalfHeight()) - LiftDegrees(lens);
}

static bool IsWithin(Vec3 seen, Vec2 least, Vec2 most)
{
    // A place behind the camera could still have x and y within the limits, so the depth is tested
    // as well.
    return seen.z > 0 && seen.x >= least.x && seen.x <= most.x && seen.y >= least.y && seen.y <= most.y;
}

bool BoardFraming::Shows(const Camera& lens, Vec2 point, Vec2 margin) const
{
    return IsWithin(lens.ToView(PlaceOf(point)), Vec2{0, Bottom} + margin, Vec2{1, Top} - margin);
}

std::optional<Vec2> BoardFraming::PointAt(const Camera& lens, Vec2 place) const
{
    constexpr float flat = 1e-6f;
    const Ray ray = lens.ThroughView(place);
    // Follows the ray to the scene's plane y = 0. From a height of 10, a slope of -0.5 meets it at
    // 20, while 0.5 gives -20 and so the sky. A nearly level ray counts as sky, too, before it can
    // divide by almost nothing.
    const float distance = std::abs(ray.along.y) < flat ? 0 : -ray.from.y / ray.along.y;
    return distance > 0 ? std::optional(PointUnder(ray.from + ray.along * distance)) : std::nullopt;
}

float BoardFraming::FitWholeBoard(const Camera& lens, const std::array<Vec2, 4>& corners, Vec2 margin, float tall,
                                  const std::function<ArenaOrbit(float)>& at)
{
    constexpr float any = 1e6f;
    // The first and the last corner have to be opposite ones, or this isn't the middle and the
    // heads below move the wrong way.
    const Vec2 middle = (corners.front() + corners.back()) / 2;
    const float half = static_cast<float>(Board.CellSize) / 2;
    std::array<Vec3, 4> edges, heads;
    for (std::size_t i = 0; i < corners.size(); i++) {
        const Vec2 corner = corners[i], inwards = middle - corner;
        edges[i] = PlaceOf(corner);
        // Half a cell inwards along both axes is the centre of the corner cell, where a fighter
        // stands.
        heads[i] = PlaceOf(corner + Vec2{std::copysign(half, inwards.x), std::copysign(half, inwards.y)}, tall);
    }
    const auto distanceFor = [&](const std::array<Vec3, 4>& places, Vec2 least, Vec2 most) {
        // Halves the range 40 times, on the condition that what fits at one distance also fits
        // farther away. The result is the side that fits, or 200000 when nothing did.
        float tooNear = 100, enough = 200000;
        for (int i = 0; i < 40; i++) {
            const float distance = (tooNear + enough) / 2;
            const Camera posed = Pose(lens, at(distance));
            const bool fits =
                std::ranges::all_of(places, [&](Vec3 place) { return IsWithin(posed.ToView(place), least, most); });
            (fits ? enough : tooNear) = distance;
        }
        return enough;
    };
    const auto forBoard = [&] { return distanceFor(edges, Vec2{0, Bottom} + margin, Vec2{1, Top} - margin); };
    const auto forHeads = [&] { return distanceFor(heads, {-any, -any}, {any, HeadsTop}); };

    Lowered = 0;
    if (forHeads() > forBoard()) { // it is largest when it needs all the room, above and below
        // Lowering the board gives heads more room and its near edge less, so the two distances
        // approach each other. The search stops near the point where they are equal. Both are
        // measured anew each time, since Pose depends on Lowered.
        float tooHigh = 0, tooLow = (Top - Bottom) / 2;
        for (int i = 0; i < 12; i++) {
            Lowered = (tooHigh + tooLow) / 2;
            (forHeads() > forBoard() ? tooHigh : tooLow) = Lowered;
        }
    }
    return std::max(forHeads(), forBoard());
}

} // namespace Quillmere
