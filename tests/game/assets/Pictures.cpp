/*
 * Tests how pictures made of pens, the numbers of palette entries, become textures, and how large
 * these are shown. The records are built in memory, so no game files are needed. Much of it is
 * about two things that are easily confused: the pixels that a texture really has, and the size at
 * which it is laid out. The rest covers what happens with pens outside a palette, ids without a
 * number and records or files that are cut short.
 */
#include "engine/assets/Assets.hpp"
#include "engine/base/Errors.hpp"
#include "engine/ui/Panel.hpp"
#include "game/assets/BuiltInArt.hpp"
#include "game/assets/Canonical.hpp"
#include "game/assets/ImageConverter.hpp"
#include "game/assets/IndexedTexture.hpp"
#include "game/assets/PaletteColors.hpp"
#include "game/assets/PenImage.hpp"
#include "game/assets/SpriteDisplay.hpp"
#include "game/records/BackgroundImage.hpp"
#include "game/records/ImageSet.hpp"
#include "game/records/PaletteResource.hpp"
#include "tests/support/Bytes.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {
// Takes the pens from the top row down. Their count isn't checked against the size, which lets a
// test build a record with too few of them.
BackgroundImage TwoByTwo(std::initializer_list<int> pens)
{
    BackgroundImage image;
    image.Id = "TINY.SCX";
    image.Width = image.Height = 2;
    image.BitMapData = Bytes(pens);
    return image;
}

// A pen is kept as a plain number in the red channel, with full alpha.
constexpr Pixel Pen(int pen)
{
    return {static_cast<std::uint8_t>(pen), 0, 0, 255};
}
// What pen 0 turns into in a picture of a set, where it leaves a hole.
constexpr Pixel Clear{};
} // namespace

TEST(IndexedTexture, HoldsPensFromTheBottomRow)
{
    const IndexedTexture image(TwoByTwo({0, 1, 2, 255}));
    // The rows swap places: 0, 1 above 2, 255 is held as 2, 255, 0, 1.
    EXPECT_EQ(image.Texture->Pixels().pixels, (std::vector{Pen(2), Pen(255), Pen(0), Pen(1)}));
    EXPECT_EQ(image.Texture->Kind().holds, Holds::Data);
    // A background fills the screen of 1600 by 1200, even with only two pixels each way.
    EXPECT_EQ(image.CanonicalWidth(), 1600);
    EXPECT_EQ(image.CanonicalHeight(), 1200);

    BmImage turned;
    turned.Width = turned.Height = 2;
    turned.BitMapData = Bytes({0, 1, 2, 255});
    // With this flag the pens run down the columns: 0, 1 on the left and 2, 255 on the right. The
    // bottom row is then 1, 255 and the top row 0, 2.
    turned.Flags = static_cast<int>(ImageFlags::ReversedRowColumn);
    EXPECT_EQ(IndexedTexture(turned).Texture->Pixels().pixels, (std::vector{Pen(1), Pen(255), Clear, Pen(2)}))
        << "only pictures of a set have a clear pen";
}

TEST(IndexedTexture, HasAPixelForEachOldOne)
{
    BackgroundImage stretched = TwoByTwo({5, 6, 7, 0});
    stretched.Width = 4;
    // Each stored pixel is two wide, so a width of 4 needs only two pens per row. The texture has
    // just those two, while Width remains 4.
    stretched.PixelWidth = 2;
    const IndexedTexture image(stretched);
    EXPECT_EQ(image.Texture->Pixels().pixels, (std::vector{Pen(7), Pen(0), Pen(5), Pen(6)}));
    EXPECT_EQ(image.Width, 4);

    // Seven colors for the pens 0 to 6. Pen 7 lies beyond them and comes out black, not in the
    // last color.
    const Rgba palette[] = {Black, White, White, White, White, {1, 0, 0, 1}, {0, 1, 0, 1}};
    const Pixel black{0, 0, 0, 255}, red{255, 0, 0, 255}, green{0, 255, 0, 255};
    EXPECT_EQ(image.InColors(palette)->Pixels().pixels, (std::vector{black, black, red, green}));

    const TexturePtr shown = ImageConverter::ConvertToTexture(stretched, std::vector<Rgba>(8), {});
    EXPECT_EQ(std::pair(shown->Width(), shown->Pixels().width), std::pair(4, 2)); // laid out as large as ever
}

TEST(IndexedTexture, FollowsTheSizeOfANewTexture)
{
    const IndexedTexture image(TwoByTwo({0, 1, 2, 255}));
    const auto larger = std::make_shared<Texture>("larger", Image{4, 6, std::vector<Pixel>(24)});
    const IndexedTexture copy = image.WithTexture(larger);
    EXPECT_TRUE(copy.IsIndexed);
    EXPECT_EQ(copy.Texture, larger);
    EXPECT_EQ(copy.Height, 6);
    // The scale is the new size over the old one: 4 / 2 and 6 / 2. The pens keep their meaning, so
    // the copy is still indexed.
    EXPECT_EQ(copy.Scale, (Vec2{2, 3}));

    // A texture handed in directly has colors of its own, so it isn't taken for pens.
    EXPECT_FALSE(IndexedTexture(larger, {1, 1}).IsIndexed);
    EXPECT_THROW(IndexedTexture(nullptr, {1, 1}), Errors::ArgumentNull);
    EXPECT_THROW(image.WithTexture(nullptr), Errors::ArgumentNull);
}

