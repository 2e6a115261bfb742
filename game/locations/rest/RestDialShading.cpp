/*
 * Recolours a copy of a whole picture as if it lay in the dial's shadow, using a table from each
 * palette colour to a darker pen of the same palette.
 */
#include "game/locations/rest/RestDialShading.hpp"

#include "game/locations/CampDial.hpp"
#include "game/records/PaletteResource.hpp"

#include <unordered_map>

namespace Quillmere {

// Packs red, green and blue into one key and leaves alpha out: 1, 2, 3 becomes 65536 + 512 + 3 =
// 66051.
static std::uint32_t ColorOf(const Pixel& pixel)
{
    return static_cast<std::uint32_t>(pixel.r << 16 | pixel.g << 8 | pixel.b);
}

/// Where several pens have one colour, the first one counts.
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
        const Color& dark = palette.Colors[static_cast<std::size_t>(table[pen])];
        // `try_emplace` keeps an entry that is already there, which is what lets the first pen
        // win.
        shaded.try_emplace(ColorOf({lit.R, lit.G, lit.B}), Pixel{dark.R, dark.G, dark.B});
    }
    return shaded;
}

TexturePtr RestDialShading::Build(const Sprite& picture, const PaletteResource& palette)
{
    const auto shaded = ShadedColors(palette);
    Image image = picture.texture->Pixels();
    Pixel lit, dark; // the latest ones: an old pixel is many new ones wide
    for (Pixel& pixel : image.pixels) {
        // `lit` holds the colour from before the change, so a run of eight equal pixels needs one
        // lookup.
        if (pixel != lit) {
            lit = dark = pixel;
            // The table knows no transparency, so alpha comes from the picture's own pixel.
            if (const auto found = shaded.find(ColorOf(pixel)); found != shaded.end())
                dark = {found->second.r, found->second.g, found->second.b, pixel.a};
        }
        pixel = dark;
    }
    return std::make_shared<Texture>("camp in the shadow", std::move(image));
}

} // namespace Quillmere
