#include "engine/graphics/PixelsOf.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/graphics/Texture.hpp"

namespace Quillmere {

Image PixelsOf(const Sprite& sprite)
{
    const Image& all = sprite.texture->Pixels();
    const int left = RoundEven<int>(sprite.part.x * all.width), bottom = RoundEven<int>(sprite.part.y * all.height);
    Image part{RoundEven<int>(sprite.part.width * all.width), RoundEven<int>(sprite.part.height * all.height), {}};
    for (int y = 0; y < part.height; y++) {
        const auto row = all.pixels.begin() + (bottom + y) * all.width + left;
        part.pixels.insert(part.pixels.end(), row, row + part.width);
    }
    return part;
}

} // namespace Quillmere
