/*
 * Finds the colour to mix into a fighter's picture by averaging what a palette remap turns colours
 * into, with a fixed colour as the fallback.
 */
#include "game/combat/view/SpellTints.hpp"

namespace Quillmere {

Rgba SpellTints::For(int tint, const std::vector<Rgba>& palette,
                     const std::vector<std::map<std::uint8_t, std::uint8_t>>& remaps)
{
    constexpr int white = 3;
    constexpr Rgba green{0.25f, 1, 0.3f, 0.55f}, blue{0.3f, 0.45f, 1, 0.55f};
    constexpr Rgba usual[] = {White, Red, green, White, blue};
    // Any tint outside 1 to 4 counts as white.
    const auto kind = static_cast<std::size_t>(tint >= 1 && tint <= 4 ? tint : white);
    Rgba mean{0, 0, 0, usual[kind].a};
    float count = 0;
    for (const auto& [from, to] : kind < remaps.size() ? remaps[kind] : std::map<std::uint8_t, std::uint8_t>()) {
        if (to >= palette.size())
            continue;
        count++;
        // A running mean: 0.2 and then 0.6 give 0.2, then 0.4. The alpha stays the usual one.
        mean.r += (palette[to].r - mean.r) / count;
        mean.g += (palette[to].g - mean.g) / count;
        mean.b += (palette[to].b - mean.b) / count;
    }
    return count > 0 ? mean : usual[kind];
}

} // namespace Quillmere
