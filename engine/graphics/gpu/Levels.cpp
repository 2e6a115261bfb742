/*
 * Computes changed copies of pictures for use as textures: one of half the size, one whose
 * transparent pixels take the colour of their neighbours, and one whose colours are divided by
 * their alpha. The first two share a mean that weighs each colour by its alpha, so that the colour
 * of invisible pixels doesn't bleed into visible ones.
 */
#include "engine/graphics/gpu/Levels.hpp"

namespace Quillmere {

namespace {
/// A mean of colours by their alpha.
class Mean {
public:
    void Add(Pixel p)
    {
        // An opaque red of 255 beside a transparent black gives 255, not 128.
        _r += p.r * p.a;
        _g += p.g * p.a;
        _b += p.b * p.a;
        _a += p.a;
    }
    Pixel Get(int alpha) const
    {
        // Without any alpha the sums are 0 too, and dividing by 1 gives black. Adding half the
        // divisor rounds to the nearest.
        const int by = std::max(_a, 1);
        const auto part = [&](int sum) { return static_cast<std::uint8_t>((sum + by / 2) / by); };
        return {part(_r), part(_g), part(_b), static_cast<std::uint8_t>(alpha)};
    }
    int Alpha() const { return _a; }

private:
    int _r = 0, _g = 0, _b = 0, _a = 0;
};
} // namespace

Image Halved(const Image& image)
{
    // A width of 5 becomes 2, which leaves out the last column. A width of 1 stays 1, and its only
    // column then counts twice.
    Image half{std::max(1, image.width / 2), std::max(1, image.height / 2), {}};
    half.pixels.reserve(static_cast<std::size_t>(half.width) * static_cast<std::size_t>(half.height));
    for (int y = 0; y < half.height; y++) {
        const Pixel* const row = image.pixels.data() + std::ptrdiff_t{2} * y * image.width;
        const Pixel* const next = image.height > 1 ? row + image.width : row;
        for (int x = 0; x < half.width; x++) {
            const int left = 2 * x, right = std::min(left + 1, image.width - 1);
            Mean mean;
            for (const Pixel p : {row[left], row[right], next[left], next[right]})
                mean.Add(p);
            // Alphas of 255, 255, 0 and 0 give (510 + 2) / 4 = 128.
            half.pixels.push_back(mean.Get((mean.Alpha() + 2) / 4));
        }
    }
    return half;
}

Image WithoutRims(Image image)
{
    const int width = image.width, height = image.height;
    std::vector<Pixel> rims(image.pixels.size());
    for (int y = 0; y < height; y++) {
        for (int x = 0; x < width; x++) {
            const std::size_t here = static_cast<std::size_t>(y) * width + x;
            if (image.pixels[here].a > 0)
                continue;
            Mean mean;
            for (int row = std::max(0, y - 1); row <= std::min(height - 1, y + 1); row++) {
                for (int column = std::max(0, x - 1); column <= std::min(width - 1, x + 1); column++)
                    mean.Add(image.pixels[static_cast<std::size_t>(row) * width + column]);
            }
            // Alpha stays 0, so the colour shows only where filtering mixes this pixel with
            // visible ones.
            rims[here] = mean.Get(0);
        }
    }
    for (std::size_t i = 0; i < rims.size(); i++) {
        if (image.pixels[i].a == 0)
            image.pixels[i] = rims[i];
    }
    return image;
}

Image Divided(Image image)
{
    for (Pixel& p : image.pixels) {
        const auto part = [&](int byte) {
            // A byte of 64 at alpha 128 becomes (16320 + 64) / 128 = 128. The limit catches
            // colours that are greater than their alpha.
            return static_cast<std::uint8_t>(p.a > 0 ? std::min(255, (byte * 255 + p.a / 2) / p.a) : 0);
        };
        p = {part(p.r), part(p.g), part(p.b), p.a};
    }
    return image;
}

} // namespace Quillmere
