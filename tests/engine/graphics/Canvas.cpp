/*
 * Draws small pictures into targets with Canvas and Copy and compares the pixels read back. Pixels
 * are stored from the bottom row up, and parts of a picture count from the bottom too, while
 * rectangles on a canvas count from the top. Copy counts from the bottom on both sides. The
 * expected lists have to be read with that in mind.
 */
#include "engine/graphics/Canvas.hpp"
#include "engine/base/Errors.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {
constexpr Pixel Red{255, 0, 0, 255};
constexpr Pixel Green{0, 255, 0, 255};
constexpr Pixel Blue{0, 0, 255, 255};
constexpr Pixel Clear{0, 0, 0, 0};
constexpr Pixel Ghost{10, 20, 30, 0}; // clear, but not black

const TextureKind Numbers{.holds = Holds::Data};

TexturePtr Picture(int width, int height, std::vector<Pixel> pixels)
{
    return std::make_shared<Texture>("picture", Image{width, height, std::move(pixels)}, Numbers);
}
} // namespace

TEST(Canvas, APenPictureThroughAPaletteIsExactForAllPens)
{
    std::vector<Pixel> pens;
    std::vector<Pixel> colors;
    for (int i = 0; i < 256; i++) {
        const auto pen = static_cast<std::uint8_t>(i);
        // The pen number travels in the red byte. Pen 0 is clear, yet has to come out as its
        // palette colour like the others.
        pens.push_back({pen, 0, 0, static_cast<std::uint8_t>(i == 0 ? 0 : 255)});
        colors.push_back({static_cast<std::uint8_t>(i * 7), static_cast<std::uint8_t>(255 - i),
                          static_cast<std::uint8_t>(i * i), 255});
    }
    Material material(FindShader("Custom/CutScenes/IndexedTexture"));
    material.Set(Name("_PaletteTex"), Picture(256, 1, colors));
    Target target("screen", 16, 16);
    // 16 by 16 pixels show the 256 pens once and in order, so the target must equal the palette
    // itself.
    Canvas(target).Fill(Picture(16, 16, pens), material);
    EXPECT_EQ(target.Read().pixels, colors);
}

TEST(Canvas, ShadersOfTheOldAnimationsReplaceWhatIsThere)
{
    const struct {
        const char* shader;
        std::vector<Pixel> result;
    } cases[] = {
        {nullptr, {Red, Ghost}},
        {"Custom/TextureWithZeroClip", {Red, Green}},
        {"Custom/CutScenes/CutOut", {Clear, Green}},
        {"Custom/ClearToTransparent", {Clear, Clear}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.shader ? c.shader : "none");
        Target target("layer", 2, 1);
        Canvas canvas(target);
        // On green ground a pixel left alone shows as Green, and one overwritten with nothing
        // shows as Clear.
        canvas.Clear({0, 1, 0, 1});
        Material material(c.shader ? FindShader(c.shader) : nullptr);
        material.Set(Name("_DstBlend"), 0);
        // Without a material the pixels arrive as they are: Ghost keeps its colour although its
        // alpha is 0.
        canvas.Draw(Picture(2, 1, {Red, Ghost}), {0, 0, 2, 1}, {0, 0, 1, 1}, c.shader ? &material : nullptr);
        EXPECT_EQ(target.Read().pixels, c.result);
    }
}

TEST(Canvas, PartsCountFromTheBottomAndMirrorWhenNegative)
{
    const TexturePtr picture = Picture(2, 2, {Red, Green, Blue, Clear}); // red and green below
    // A negative size starts at the far edge and runs back: x = 1 with a width of -1 goes from
    // right to left. Half the height still fills the whole rectangle, so the lower row appears
    // twice.
    const struct {
        const char* what;
        Rect part;
        std::vector<Pixel> result;
    } cases[] = {
        {"whole", {0, 0, 1, 1}, {Red, Green, Blue, Clear}},
        {"mirrored left to right", {1, 0, -1, 1}, {Green, Red, Clear, Blue}},
        {"mirrored top to bottom", {0, 1, 1, -1}, {Blue, Clear, Red, Green}},
        {"the lower half", {0, 0, 1, 0.5f}, {Red, Green, Red, Green}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        Target target("canvas", 2, 3);
        // The rectangle begins one row below the top, so it covers the lower two of three rows,
        // which are the first four pixels read.
        Canvas(target).Draw(picture, {0, 1, 2, 2}, c.part);
        const auto pixels = target.Read().pixels;
        EXPECT_EQ(std::vector(pixels.begin(), pixels.begin() + 4), c.result);
        EXPECT_EQ(pixels[4], Clear); // the row above stays
    }
}

TEST(Canvas, CopiesAreCutToBothPictures)
{
    std::vector<Pixel> numbers;
    // Counting from 1 leaves 0 for pixels that were not written.
    for (int i = 0; i < 12; i++)
        numbers.push_back({static_cast<std::uint8_t>(i + 1), 0, 0, 0});
    const TexturePtr source = Picture(4, 3, numbers);
    // What falls outside either picture is dropped without moving the rest. In the fourth case the
    // part begins at -1, so pixel 1 lands at x = 1 + 1 = 2, and pixel 2 would land at 3, outside
    // the target.
    const struct {
        Rect part;
        int x, y;
        std::vector<int> result; // of a target of 3 by 3
    } cases[] = {
        {{0, 0, 4, 3}, 0, 0, {1, 2, 3, 5, 6, 7, 9, 10, 11}},   {{1, 1, 2, 1}, 0, 2, {0, 0, 0, 0, 0, 0, 6, 7, 0}},
        {{0, 0, 4, 3}, -2, -1, {7, 8, 0, 11, 12, 0, 0, 0, 0}}, {{-1, 0, 3, 1}, 1, 0, {0, 0, 1, 0, 0, 0, 0, 0, 0}},
        {{3, 2, 5, 5}, 0, 0, {12, 0, 0, 0, 0, 0, 0, 0, 0}},    {{0, 0, 4, 3}, 3, 0, {0, 0, 0, 0, 0, 0, 0, 0, 0}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(testing::Message() << c.part.x << "," << c.part.y << " to " << c.x << "," << c.y);
        Target target("copy", 3, 3);
        Copy(*source, c.part, target, c.x, c.y);
        std::vector<int> result;
        for (const Pixel p : target.Read().pixels)
            result.push_back(p.r);
        EXPECT_EQ(result, c.result);
        // A picture cannot be source and target at once, neither for copying nor for drawing, as
        // below.
        EXPECT_THROW(Copy(target, target), Errors::Argument);
    }
    const auto target = std::make_shared<Target>("itself", 3, 3);
    EXPECT_THROW(Canvas(*target).Draw(target, Rect{0, 0, 3, 3}), Errors::Argument);
}

TEST(Canvas, ARectangleIsClearedFromTheTop)
{
    Target target("canvas", 2, 2);
    // The top right pixel is the last one read.
    Canvas(target).Clear({1, 0, 0, 1}, Rect{1, 0, 1, 1});
    EXPECT_EQ(target.Read().pixels, (std::vector<Pixel>{Clear, Clear, Clear, Red}));
}
