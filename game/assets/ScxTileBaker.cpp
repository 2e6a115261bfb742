/*
 * Cuts a region out of a large picture and makes a repeating square texture of it. LoadPixels
 * brings the picture to 320 by 200 colours, whatever its real size, and Bake expects its pixels in
 * that layout. Bake first measures the brightness of each row, then fills every row of the tile
 * from a nearby source row, rotated by a random amount and shifted to the common mean.
 */
#include "game/assets/ScxTileBaker.hpp"

#include "engine/assets/Assets.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Random.hpp"
#include "game/assets/PaletteColors.hpp"
#include "game/records/BackgroundImage.hpp"
#include "game/records/PaletteResource.hpp"

namespace Quillmere {

namespace {
// With x = 0 and y = the number of rows, this is the size of the whole picture, which the checks
// below use.
std::size_t At(int x, int y, int width)
{
    return static_cast<std::size_t>(y) * static_cast<std::size_t>(width) + static_cast<std::size_t>(x);
}

Vec3 MeanOf(std::span<const Rgba> row)
{
    Vec3 sum;
    for (const Rgba& color : row)
        sum += {color.r, color.g, color.b};
    return sum / static_cast<float>(row.size());
}
} // namespace

std::vector<Rgba> ScxTileBaker::LoadPixels(const Assets& assets, std::string_view scxKey, std::string_view paletteKey)
{
    // Returns the empty result too, so that each failure can log and leave in one statement.
    const auto warn = [&](std::string_view what) {
        Log("").Write(LogLevel::Warning, fmt::format("ScxTileBaker: {}", what));
        return std::vector<Rgba>();
    };
    if (!assets.Locate(paletteKey) || !assets.Locate(scxKey))
        return warn(fmt::format("{} / {} not available.", scxKey, paletteKey));
    const auto palette = assets.Load<const PaletteResource>(paletteKey).Result();
    const auto picture = assets.Load<const BackgroundImage>(scxKey).Result();
    if (!palette || !picture)
        return warn(fmt::format("could not load {} / {}.", scxKey, paletteKey));
    const int columns = picture->Columns(), rows = picture->Rows();
    // Besides guarding the reads, this makes both divisions in the loop at least 1.
    if (columns < ScxWidth || rows < ScxHeight || picture->BitMapData.size() < At(0, rows, columns))
        return warn(fmt::format("{} is too small.", scxKey));

    const auto colors = PaletteColors::ToEngineColors(palette->Colors);
    std::vector<Rgba> pixels;
    pixels.reserve(std::size_t{ScxWidth} * ScxHeight);
    for (int y = 0; y < ScxHeight; y++) {
        for (int x = 0; x < ScxWidth; x++) {
            // Takes the top left pixel of each block in an enlarged picture. At 1280 by 800 the
            // step is 4, so x = 319 reads column 1276.
            const auto place = At(x * (columns / ScxWidth), y * (rows / ScxHeight), columns);
            pixels.push_back(PaletteColors::ResolvePen(colors, std::to_integer<int>(picture->BitMapData[place])));
        }
    }
    return pixels;
}

TexturePtr ScxTileBaker::Bake(std::span<const Rgba> scx, const Region& region, float noiseAmplitude, Random& random)
{
    const auto [left, top, width, height] = region;
    // Subtracting from the picture's size, once left and top are known not to be negative, can't
    // overflow as left + width could.
    if (left < 0 || top < 0 || width < 1 || height < 1 || width > ScxWidth - left || height > ScxHeight - top ||
        scx.size() < At(0, ScxHeight, ScxWidth))
        throw Errors::ArgumentOutOfRange("region");

    const auto row = [&](int y) { return scx.subspan(At(left, top + y, ScxWidth), static_cast<std::size_t>(width)); };
    std::vector<Vec3> rowMeans;
    Vec3 mean;
    // Keeps each row's mean for later while adding its share to the mean of the region.
    for (int y = 0; y < height; y++)
        mean += rowMeans.emplace_back(MeanOf(row(y))) / static_cast<float>(height);

    Image tile{width, width, std::vector<Pixel>(At(0, width, width))};
    for (int y = 0; y < width; y++) {
        constexpr int mostRowsOff = 2;
        // The order of calls to random is part of the result: jitter, start, then red, green and
        // blue of each pixel. Another order gives another tile from the same random state.
        const int jitter = random.Next(2 * mostRowsOff + 1) - mostRowsOff;
        const int start = random.Next(width);
        // Spreads the region's rows over the square: with 64 by 16 pixels, row 40 of the tile
        // comes from row 10, give or take the jitter. At the top and bottom the jitter could leave
        // the region, hence the clamp.
        const int from = std::clamp(y * height / width + jitter, 0, height - 1);
        // What the row lacks to reach the common mean: a row at 0.3 in a region at 0.4 gets 0.1
        // added to each pixel.
        const Vec3 level = mean - rowMeans[from];
        const auto noisy = [&](float channel) {
            // Each channel gets its own noise, so the grain is slightly coloured. An amplitude of
            // 0 turns it off.
            return channel + (2 * static_cast<float>(random.NextReal()) - 1) * noiseAmplitude;
        };
        for (int x = 0; x < width; x++) {
            // The wrap makes each row a full rotation of its source, so the tile's right edge
            // continues at its left. The place where the source's own ends meet falls at a random
            // x in each row, and no vertical seam lines up.
            const Rgba& source = row(from)[(start + x) % width];
            // The opacity comes from Black, not from the source pixel.
            Rgba color = Black;
            color.r = noisy(source.r + level.x);
            color.g = noisy(source.g + level.y);
            color.b = noisy(source.b + level.z);
            tile.pixels[At(x, width - 1 - y, width)] = ToPixel(color); // a texture begins at the bottom
        }
    }
    return std::make_shared<Texture>("baked tile", std::move(tile), TextureKind{.tiling = Tiling::Repeat});
}

} // namespace Quillmere
