/*
 * Keeps a model as a list of stretched and turned balls, and makes shaded pixels of them in
 * DrawOn. It turns a copy of the lumps to the viewer, lets Press keep the nearest one at each
 * point of a surface finer than the picture, lights the points with LightAt and sums them up as
 * pixels with Gather. The outline and the shades at jumps in depth come last, since they look at
 * finished neighbouring pixels. Ball, Limb and Add only collect lumps.
 */
#include "sample/art/Clay.hpp"

#include "engine/base/Numbers.hpp"
#include "sample/art/Tone.hpp"

namespace Quillmere::Sample {

namespace {

constexpr int Fine = 3; // points for each pixel, across and down
constexpr float PixelStretch = 1.2f;
// So far back that the first lump pressed at a point wins, and that an empty pixel can be told
// from a covered one.
constexpr float Nothing = -1e9f;

/// The visible surface, with more points than the picture has pixels.
struct Surface {
    int width = 0;
    int height = 0;
    float across = 0; // points a unit
    float down = 0;
    std::vector<float> depth; // how near each point is to us
    // Null where no lump was pressed. Otherwise it points into DrawOn's copy of the lumps, which
    // must not move or grow while the surface is in use.
    std::vector<const Glaze*> glaze;

    std::size_t Index(int x, int y) const { return static_cast<std::size_t>(y * width + x); }
    bool Has(int x, int y) const { return x >= 0 && y >= 0 && x < width && y < height && glaze[Index(x, y)]; }
};

/// Half the width and height of a ball in the picture.
Vec2 Reach(const Affine& ball)
{
    // Each length takes one coordinate from all three axes, so it holds for turned balls, too:
    // radii 2 and 1 turned by 45 degrees in the picture reach sqrt(2 + 0.5), about 1.58, to the
    // side.
    return {Length(Vec3{ball.x.x, ball.y.x, ball.z.x}), Length(Vec3{ball.x.y, ball.y.y, ball.z.y})};
}

/// Adds a ball. The surface keeps the nearest thing at each point.
void Press(Surface& surface, const Affine& ball, const Glaze& glaze, Vec2 foot)
{
    // In the ball's own space it is a sphere of radius 1, and a line of sight stays straight.
    const Affine inverse = ball.Inverse();
    const Vec3 sight = inverse.Direction({0, 0, 1});
    // A hit is where point + depth * sight has length 1. Squared, that is a * depth * depth + 2 *
    // b * depth + Dot(point, point) - 1 = 0, and it can't be solved by dividing if a is 0.
    const float a = Dot(sight, sight);
    if (a == 0)
        return;
    const Vec2 reach = Reach(ball);
    // Only the ball's own box is searched, cut to the surface. Rows run down while y runs up, so
    // the top row comes from the highest y.
    const int left = std::max(0, Floor(foot.x + (ball.place.x - reach.x) * surface.across));
    const int right = std::min(surface.width - 1, Ceiling(foot.x + (ball.place.x + reach.x) * surface.across));
    const int top = std::max(0, Floor(foot.y - (ball.place.y + reach.y) * surface.down));
    const int bottom = std::min(surface.height - 1, Ceiling(foot.y - (ball.place.y - reach.y) * surface.down));
    for (int y = top; y <= bottom; y++) {
        for (int x = left; x <= right; x++) {
            // The line of sight goes through the middle of the point and starts at z = 0, so the
            // depth found below is the z of the hit.
            const Vec3 point = inverse.Point({(static_cast<float>(x) + 0.5f - foot.x) / surface.across,
                                              (foot.y - static_cast<float>(y) - 0.5f) / surface.down, 0});
            const float b = Dot(point, sight);
            const float inside = b * b - a * (Dot(point, point) - 1);
            if (inside <= 0)
                continue;
            // The larger of the two solutions, since z runs towards us; the other is the back of
            // the ball.
            float depth = (std::sqrt(inside) - b) / a;
            const std::size_t i = surface.Index(x, y);
            const float before = surface.depth[i];
            if (surface.glaze[i] && surface.glaze[i]->ramp == glaze.ramp) {
                // Where two pieces of one colour meet, the seam is rubbed smooth.
                constexpr float seam = 0.16f;
                const float apart = std::abs(depth - before);
                // The added bulge is 0.04 where both depths are equal, 0.01 where they are 0.08
                // apart, and nothing from 0.16 on, so the seam fades out without a step.
                depth = std::max(depth, before) + (apart < seam ? (seam - apart) * (seam - apart) / (4 * seam) : 0.f);
                surface.depth[i] = depth;
                // At equal depths the bulge alone is seam / 4. With this margin, the new lump's
                // lift and shine take over only where it lies in front.
                if (depth > before + seam / 4)
                    surface.glaze[i] = &glaze;
            } else if (depth > before) {
                surface.depth[i] = depth;
                surface.glaze[i] = &glaze;
            }
        }
    }
}

/// The slope of the surface along one axis; edges of things don't count.
float Slope(const Surface& surface, int x, int y, int dx, int dy)
{
    constexpr float edge = 0.35f;
    const float here = surface.depth[surface.Index(x, y)];
    float sum = 0;
    int count = 0;
    for (const int side : {-1, 1}) {
        if (!surface.Has(x + side * dx, y + side * dy))
            continue;
        const float step = surface.depth[surface.Index(x + side * dx, y + side * dy)] - here;
        if (std::abs(step) < edge) {
            // The step to the left or upper side is measured backwards, so its sign is turned
            // before both are averaged.
            sum += step * static_cast<float>(side);
            count++;
        }
    }
    // A point without a usable neighbour counts as flat.
    return count ? sum / static_cast<float>(count) : 0;
}

// Needs a covered point and a lamp of length 1. A plain surface that faces us gets 0.24 + 0.66 *
// 0.54, about 0.60, from the default lamp.
float LightAt(const Surface& surface, int x, int y, Vec3 lamp)
{
    const Vec3 glint = Normalized(lamp + Vec3{0, 0, 1});
    const Glaze& glaze = *surface.glaze[surface.Index(x, y)];
    // Slopes a point become slopes a unit. The second keeps its sign because rows grow downwards
    // and y upwards.
    const Vec3 normal =
        Normalized(Vec3{-Slope(surface, x, y, 1, 0) * surface.across, Slope(surface, x, y, 0, 1) * surface.down, 1});
    float light = 0.24f + 0.66f * std::max(0.f, Dot(normal, lamp)) + 0.10f * normal.y + glaze.lift;
    // The high power keeps the spot small: where normal and glint have a product of 0.9, only
    // about 0.08 of the shine is left.
    if (glaze.shine > 0)
        light += glaze.shine * std::pow(std::max(0.f, Dot(normal, glint)), 24.f);
    return light;
}

/// One pixel of the picture: what most of its points show, and how bright that is.
struct Spot {
    const Glaze* glaze = nullptr;
    float light = 0;
    float depth = Nothing;
};

// Points are counted by ramp rather than by glaze, since pieces of one ramp can differ in lift and
// shine.
Spot Gather(const Surface& surface, const std::vector<float>& light, int column, int row)
{
    struct Share {
        Ramp ramp;
        int count;
    };
    std::array<Share, Fine * Fine> shares;
    std::size_t kinds = 0;
    int covered = 0;
    for (int i = 0; i < Fine * Fine; i++) {
        const Glaze* glaze = surface.glaze[surface.Index(column * Fine + i % Fine, row * Fine + i / Fine)];
        if (!glaze)
            continue;
        covered++;
        const auto end = shares.begin() + static_cast<std::ptrdiff_t>(kinds);
        const auto share = std::find_if(shares.begin(), end, [&](const Share& s) { return s.ramp == glaze->ramp; });
        if (share == end)
            shares[kinds++] = {glaze->ramp, 1};
        else
            share->count++;
    }
    // At least five of the nine points must be covered. This also makes sure that there is a ramp
    // to choose and a count to divide by.
    if (covered * 2 < Fine * Fine)
        return {};
    // In a tie, the ramp met first wins.
    const Ramp most = std::max_element(shares.begin(), shares.begin() + static_cast<std::ptrdiff_t>(kinds),
                                       [](const Share& a, const Share& b) { return a.count < b.count; })
                          ->ramp;
    Spot spot;
    int count = 0;
    for (int i = 0; i < Fine * Fine; i++) {
        const std::size_t index = surface.Index(column * Fine + i % Fine, row * Fine + i / Fine);
        if (!surface.glaze[index] || surface.glaze[index]->ramp != most)
            continue;
        // The last matching glaze stays, which is enough: DrawOn takes only its ramp, and lift and
        // shine are already in the light.
        spot.glaze = surface.glaze[index];
        spot.light += light[index];
        spot.depth = std::max(spot.depth, surface.depth[index]);
        count++;
    }
    spot.light /= static_cast<float>(count);
    return spot;
}

} // namespace

// Where lumps of different ramps have the same depth, the one added first stays visible.
Clay& Clay::Ball(Vec3 centre, Vec3 radii, Glaze glaze, const Quaternion& turned)
{
    _lumps.push_back({Affine::Of(centre, turned, radii), glaze});
    return *this;
}

Clay& Clay::Limb(Vec3 from, Vec3 to, float thick, float thin, Glaze glaze)
{
    const float length = Length(to - from);
    // Balls stand less than half the thinner radius apart, so that they look like one stick. A
    // length of 0.85 with a thin end of 0.07 gives 0.85 / 0.0315, rounded up to 27 steps and thus
    // 28 balls. Both thicknesses must be above 0.
    const int balls = std::max(2, Ceiling(length / (std::min(thick, thin) * 0.45f)));
    for (int i = 0; i <= balls; i++) {
        const float share = static_cast<float>(i) / static_cast<float>(balls);
        Ball(from + (to - from) * share, std::lerp(thick, thin, share), glaze);
    }
    return *this;
}

Clay& Clay::Add(const Clay& other, const Affine& moved)
{
    // The lump's own shape applies first, then the move, so the whole of the other model moves as
    // one piece.
    for (const Lump& lump : other._lumps)
        _lumps.push_back({moved * lump.shape, lump.glaze});
    return *this;
}

// Measures the model before any view turns or tilts it. An empty model gives infinity.
float Clay::Lowest() const
{
    float lowest = std::numeric_limits<float>::infinity();
    for (const Lump& lump : _lumps)
        lowest = std::min(lowest, lump.shape.place.y - Reach(lump.shape).y);
    return lowest;
}

void Clay::DrawOn(Picture& picture, const View& view) const
{
    // The turn comes first and the tilt second, so the model spins about its own upright axis
    // whatever the tilt.
    const Affine seen =
        Affine::Of({}, Quaternion::Around({1, 0, 0}, view.tilt) * Quaternion::Around({0, 1, 0}, view.turn), {1, 1, 1});
    const float across = view.scale * PixelStretch;
    Vec2 low{1e9f, 1e9f}; // the corners of what the model can touch, in pixels
    Vec2 high{-1e9f, -1e9f};
    std::vector<Lump> lumps = _lumps;
    for (Lump& lump : lumps) {
        lump.shape = seen * lump.shape;
        const Vec2 middle{view.foot.x + lump.shape.place.x * across, view.foot.y - lump.shape.place.y * view.scale};
        const Vec2 reach = Reach(lump.shape);
        low = {std::min(low.x, middle.x - reach.x * across), std::min(low.y, middle.y - reach.y * view.scale)};
        high = {std::max(high.x, middle.x + reach.x * across), std::max(high.y, middle.y + reach.y * view.scale)};
    }
    const int left = std::max(0, Floor(low.x) - 1); // one pixel more for the outline
    const int top = std::max(0, Floor(low.y) - 1);
    const int width = std::min(picture.width, Ceiling(high.x) + 1) - left;
    const int height = std::min(picture.height, Ceiling(high.y) + 1) - top;
    // Also ends the drawing of an empty model, whose corners are still the wrong way round, and of
    // one that lies outside the picture.
    if (width <= 0 || height <= 0)
        return;

    Surface surface{.width = width * Fine, .height = height * Fine, .across = across * Fine, .down = view.scale * Fine};
    surface.depth.assign(static_cast<std::size_t>(surface.width * surface.height), Nothing);
    surface.glaze.assign(surface.depth.size(), nullptr);
    // Moves the origin from the picture to the corner of the box, then counts in points instead of
    // pixels.
    const Vec2 foot = (view.foot - Vec2{static_cast<float>(left), static_cast<float>(top)}) * static_cast<float>(Fine);
    for (const Lump& lump : lumps)
        Press(surface, lump.shape, lump.glaze, foot);

    const Vec3 lamp = Normalized(view.light);
    std::vector<float> light(surface.depth.size());
    // Waits until all lumps are pressed, since the slopes need the final depths of the neighbours.
    for (int y = 0; y < surface.height; y++)
        for (int x = 0; x < surface.width; x++)
            if (surface.Has(x, y))
                light[surface.Index(x, y)] = LightAt(surface, x, y, lamp);

    std::vector<Spot> spots;
    spots.reserve(static_cast<std::size_t>(width * height));
    for (int y = 0; y < height; y++)
        for (int x = 0; x < width; x++)
            spots.push_back(Gather(surface, light, x, y));

    const auto depthAt = [&](int x, int y) {
        return x >= 0 && y >= 0 && x < width && y < height ? spots[y * width + x].depth : Nothing;
    };
    constexpr float edge = 0.5f; // a jump in depth that gets a shade
    for (int y = 0; y < height; y++) {
        for (int x = 0; x < width; x++) {
            const Spot& spot = spots[y * width + x];
            const float nearest =
                std::max({depthAt(x - 1, y), depthAt(x + 1, y), depthAt(x, y - 1), depthAt(x, y + 1)});
            // The shade falls on the farther of two pixels, so an arm before a body darkens the
            // body beside it.
            const float shade = nearest - spot.depth > edge ? 0.35f : 0;
            // A pixel without a glaze gets the outline if one of its four neighbours is covered,
            // so the line lies around the model and never on it.
            if (spot.glaze)
                picture.Set(left + x, top + y, Tone(spot.glaze->ramp, spot.light - shade, left + x, top + y));
            else if (nearest > Nothing)
                picture.Set(left + x, top + y, view.outline);
        }
    }
}

} // namespace Quillmere::Sample