TEST(PenImage, RefusesARecordWithoutItsPixels)
{
    // No pixels at all and too few pixels are told apart by the type of the exception.
    EXPECT_THROW(PenImage(TwoByTwo({})), Errors::ArgumentNull);
    EXPECT_THROW(PenImage(TwoByTwo({1, 2, 3})), Errors::InvalidData);
}

TEST(ImageConverter, FindsTheNumberOfAPictureInItsId)
{
    const std::pair<std::string_view, int> cases[] = {
        {"HEADS.BMX#3", 3}, {"HEADS.BMX[12]", 12}, {"TITLE.SCX", -1}, {"HEADS.BMX#x", -1}, {"HEADS.BMX[]", -1},
    };
    for (const auto& [id, number] : cases)
        EXPECT_EQ(ImageConverter::ParseSubImageIndex(id), number) << id;
}

TEST(PaletteColors, PensBeyondThePalette)
{
    PaletteResource palette;
    // The channels are bytes, so 51 becomes 51 / 255 = 0.2. The alpha of 0 in the palette is
    // ignored, and the color is opaque.
    palette.Colors[3] = {255, 0, 51, 0};
    EXPECT_EQ(PaletteColors::ResolvePen(&palette, 3, White), (Rgba{1, 0, 0.2f, 1}));
    EXPECT_EQ(PaletteColors::ResolvePen(&palette, -1, White), White);
    EXPECT_EQ(PaletteColors::ResolvePen(&palette, 256, White), White);
    EXPECT_EQ(PaletteColors::ResolvePen(nullptr, 3, White), White);

    // A plain list of colors has no fallback color to return. A pen outside it is moved to the
    // nearest end, and an empty list gives black. Here the alpha is left as it is.
    const std::vector<Rgba> colors = {White, {1, 0, 0, 0}};
    EXPECT_EQ(PaletteColors::ResolvePen(colors, 300), colors[1]);
    EXPECT_EQ(PaletteColors::ResolvePen(colors, -5), White);
    EXPECT_EQ(PaletteColors::ResolvePen(std::vector<Rgba>(), 0), Black);
}

TEST(SpriteDisplay, FinerPicturesAreAsLargeAsOldOnes)
{
    const auto texture = std::make_shared<Texture>("fine", Image{64, 32, std::vector<Pixel>(64 * 32)});
    // 64 pixels at 200 per unit are shown as 64 * 100 / 200 = 32. In the next line the part covers
    // half the width, which also gives 32, with the full height.
    EXPECT_EQ(SpriteDisplay::DisplaySize({.texture = texture, .pixelsPerUnit = 200}), (Vec2{32, 16}));
    EXPECT_EQ(SpriteDisplay::DisplaySize({.texture = texture, .part = {0.5f, 0, 0.5f, 1}}), (Vec2{32, 32}));
    EXPECT_EQ(SpriteDisplay::DisplaySize({}), Vec2());
}

TEST(BuiltInArt, IsFoundByItsPathAsATexture)
{
    const std::vector<std::byte> png = EncodePng({1, 1, {{1, 2, 3, 255}}});
    // The art is given views and not copies of the bytes, so `png` is declared first and outlives
    // it.
    const std::string_view file(reinterpret_cast<const char*>(png.data()), png.size());
    // Nine bytes are the eight of the PNG signature and one more: enough to look like a PNG, too
    // little to decode.
    const auto art = std::make_shared<BuiltInArt>(
        BuiltInArt::Files{{"Enhanced/Stone/slab", file}, {"Enhanced/Stone/torn", file.substr(0, 9)}});
    const Assets assets{.locators = {art}, .providers = {art}};

    const auto slab = assets.Load<Texture>("Enhanced/Stone/slab");
    ASSERT_TRUE(slab.Result());
    EXPECT_EQ(slab.Result()->Pixels().pixels, (std::vector<Pixel>{{1, 2, 3, 255}}));
    EXPECT_EQ(slab.Result()->Kind().tiling, Tiling::Repeat);
    // A damaged file is found but fails to load, whereas an unknown path isn't even located.
    EXPECT_FALSE(assets.Load<Texture>("Enhanced/Stone/torn").Succeeded());
    EXPECT_FALSE(assets.Locate("Enhanced/Stone/marble"));
    // The path is right, but the art answers for textures and not for sprites.
    EXPECT_FALSE(assets.Locate("Enhanced/Stone/slab", &TypeOf<Sprite>()));
}
