/*
 * Cuts the part around the dial's needle out of a picture of the whole screen and darkens it with
 * the palette's shadow table. The result pairs that small texture with its area on the canonical
 * screen, which is what `RestDialView` needs to lay the shadow over the lit picture. Pixels are
 * counted from the bottom left and canonical points from the top, so heights are turned over on
 * the way in and again on the way out.
 */
#include "game/locations/rest/ShadedPicture.hpp"

#include "game/assets/Canonical.hpp"
#include "game/locations/CampDial.hpp"
#include "game/records/PaletteResource.hpp"
#include "game/records/rules/EncampData.hpp"

#include <unordered_map>

namespace Quillmere {

// Alpha is no part of the key, so pixels that differ only in transparency find the same shadow.
static std::uint32_t ColorOf(const Pixel& pixel)
{
    return static_cast<std::uint32_t>(pixel.r << 16 | pixel.g << 8 | pixel.b);
}

/// What each colour of the palette becomes in the shadow. Of pens with the same colour the first one counts.
static std::unordered_map<std::uint32_t, Pixel> ShadedColors(const PaletteResource& palette)
{
    constexpr int brightest = 255;
    std::vector<EncampShadow::Rgb> pens;
    for (const Color& pen : palette.Colors)
        pens.push_back({pen.R, pen.G, pen.B});
    const auto table = EncampShadow::Table(pens, EncampShadow::DarkeningFor(brightest));
    std::unordered_map<std::uint32_t, Pixel> shaded;
    for (std::size_t pen = 0; pen < pens.size(); pen++) {
        const Color& lit = palette.Colors[pen];
        // `table` gives the number of another pen, so a shaded colour is itself one of the
        // palette's.
        const Color& dark = palette.Colors[table[pen]];
        shaded.try_emplace(ColorOf({lit.R, lit.G, lit.B}), Pixel{dark.R, dark.G, dark.B});
    }
    return shaded;
}

/// The needle's place in a picture of the whole screen, in pixels from the bottom left.
static Rect FindNeedle(const EncampData& dial, int width, int height)
{
    constexpr float rim = 1;
    const auto [left, right] = std::ranges::minmax(dial.NeedleEntries, {}, &EncampPoint::X);
    const auto [top, bottom] = std::ranges::minmax(dial.NeedleEntries, {}, &EncampPoint::Y);
    const Vec2 scale{static_cast<float>(width) / Canonical::Width, static_cast<float>(height) / Canonical::Height};
    // Rounds outwards and adds a rim of one pixel. On a canonical width of 1600, a picture 320
    // wide has a scale of 0.2: points from 801 to 1003 become 160.2 to 200.6, then 159 to 202, a
    // width of 43.
    const float x = std::floor(static_cast<float>(left.X) * scale.x) - rim;
    const float y = std::floor(static_cast<float>(Canonical::Height - bottom.Y) * scale.y) - rim;
    const Rect needle{x, y, std::ceil(static_cast<float>(right.X) * scale.x) + rim - x,
                      std::ceil(static_cast<float>(Canonical::Height - top.Y) * scale.y) + rim - y};
    // Keeps the rim and any outlying points within the picture, so that the rows copied in `Build`
    // don't run past its pixels.
    return needle.Intersect({0, 0, static_cast<float>(width), static_cast<float>(height)});
}

ShadedPicture ShadedPicture::Build(const Sprite& picture, const PaletteResource& palette, const EncampData& dial)
{
    const Image& lit = picture.texture->Pixels();
    const Rect needle = dial.NeedleEntries.empty() ? Rect() : FindNeedle(dial, lit.width, lit.height);
    // The empty result has no texture, which makes the dial fall back to its flat colour.
    if (needle.width <= 0 || needle.height <= 0)
        return {};
    const auto shaded = ShadedColors(palette);
    Image dark{static_cast<int>(needle.width), static_cast<int>(needle.height), {}};
    dark.pixels.reserve(static_cast<std::size_t>(dark.width) * static_cast<std::size_t>(dark.height));
    for (int y = 0; y < dark.height; y++) {
        // Index of the row's first pixel: for a needle at 10, 5 in a picture 320 wide, the first
        // is 5 * 320 + 10 = 1610.
        const int row = (static_cast<int>(needle.y) + y) * lit.width + static_cast<int>(needle.x);
        for (const Pixel& pixel :
             std::span(lit.pixels).subspan(static_cast<std::size_t>(row), static_cast<std::size_t>(dark.width))) {
            const auto found = shaded.find(ColorOf(pixel));
            // A colour that the palette lacks stays lit.
            const Pixel to = found == shaded.end() ? pixel : found->second;
            dark.pixels.push_back({to.r, to.g, to.b, pixel.a});
        }
    }
    const Vec2 unit{static_cast<float>(Canonical::Width) / static_cast<float>(lit.width),
                    static_cast<float>(Canonical::Height) / static_cast<float>(lit.height)};
    // `Bottom()` is the edge with the larger y, which is the upper one when counting from below.
    // With 6 canonical units to a pixel and a height of 1200, a needle from 50 to 80 gets y = 1200
    // - 480 = 720 and a height of 180.
    return {std::make_shared<Quillmere::Texture>("camp in the shadow", std::move(dark)),
            {needle.x * unit.x, Canonical::Height - needle.Bottom() * unit.y, needle.width * unit.x,
             needle.height * unit.y}};
}

} // namespace Quillmere
