/*
 * Turns boxes, borders, polygons and strokes into triangles whose edges fade over one pixel, by
 * pairing corners of full colour with corners of alpha 0. Each function appends to the given
 * Shape, so indices start from the corners already there and several shapes can share one. Boxes
 * and polygons are a fan with a soft rim; borders and strokes are a Band, built rib by rib in the
 * order in which it runs. Lengths are in pixels, as the half pixel of Soft takes for granted.
 */
#include "engine/ui/drawing/Shapes.hpp"

#include "engine/base/Numbers.hpp"

#include <numbers>

namespace Quillmere::Ui {

namespace {
constexpr float Soft = 0.5f; // edges fade from half a pixel inside to half a pixel outside
constexpr float Pi = std::numbers::pi_v<float>;

Pixel Clear(Pixel color)
{
    // Keeps the colour and drops only the alpha, so the fade does not darken towards black.
    return {color.r, color.g, color.b, 0};
}

Pixel Between(Pixel a, Pixel b)
{
    // Takes ints, so the sum can't overflow a byte; halves round up, so 0 and 255 give 128.
    const auto middle = [](int x, int y) { return static_cast<std::uint8_t>((x + y + 1) / 2); };
    return {middle(a.r, b.r), middle(a.g, b.g), middle(a.b, b.b), middle(a.a, b.a)};
}

/// How many lines an arc needs to look round. Radii larger than any screen need no more.
int Steps(float radius, float angle)
{
    // The count grows with the root of the radius: a quarter circle of radius 10 needs 1.57 * 5 =
    // 7.85, so 8 lines.
    return std::clamp(Ceiling(angle * std::sqrt(std::max(radius, 0.5f) / 0.4f)), 1, 250);
}

Vec2 Around(float angle)
{
    return {std::cos(angle), std::sin(angle)};
}

Vec2 Across(Vec2 direction)
{
    // A quarter turn: {1, 0} becomes {0, 1}, which is down where y counts downwards.
    return {-direction.y, direction.x};
}

std::uint32_t Add(Shape& shape, Vec2 place, Pixel color)
{
    shape.corners.push_back({place, color});
    return static_cast<std::uint32_t>(shape.corners.size()) - 1;
}

void AddTriangle(Shape& shape, std::uint32_t a, std::uint32_t b, std::uint32_t c)
{
    shape.indices.insert(shape.indices.end(), {a, b, c});
}

/// A band with two soft edges. Each rib crosses it with four corners: clear, full, full, clear.
class Band {
public:
    explicit Band(Shape& shape) : _shape(shape) {}

    // Joins the rib to the one before with three strips of two triangles. The first rib of a band
    // must pass false, as there is no earlier rib to join; false later on starts a separate piece.
    void AddRib(const std::array<Vec2, 4>& places, Pixel color, bool connected = true)
    {
        const std::uint32_t first = Add(_shape, places[0], Clear(color));
        Add(_shape, places[1], color);
        Add(_shape, places[2], color);
        Add(_shape, places[3], Clear(color));
        for (std::uint32_t i = 0; connected && i < 3; i++) {
            AddTriangle(_shape, _last + i, _last + i + 1, first + i);
            AddTriangle(_shape, _last + i + 1, first + i, first + i + 1);
        }
        _last = first;
    }

private:
    Shape& _shape;
    std::uint32_t _last = 0;
};

/// The outline of a rounded box. Each corner is an arc, clockwise from 0 to 1.
struct Outline {
    Rect box;
    Radii radii;

    Outline Inset(const Sides<float>& by) const
    {
        const auto [left, top, right, bottom] = by;
        Outline inner{{box.x + left, box.y + top, box.width - left - right, box.height - top - bottom}, radii};
        const std::array<Vec2, 4> less{Vec2{left, top}, {right, top}, {right, bottom}, {left, bottom}};
        for (std::size_t i = 0; i < 4; i++) {
            Vec2& radius = inner.radii[i];
            // A radius of 8 inside sides of 3 becomes 5; inside sides of 8 the corner turns sharp.
            // The test against 0 keeps a sharp corner sharp when a negative inset enlarges the
            // box.
            radius = radius.x > less[i].x && radius.y > less[i].y && radius.x > 0 ? radius - less[i] : Vec2{};
        }
        return inner;
    }
    Outline Inset(float by) const { return Inset(Sides<float>{by, by, by, by}); }

