/*
 * Computes the frame pixel by pixel: clear in the openings, textured stone on the band, and black
 * with varying alpha in the shadow around it. Paint works in units from the corner of the margin
 * and turns each pixel's centre into such a point. StoneAt and ShadowAt then decide the colour
 * there. The result comes as separate pieces, so the large open middle costs no memory.
 */
#include "game/ui/framework/stone/StonePainter.hpp"

#include "engine/base/Numbers.hpp"

#include <cmath>

namespace Quillmere {

namespace {

constexpr Vec2 Tile{720, 480}; // the size of the stone's picture, in units
constexpr float Edge = 3;      // the width of the lit or dark rim, in units
constexpr float Bright = 1.3f, Dark = 0.55f;

/// How far a point lies inside a rectangle; negative outside.
float DepthIn(const Rect& rect, Vec2 at)
{
    return std::min({at.x - rect.x, at.y - rect.y, rect.Right() - at.x, rect.Bottom() - at.y});
}

/// The light on the edge of a raised plate; 1 away from its edges.
float LightAt(const Rect& plate, Vec2 at)
{
    if (DepthIn(plate, at) >= Edge)
        return 1;
    // The nearer pair of edges decides, which splits the upper right and lower left corners
    // diagonally. A point 1 below the top and 2 from the right is lit; with the distances
    // exchanged it is dark.
    const bool isLit = std::min(at.x - plate.x, at.y - plate.y) < std::min(plate.Right() - at.x, plate.Bottom() - at.y);
    return isLit ? Bright : Dark;
}

std::uint8_t Lit(std::uint8_t value, float light)
{
    // Brightening can leave the range of a byte: 220 * 1.3 is 286 and becomes 255.
    return static_cast<std::uint8_t>(std::min(255, RoundEven<int>(static_cast<float>(value) * light)));
}

std::uint8_t ShadowAt(const Rect& outer, Vec2 at)
{
    constexpr Vec2 falls{8, 10};
    constexpr float blur = 14, strength = 0.7f;
    const Rect shadow{outer.x + falls.x, outer.y + falls.y, outer.width, outer.height};
    const float x = std::max({shadow.x - at.x, at.x - shadow.Right(), 0.f});
    const float y = std::max({shadow.y - at.y, at.y - shadow.Bottom(), 0.f});
    // Full under the shifted rectangle, then falling to nothing over 14 units. Squaring softens
    // the end: at distance 7 the share is 0.5 and the alpha about 45, against 178 at the full
    // share. The shadow reaches 22 units to the right and 24 down, which fits in Margin.
    const float share = std::clamp(1 - Length(Vec2{x, y}) / blur, 0.f, 1.f);
    return static_cast<std::uint8_t>(RoundEven<int>(255 * strength * share * share));
}

Pixel StoneAt(const Rect& outer, std::span<const Rect> openings, Pixel grain, Vec2 at)
{
    float light = LightAt(outer, at);
    for (const Rect& hole : openings) { // the rim of an opening faces the other way
        const Rect rim{hole.x - Edge, hole.y - Edge, hole.width + 2 * Edge, hole.height + 2 * Edge};
        // Points in the opening itself never get here, so a point in `rim` lies on the stone just
        // around the hole. Above the hole LightAt gives Bright, which is turned to Dark. An
        // opening without width is passed over.
        if (hole.width > 0 && rim.Contains(at))
            light = LightAt(rim, at) == Bright ? Dark : Bright;
    }
    if (light == 1)
        return grain;
    return {Lit(grain.r, light), Lit(grain.g, light), Lit(grain.b, light), 255};
}

} // namespace

auto StonePainter::Paint(const StoneFrame::Shape& shape, const Image& stone) -> std::vector<Piece>
{
    constexpr int least = 16, most = 4096;
    const Rect outer{Margin, Margin, shape.Outer.width, shape.Outer.height};
    const auto [middle, barWidth] = shape.Bar.value_or(StoneFrame::Bar{0, shape.Band});
    // The bar's middle is in the host's coordinates and is moved into the picture's: with the
    // frame at 100, a middle of 500 and a width of 20, the first opening ends at 490 - 100 + 32 =
    // 422.
    const float end = shape.Bar ? middle - barWidth / 2 - shape.Outer.x + Margin : outer.Right() - shape.Band;
    const float left = outer.x + shape.Band, top = outer.y + shape.Band, height = outer.height - 2 * shape.Band;
    const Rect openings[] = {{left, top, end - left, height},
                             {end + barWidth, top, outer.Right() - end - barWidth - shape.Band, height}};

    const Vec2 size{outer.width + 2 * Margin, outer.height + 2 * Margin};
    const int width = std::clamp(RoundEven<int>(size.x * shape.Density), least, most),
              rows = std::clamp(RoundEven<int>(size.y * shape.Density), least, most);
    // Taken from the clamped pixel counts, so the pieces still cover the full size when a limit
    // applies: 5000 units on 4096 pixels give about 1.22 units each.
    const Vec2 unit{size.x / static_cast<float>(width), size.y / static_cast<float>(rows)};
    const auto wrapped = [](float at, float tile, int length) {
        // Repeats the stone: at 900 units, with a tile of 720 and a picture 1440 wide, 1800 % 1440
        // gives column 360.
        return static_cast<int>(at * static_cast<float>(length) / tile) % length;
    };
    std::vector<int> columns; // columns of the stone's picture
    for (int x = 0; x < width; x++)
        columns.push_back(wrapped((static_cast<float>(x) + 0.5f) * unit.x, Tile.x, stone.width));
    std::vector<Piece> pieces;
    const auto paint = [&](int firstX, int endX, int firstY, int endY) { // in pixels
        if (firstX >= endX || firstY >= endY)
            return;
        Image picture{endX - firstX, endY - firstY, {}};
        picture.pixels.reserve(static_cast<std::size_t>(picture.width) * picture.height);
        for (int y = endY - 1; y >= firstY; y--) { // the first row is the bottom one
            const float down = (static_cast<float>(y) + 0.5f) * unit.y;
            // The stone's rows also run from the bottom up, so the distance from the top is turned
            // round.
            const int row = stone.height - 1 - wrapped(down, Tile.y, stone.height);
            const Pixel* const grains = stone.pixels.data() + std::ptrdiff_t{row} * stone.width;
            for (int x = firstX; x < endX; x++) {
                const Vec2 at{(static_cast<float>(x) + 0.5f) * unit.x, down};
                // Tested for each pixel because the pieces are rounded outwards and can reach
                // slightly into an opening.
                const bool isOpen = std::ranges::any_of(openings, [&](const Rect& each) { return each.Contains(at); });
                picture.pixels.push_back(isOpen               ? Pixel{0, 0, 0, 0}
                                         : outer.Contains(at) ? StoneAt(outer, openings, grains[columns[x]], at)
                                                              : Pixel{0, 0, 0, ShadowAt(outer, at)});
            }
        }
        pieces.push_back({{static_cast<float>(firstX) * unit.x, static_cast<float>(firstY) * unit.y,
                           static_cast<float>(picture.width) * unit.x, static_cast<float>(picture.height) * unit.y},
                          std::move(picture)});
    };
    // Nearly all is open, so only the four sides and the bar are painted.
    const auto before = [](float place, float step) { return std::max(0, static_cast<int>(place / step)); };
    // Rounding up where stone ends and down where it begins leaves no gap: a top edge of 56 at
    // 0.75 units per pixel gives 75 rows, not 74.
    const auto after = [](float place, float step) { return static_cast<int>(std::ceil(place / step)); };
    const int inner = std::clamp(after(top, unit.y), 0, rows),
              below = std::clamp(before(top + height, unit.y), inner, rows);
    // The left side and the bar stop here at the latest, so on a very narrow frame they don't run
    // into the right side.
    const int right = std::min(width, before(outer.Right() - shape.Band, unit.x));
    paint(0, width, 0, inner);
    paint(0, width, below, rows);
    paint(0, std::min(after(left, unit.x), right), inner, below);
    if (shape.Bar)
        paint(before(end, unit.x), std::min(after(end + barWidth, unit.x), right), inner, below);
    paint(right, width, inner, below);
    return pieces;
}

} // namespace Quillmere
