/*
 * Cuts the rectangle that a sprite shows out of its texture's pixels, row by row from the bottom.
 */
#include "engine/graphics/PixelsOf.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/graphics/Texture.hpp"

namespace Quillmere {

Image PixelsOf(const Sprite& sprite)
{
    const Image& all = sprite.texture->Pixels();
    const Rect& of = sprite.part;
    const int left = RoundEven<int>(of.x * all.width), bottom = RoundEven<int>(of.y * all.height);
    // Both edges are rounded, not the size, so parts that share an edge meet without gap or
    // overlap.
    Image part{RoundEven<int>(of.Right() * all.width) - left, RoundEven<int>(of.Bottom() * all.height) - bottom, {}};
    for (int y = 0; y < part.height; y++) {
        const auto row = all.pixels.begin() + (bottom + y) * all.width + left;
        part.pixels.insert(part.pixels.end(), row, row + part.width);
    }
    return part;
}

} // namespace Quillmere