    // Corners count clockwise from the top left. Corner 0 starts at the angle Pi, its leftmost
    // point, and ends at its topmost one. With a radius of 0 every part gives the corner itself.
    Vec2 Point(std::size_t corner, float part) const
    {
        const Vec2 radius = radii[corner];
        const bool right = corner == 1 || corner == 2, bottom = corner >= 2;
        const Vec2 centre{right ? box.Right() - radius.x : box.x + radius.x,
                          bottom ? box.Bottom() - radius.y : box.y + radius.y};
        return centre + Around(Pi + Pi / 2 * (static_cast<float>(corner) + part)) * radius;
    }
};

int CornerSteps(Vec2 radius)
{
    return radius.x > 0 && radius.y > 0 ? Steps(std::max(radius.x, radius.y), Pi / 2) : 0;
}

/// How far along a corner's arc a step lies; a sharp corner has one step, in its middle.
float Part(int step, int steps)
{
    return steps > 0 ? static_cast<float>(step) / static_cast<float>(steps) : 0.5f;
}
} // namespace

void Shape::Clear()
{
    corners.clear();
    indices.clear();
}

Radii Fitted(Radii radii, const Rect& box)
{
    float by = 1;
    // The smallest factor is used for all corners, so their proportions stay. Radii of 80 and 40
    // on a side of 100 are multiplied by 100 / 120 and become about 67 and 33. Dividing only when
    // they don't fit also avoids 0 / 0.
    const auto fit = [&](float a, float b, float room) { by = a + b > room ? std::min(by, room / (a + b)) : by; };
    fit(radii[0].x, radii[1].x, box.width);
    fit(radii[3].x, radii[2].x, box.width);
    fit(radii[0].y, radii[3].y, box.height);
    fit(radii[1].y, radii[2].y, box.height);
    for (Vec2& radius : radii)
        radius = radius * by;
    return radii;
}

void AddBox(Shape& shape, const Rect& box, const Radii& radii, Pixel color)
{
    const Outline outline{box, radii};
    const Outline clear = outline.Inset(-Soft);
    // Limited to half the box, so one narrower than a pixel shrinks to a line instead of turning
    // inside out.
    const Outline full = outline.Inset(std::min({Soft, box.width / 2, box.height / 2}));
    const auto first = static_cast<std::uint32_t>(shape.corners.size());
    for (std::size_t corner = 0; corner < 4; corner++) {
        // Taken from the given radii for both outlines, so their corners pair up even where the
        // inset made one sharp.
        const int steps = CornerSteps(radii[corner]);
        for (int i = 0; i <= steps; i++) {
            Add(shape, clear.Point(corner, Part(i, steps)), Ui::Clear(color));
            Add(shape, full.Point(corner, Part(i, steps)), color);
        }
    }
    const auto end = static_cast<std::uint32_t>(shape.corners.size());
    for (std::uint32_t here = first; here < end; here += 2) {
        const std::uint32_t next = here + 2 < end ? here + 2 : first;
        AddTriangle(shape, here, here + 1, next);
        AddTriangle(shape, here + 1, next, next + 1);
        // A fan from the first full corner, which works because a rounded box is convex. Its first
        // and last triangles have no area.
        AddTriangle(shape, first + 1, here + 1, next + 1);
    }
}

void AddBorder(Shape& shape, const Rect& box, const Sides<float>& widths, const Radii& radii,
               const Sides<Pixel>& colors)
{
    const Outline outer{box, radii};
    const Outline inner = outer.Inset(widths);
    const std::array<Outline, 4> lines{outer.Inset(-Soft), outer.Inset(Soft), inner.Inset(-Soft), inner.Inset(Soft)};
    Band band(shape);
    const auto rib = [&](std::size_t corner, float part, Vec2 shift, Pixel color, bool connected) {
        std::array<Vec2, 4> places;
        for (std::size_t i = 0; i < 4; i++)
            places[i] = lines[i].Point(corner, part) + shift;
        // With a width of 0.5, the full edges would lie at 0.5 and 0 from the outside and cross.
        // Both move to the middle, 0.25, and the band is only its two fades.
        if (Dot(places[2] - places[1], places[3] - places[0]) < 0) // thinner than a pixel
            places[1] = places[2] = (places[1] + places[2]) / 2;
        band.AddRib(places, color, connected);
    };

    // Each side runs from the middle of one corner to the middle of the next. Where colours meet, they blend over the
    // width of a pixel.
    for (std::size_t side = 0; side < 4; side++) {
        if (widths[side] <= 0)
            continue;
        // Sides run clockwise from the left one, which goes up. On a diagonal seam, 0.71 along the
        // side is half a pixel across the seam; with the neighbour's half, the blend is one pixel
        // wide.
        const Vec2 along = Around(Pi / 2 * (static_cast<float>(side) - 1)) * (Soft * std::numbers::sqrt2_v<float>);
        const std::size_t from = (side + 3) % 4, to = side; // corners
        const auto meet = [&](std::size_t corner, std::size_t other, bool begins) {
            // A neighbour without width or of the same colour needs no blend.
            const bool blends = widths[other] > 0 && colors[other] != colors[side];
            const Pixel mixed = Between(colors[side], colors[other]);
            if (blends && begins)
                rib(corner, 0.5f, {}, mixed, false);
            // At the beginning this rib joins the mixed one, if there is one, and otherwise starts
            // the band. Both sides compute the same mixed colour, so no edge shows between them.
            rib(corner, 0.5f, blends ? along * (begins ? 1.f : -1.f) : Vec2{}, colors[side], !begins || blends);
            if (blends && !begins)
                rib(corner, 0.5f, {}, mixed, true);
        };
        meet(from, (side + 3) % 4, true);
        for (int i = 0, steps = CornerSteps(radii[from]); i <= steps && steps > 0; i++) {
            // Only the half of the arc that belongs to this side. With 8 steps, this corner gives
            // ribs 5 to 8 and the next one 0 to 3; `meet` adds the middle, 4. Sharp corners have
            // the middle alone.
            if (i * 2 > steps)
                rib(from, Part(i, steps), {}, colors[side], true);
        }
        for (int i = 0, steps = CornerSteps(radii[to]); i * 2 < steps; i++)
            rib(to, Part(i, steps), {}, colors[side], true);
        meet(to, (side + 1) % 4, false);
    }
}

void AddPolygon(Shape& shape, std::span<const Vec2> points, Pixel color)
{
    const std::size_t count = points.size();
    if (count < 3)
        return;
    float area = 0;
    Vec2 centre;
    for (std::size_t i = 0; i < count; i++) {
        const Vec2 a = points[i], b = points[(i + 1) % count];
        // Twice the signed area. Only its sign is used, to find which way is out, so points may
        // run either way round.
        area += a.x * b.y - b.x * a.y;
        centre += a / static_cast<float>(count);
    }
    const float outwards = area > 0 ? -1.f : 1.f;
    const auto first = static_cast<std::uint32_t>(shape.corners.size());
    for (std::size_t i = 0; i < count; i++) {
        const Vec2 here = points[i];
        const Vec2 before = Across(Normalized(here - points[(i + count - 1) % count]));
        const Vec2 after = Across(Normalized(points[(i + 1) % count] - here));
        // Moves the corner with both edges, but not endlessly where they are nearly parallel.
        const Vec2 out = (before + after) / std::max(0.25f, 1 + Dot(before, after)) * (outwards * Soft);
        // Keeps the inner corner from passing the centre in a tiny polygon; the small number
        // avoids dividing by 0.
        const float room = Quillmere::Length(here - centre) / std::max(Quillmere::Length(out), 1e-6f);
        Add(shape, here + out, Clear(color));
        Add(shape, here - out * std::min(1.f, room), color);
    }
    for (std::uint32_t i = 0; i < count; i++) {
        const std::uint32_t here = first + 2 * i, next = i + 1 < count ? here + 2 : first;
        AddTriangle(shape, here, here + 1, next);
        AddTriangle(shape, here + 1, next, next + 1);
        // The fan fills the inside correctly only if the polygon is convex.
        AddTriangle(shape, first + 1, here + 1, next + 1);
    }
}

namespace {
/// A line of one width, drawn point by point.
class Stroke {
public:
    // A width of 4 is full to 1.5 from the middle and clear from 2.5. The width must be at least
    // 1, or `_full` would be negative; AddStroke sees to that.
    Stroke(Shape& shape, float width, Pixel color)
        : _shape(shape), _band(shape), _color(color), _full(width / 2 - Soft), _clear(width / 2 + Soft)
    {
    }

