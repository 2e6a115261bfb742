/*
 * Builds mipmaps and fills clear pixels with nearby colours, both by a mean that weighs colours by
 * alpha. WithLevels makes the whole chain first and then fills the rims of each level, because
 * halving leaves fully clear pixels black. Divided stands apart and undoes a multiplication by
 * alpha.
 */
#include "engine/graphics/Levels.hpp"

namespace Quillmere {

namespace {
/// The mean of colours, weighted by alpha.
class Mean {
public:
    void Add(Pixel p)
    {
        _r += p.r * p.a;
        _g += p.g * p.a;
        _b += p.b * p.a;
        _a += p.a;
    }
    // The caller gives the alpha, for Halved wants the mean and WithoutRims wants 0. Adding half
    // the divisor rounds to the nearest; with only clear pixels the divisor is 1 and the colour
    // black.
    Pixel Get(int alpha) const
    {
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
    Image half{std::max(1, image.width / 2), std::max(1, image.height / 2), {}};
    half.pixels.reserve(static_cast<std::size_t>(half.width) * static_cast<std::size_t>(half.height));
    for (int y = 0; y < half.height; y++) {
        const Pixel* const row = image.pixels.data() + std::ptrdiff_t{2} * y * image.width;
        // A picture one pixel high uses its row twice, and one that is one wide its column twice,
        // so there are always four samples. Of an odd size above 1 the last row or column is
        // dropped.
        const Pixel* const next = image.height > 1 ? row + image.width : row;
        for (int x = 0; x < half.width; x++) {
            const int left = 2 * x, right = std::min(left + 1, image.width - 1);
            Mean mean;
            for (const Pixel p : {row[left], row[right], next[left], next[right]})
                mean.Add(p);
            half.pixels.push_back(mean.Get((mean.Alpha() + 2) / 4));
        }
    }
    return half;
}

Image WithoutRims(Image image)
{
    const int width = image.width, height = image.height;
    // One spare column on each side lets x - 1 and x + 1 be looked up without checks at the edges.
    std::vector<std::uint8_t> seen(static_cast<std::size_t>(width) + 2); // columns where any of three rows isn't clear
    for (int y = 0; y < height; y++) {
        const int first = std::max(0, y - 1), last = std::min(height - 1, y + 1);
        const auto row = [&](int at) { return image.pixels.data() + std::ptrdiff_t{at} * width; };
        for (int x = 0; x < width; x++)
            seen[x + 1] = row(first)[x].a | row(y)[x].a | row(last)[x].a;
        for (int x = 0; x < width; x++) {
            if (row(y)[x].a > 0)
                continue;
            Mean mean;
            // Where no neighbour has any alpha the loop is skipped, which saves time in large
            // clear areas; the pixel then becomes black and clear.
            for (int i = first; i <= last && (seen[x] | seen[x + 1] | seen[x + 2]); i++) {
                for (int column = std::max(0, x - 1); column <= std::min(width - 1, x + 1); column++)
                    mean.Add(row(i)[column]);
            }
            row(y)[x] = mean.Get(0); // stays clear, so it has no weight for the next ones
        }
    }
    return image;
}

std::vector<Image> WithLevels(Image image)
{
    std::vector<Image> levels{std::move(image)};
    // An empty picture passes this test too, so Halved never gets one from here.
    if (std::ranges::all_of(levels[0].pixels, [](Pixel p) { return p.a == 255; }))
        return levels;
    while (levels.back().width > 1 || levels.back().height > 1)
        levels.push_back(Halved(levels.back()));
    std::ranges::transform(levels, levels.begin(), WithoutRims);
    return levels;
}

Image Divided(Image image)
{
    for (Pixel& p : image.pixels) {
        // Colour 64 at alpha 128 becomes (64 * 255 + 64) / 128 = 128. The limit of 255 catches
        // colours that are greater than their alpha.
        const auto part = [&](int byte) {
            return static_cast<std::uint8_t>(p.a > 0 ? std::min(255, (byte * 255 + p.a / 2) / p.a) : 0);
        };
        p = {part(p.r), part(p.g), part(p.b), p.a};
    }
    return image;
}

} // namespace Quillmere
