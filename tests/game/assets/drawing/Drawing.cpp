/*
 * Draws pictures, fills, borders and copies onto a surface with two layers, one for pen numbers
 * and one for finished colours, and checks what a stroke leaves in both. The first test plays a
 * whole scene and compares the composed result, the others look at single pixels. As the upper
 * layer hides the lower wherever it isn't transparent, a stroke of pens also has to clear the
 * upper layer where it falls.
 */
#include "game/assets/drawing/Drawing.hpp"

#include "engine/base/Errors.hpp"
#include "engine/graphics/Canvas.hpp"
#include "game/assets/IndexedTexture.hpp"
#include "game/assets/PaletteColors.hpp"
#include "game/assets/PenImage.hpp"
#include "game/records/BackgroundImage.hpp"
#include "game/records/ImageSet.hpp"
#include "game/records/PaletteResource.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "tests/support/Pictures.hpp"
#include "tests/support/SampleGame.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {
using enum Orientation;

constexpr Pixel Clear{0, 0, 0, 0};
constexpr Pixel Red{255, 0, 0, 255};
constexpr Pixel Green{0, 255, 0, 255};
constexpr Pixel Blue{0, 0, 255, 255};

// A pen number travels in the red channel and becomes a colour only when the palette is applied.
constexpr Pixel Pen(std::uint8_t pen)
{
    return {pen, 0, 0, 255};
}

class Surface final : public IDrawingSurface {
public:
    Surface(int width, int height) : indexed("pens", width, height), direct("colours", width, height) {}

    Target& CurrentIndexedBuffer() const override { return indexed; }
    Target& CurrentDirectBuffer() const override { return direct; }
    Quillmere::ClipArea ClipArea() const override { return clip; }
    Vec2 ScaleFromOriginal() const override
    {
        // Coordinates are meant for 1600 by 1200, so a layer of 3200 by 2400 gives a factor of 2
        // and one of 4 by 3 gives 1/400.
        return {static_cast<float>(indexed.Width()) / 1600, static_cast<float>(indexed.Height()) / 1200};
    }
    const std::vector<Rgba>& CurrentPalette() const override { return palette; }

    /// As it is shown: the colours of the pens, and what lies above them.
    Image Picture() const
    {
        Image colors{static_cast<int>(palette.size()), 1, {}};
        std::ranges::transform(palette, std::back_inserter(colors.pixels), ToPixel);
        Image picture = indexed.Read();
        const Image above = direct.Read();
        // The upper layer wins wherever its alpha is above zero. Elsewhere the red value picks the
        // palette entry, so a pen that shows must be below the palette's size.
        for (std::size_t i = 0; i < picture.pixels.size(); i++)
            picture.pixels[i] = above.pixels[i].a > 0 ? above.pixels[i] : colors.pixels[picture.pixels[i].r];
        return picture;
    }

    // Mutable because the const getters hand out targets that can be drawn on.
    mutable Target indexed, direct;
    Quillmere::ClipArea clip;
    std::vector<Rgba> palette;
};

/// A picture of one colour for a layer.
IndexedTexture NewPicture(Pixel color, Vec2 scale)
{
    return IndexedTexture(std::make_shared<Texture>("new", Image{1, 1, {color}}), scale);
}
} // namespace