    void Begin(Vec2 at, Vec2 direction) { Rib(at, Across(direction), Across(direction), _color, false); }
    void End(Vec2 at, Vec2 direction) { Rib(at, Across(direction), Across(direction), _color); }

    // Fades over the pixel around the end, as the long edges do, so the line has its given length
    // at half strength.
    void BeginButt(Vec2 at, Vec2 direction)
    {
        const Vec2 across = Across(direction);
        Rib(at - direction * Soft, across, across, Clear(_color), false);
        Rib(at + direction * Soft, across, across, _color);
    }
    void EndButt(Vec2 at, Vec2 direction)
    {
        const Vec2 across = Across(direction);
        Rib(at - direction * Soft, across, across, _color);
        Rib(at + direction * Soft, across, across, Clear(_color));
    }

    /// Adds half a disc behind a point, as seen along the direction.
    void Round(Vec2 at, Vec2 direction)
    {
        // Half a turn from one side to the other, by way of the back: for {1, 0} from 90 to 270
        // degrees.
        const float start = std::atan2(direction.y, direction.x) + Pi / 2;
        const int steps = Steps(_clear, Pi);
        const auto first = static_cast<std::uint32_t>(_shape.corners.size());
        for (int i = 0; i <= steps; i++) {
            const Vec2 out = Around(start + Pi * Part(i, steps));
            const std::uint32_t clear = Add(_shape, at + out * _clear, Clear(_color));
            Add(_shape, at + out * _full, _color);
            if (i == 0)
                continue;
            // Each step adds two corners, so `clear - 2` and `clear - 1` are those of the step
            // before.
            AddTriangle(_shape, clear - 2, clear - 1, clear);
            AddTriangle(_shape, clear - 1, clear, clear + 1);
            AddTriangle(_shape, first + 1, clear - 1, clear + 1);
        }
    }

