/*
 * Turns palette bytes into colours with parts from 0 to 1, and looks up single pens. One lookup
 * refuses a pen outside the palette, the other clamps it.
 */
#include "game/assets/PaletteColors.hpp"

#include "game/records/PaletteResource.hpp"

#include <algorithm>

namespace Quillmere {

namespace {
Rgba ToRgba(Color color)
{
    const auto part = [](std::uint8_t byte) { return static_cast<float>(byte) / 255; };
    return {part(color.R), part(color.G), part(color.B), part(color.A)};
}
} // namespace

std::vector<Rgba> PaletteColors::ToEngineColors(std::span<const Color> colors)
{
    std::vector<Rgba> converted(colors.size());
    std::ranges::transform(colors, converted.begin(), ToRgba);
    return converted;
}

Rgba PaletteColors::ResolvePen(const PaletteResource* palette, int pen, const Rgba& fallback)
{
    if (!palette || pen < 0 || pen >= std::ssize(palette->Colors))
        return fallback;
    // The opacity stored in the palette is overwritten here, whereas ToEngineColors keeps it.
    Rgba color = ToRgba(palette->Colors[pen]);
    color.a = 1;
    return color;
}

Rgba PaletteColors::ResolvePen(std::span<const Rgba> palette, int pen)
{
    if (palette.empty())
        return Black;
    // Of 16 colours, pen 20 gives index 15 and pen -1 gives 0. The clamp needs a palette that
    // isn't empty, hence the check above.
    return palette[std::clamp<std::ptrdiff_t>(pen, 0, std::ssize(palette) - 1)];
}

} // namespace Quillmere