TEST(Drawing, AStoryIsToldWithAllStrokes)
{
    const auto files = ResourceProviderFactory::CreateResourceProvider(SampleGame());
    const auto screen = [&](const char* name) { return files->GetResource<BackgroundImage>(name); };
    const auto people = files->GetResource<ImageSet>("PEOPLE.BMX");
    const auto person = [&](int number) { return IndexedTexture(people->GetSubResource(number)); };

    Surface to(1600, 1200);
    to.palette = PaletteColors::ToEngineColors(files->GetResource<PaletteResource>("INTRO.PAL")->Colors);
    Drawing::DrawImage(IndexedTexture(*screen("INTRO.SCX")), 0, 0, Normal, {1, 1}, to);
    Target lake("saved", 1600, 1200);
    // Saved before the figures are drawn, so that the pond can show the bare background later.
    Copy(to.indexed, lake);

    // At the shore, with her likeness in the water
    Drawing::DrawImage(person(3), 60, 480, Normal, {1, 1}, to);
    Drawing::DrawImage(person(3), 60, 840, FlippedVertically, {1, 0.5f}, to);
    Drawing::DrawImage(person(4), 260, 480, FlippedHorizontally, {1, 1}, to);
    Drawing::DrawImage(person(4), 260, 840, Rotated180, {1, 0.5f}, to);

    // A note, and someone who looks out of it
    const Area note = {1120, 60, 400, 360};
    Drawing::FillArea(note, 37, to, true);
    Drawing::DrawBorder(note, 6, to);
    // The clip corners are inclusive and spare the border, which is 5 wide and 6 high at this
    // size: 1120 + 5 = 1125 on the left, and 1120 + 400 - 1 - 5 = 1514 on the right.
    to.clip = {1125, 66, 1514, 413};
    Drawing::DrawImage(person(5), 1090, 90, Normal, {2.2f, 2.2f}, to);
    // The strokes that follow lie outside the note and would vanish under its clip area.
    to.clip = {};

    // A pond of one pen, in which the lake comes back
    Drawing::FillArea({600, 800, 400, 300}, 12, to, true);
    // Smaller than the pond by 20 at each side and by 24 above and below, which leaves a rim of
    // pen 12.
    Drawing::CopyArea(lake, to.indexed, {620, 824, 360, 252});

    // A new picture on a turning page, with an old one before it
    std::array<Pixel, 256> colors;
    std::ranges::transform(to.palette, colors.begin(), ToPixel);
    const auto town = std::make_shared<Texture>("town", PenImage(*screen("G2A.SCX")).Paint(colors));
    Drawing::DrawImageWithSkew(IndexedTexture(town, {1, 1}), 100, 60, Normal, {0.3f, 0.3f}, -40, -40, to);
    Drawing::FillArea({120, 80, 60, 60}, 47, to, false);
    Drawing::DrawImage(person(11), 420, 140, Normal, {1, 1}, to);
    ExpectPicture(to.Picture(), "drawing");
}

TEST(Drawing, EachStrokeKeepsTheLayersApart)
{
    constexpr int pen = 7;
    const IndexedTexture colored = NewPicture(Red, {1, 1});
    IndexedTexture ofPens = NewPicture(Pen(9), {1, 1});
    ofPens.IsIndexed = true;
    const Area all = {0, 0, 1600, 1200};
    const struct {
        const char* what;
        std::function<void(const Surface&)> draw;
        Pixel indexed, direct;
    } cases[] = {
        {"a new picture lies above", [&](auto& to) { Drawing::DrawImage(colored, 0, 0, Normal, {1, 1}, to); }, Pen(5),
         Red},
        {"an old one shows through", [&](auto& to) { Drawing::DrawImage(ofPens, 0, 0, Normal, {1, 1}, to); }, Pen(9),
         Clear},
        {"so does a pen", [&](auto& to) { Drawing::FillArea(all, pen, to, true); }, Pen(pen), Clear},
        {"a colour lies above", [&](auto& to) { Drawing::FillArea(all, pen, to, false); }, Pen(5), Blue},
        {"a border shows through", [&](auto& to) { Drawing::DrawBorder(all, pen, to); }, Pen(pen), Clear},
        {"outside the clip area", [&](auto& to) { Drawing::DrawImage(ofPens, 1600, 0, Normal, {1, 1}, to); }, Pen(5),
         Green},
        {"without a size", [&](auto& to) { Drawing::DrawImage(ofPens, 0, 0, Normal, {0, 1}, to); }, Pen(5), Green},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        Surface to(4, 3);
        to.palette.resize(8);
        to.palette[pen] = {0, 0, 1, 1};
        // Both layers start with a value of their own, pen 5 below and green above, so that an
        // untouched layer can be told from one that was drawn on or cleared.
        Canvas(to.indexed).Clear({5 / 255.f, 0, 0, 1});
        Canvas(to.direct).Clear({0, 1, 0, 1});
        c.draw(to);
        EXPECT_EQ(to.indexed.Read().pixels.front(), c.indexed);
        EXPECT_EQ(to.direct.Read().pixels.front(), c.direct);
        // Eight palette entries allow pens 0 to 7, so pen 8 is the first that must be refused.
        EXPECT_THROW(Drawing::FillArea(all, 8, to, false), Errors::IndexOutOfRange);
    }
}

TEST(Drawing, AFullClipAreaLeavesNoStripOnALargerLayer)
{
    // The last column of the clip area, 1599, scales to 3198 here. The area's end must be scaled
    // instead, 1600 to 3200, or column 3199 would stay empty.
    Surface to(3200, 2400);
    Drawing::DrawImage(NewPicture(Red, {1, 1}), 0, 0, Normal, {1, 1}, to);
    EXPECT_EQ(to.direct.Read(Rect{3199, 0, 1, 1}).pixels.front(), Red);
}

} // namespace Quillmere