    /// Adds a corner: round on the outside, sharp on the inside. `room` is the shorter line's length.
    void Join(Vec2 at, Vec2 from, Vec2 to, float room)
    {
        const Vec2 before = Across(from), after = Across(to);
        const float turn = std::atan2(Dot(before, to), Dot(from, to)); // positive: towards Across
        // The point where both inner edges meet, in units of the half width: for {1, 0} turning to
        // {0, 1} it is {-1, 1}. The lower limit avoids dividing by 0 when the line turns straight
        // back.
        Vec2 inside = (before + after) / std::max(1e-3f, 1 + Dot(before, after));
        // The inner point must not reach past the shorter line. With `_clear` 2.5 and `room` 6 the
        // limit is 2.6, or 6.5 pixels: the diagonal of a 6 by 2.5 rectangle.
        const float longest = std::sqrt(1 + room * room / (_clear * _clear));
        inside = inside * std::min(1.f, longest / std::max(1.f, Quillmere::Length(inside)));
        const int steps = Steps(_clear, std::abs(turn));
        const float start = std::atan2(before.y, before.x);
        for (int i = 0; i <= steps; i++) {
            const Vec2 outside = Around(start + turn * Part(i, steps));
            // Rib adds its first offset and subtracts its second, so the inside comes first when
            // the line turns towards Across and second when it turns away. The inner point stays
            // while the outer one goes round.
            turn > 0 ? Rib(at, inside, outside, _color) : Rib(at, outside, inside, _color);
        }
    }

private:
    void Rib(Vec2 at, Vec2 left, Vec2 right, Pixel color, bool connected = true)
    {
        _band.AddRib({at + left * _clear, at + left * _full, at - right * _full, at - right * _clear}, color,
                     connected);
    }

    Shape& _shape;
    Band _band;
    Pixel _color;
    float _full, _clear;
};
} // namespace

void AddStroke(Shape& shape, std::span<const Vec2> given, bool closed, float width, Cap cap, Pixel color)
{
    std::vector<Vec2> points;
    for (const Vec2 point : given) {
        // Points that nearly coincide are dropped, because a line between them would have no
        // usable direction.
        if (points.empty() || Quillmere::Length(point - points.back()) > 1e-3f)
            points.push_back(point);
    }
    // The corners A, B, C become M, B, C, A, M, where M is the middle of A and B. So each corner
    // gets a join, and the seam lies on a straight piece. Fewer than three points are drawn as an
    // open line.
    if (closed && points.size() > 2) { // begins and ends in the middle of its first line
        // The path may repeat its first point at the end; the copy would make a line of no length.
        if (Quillmere::Length(points.front() - points.back()) <= 1e-3f)
            points.pop_back();
        const Vec2 middle = (points[0] + points[1]) / 2;
        points.push_back(points[0]);
        points[0] = middle;
        points.push_back(middle);
    } else {
        closed = false;
    }

    Stroke stroke(shape, std::max(1.f, width), color);
    if (points.size() < 2) {
        // A lone point becomes a dot made of two half discs; with butt ends it draws nothing.
        if (!points.empty() && cap == Cap::Round) {
            stroke.Round(points[0], {1, 0});
            stroke.Round(points[0], {-1, 0});
        }
        return;
    }
    const auto direction = [&](std::size_t i) { return Normalized(points[i + 1] - points[i]); };
    const auto length = [&](std::size_t i) { return Quillmere::Length(points[i + 1] - points[i]); };
    const std::size_t last = points.size() - 1;
    const Vec2 first = direction(0), end = direction(last - 1);
    if (!closed && cap == Cap::Round)
        stroke.Round(points[0], first);
    // A closed line starts at full strength, since its end meets it there; a round cap covers the
    // start with its half disc.
    closed || cap == Cap::Round ? stroke.Begin(points[0], first) : stroke.BeginButt(points[0], first);
    for (std::size_t i = 1; i < last; i++)
        stroke.Join(points[i], direction(i - 1), direction(i), std::min(length(i - 1), length(i)));
    closed || cap == Cap::Round ? stroke.End(points[last], end) : stroke.EndButt(points[last], end);
    // Round draws behind its direction, so the end is turned about to put the half disc beyond the
    // last point.
    if (!closed && cap == Cap::Round)
        stroke.Round(points[last], -end);
}

} // namespace Quillmere::Ui
