#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/base/Text.hpp"
#include "engine/graphics/Image.hpp"
#include "game/records/BackgroundImage.hpp"
#include "game/records/FontResource.hpp"
#include "game/records/ImageSet.hpp"
#include "game/records/PaletteResource.hpp"
#include "game/resources/BitmapExtractor.hpp"
#include "game/resources/CreaturePalette.hpp"
#include "game/resources/ExtractorFactory.hpp"
#include "game/resources/PaletteMapping.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "tools/dev/Command.hpp"

using namespace Quillmere;

namespace {
using Colors = std::array<Color, 256>;

constexpr Pixel Ink = {24, 20, 28, 255};
constexpr Pixel Ground = {148, 144, 156, 255};

Pixel PixelOf(Color color)
{
    return {color.R, color.G, color.B, color.A};
}

/// A picture that begins with its top row, unlike those that are written.
struct Picture : Image {
    Picture(int wide, int high, Pixel filled = {})
        : Image{wide, high, std::vector<Pixel>(static_cast<std::size_t>(wide) * static_cast<std::size_t>(high), filled)}
    {
    }

    Pixel& At(int x, int y)
    {
        return pixels[static_cast<std::size_t>(y) * static_cast<std::size_t>(width) + static_cast<std::size_t>(x)];
    }

    void Fill(int left, int top, int right, int bottom, Pixel pixel)
    {
        for (int y = top; y < bottom; y++) {
            for (int x = left; x < right; x++)
                At(x, y) = pixel;
        }
    }
};

Picture Draw(const ImageResource& image, const Colors& colors, bool byColumns, bool isPenZeroClear)
{
    Picture picture(image.Width, image.Height);
    for (int y = 0; y < image.Height; y++) {
        for (int x = 0; x < image.Width; x++) {
            const auto at = byColumns ? std::int64_t{x} * image.Height + y : std::int64_t{y} * image.Width + x;
            const auto pen = std::to_integer<std::size_t>(image.BitMapData[static_cast<std::size_t>(at)]);
            if (pen != 0 || !isPenZeroClear)
                picture.At(x, y) = PixelOf(colors[pen]);
        }
    }
    return picture;
}

Picture Draw(const FontGlyph& glyph, const FontResource& font, const Colors& colors)
{
    const auto across = [&](int x) { return RoundEven(x * font.PixelWidth); };
    const auto down = [&](int y) { return RoundEven(y * font.PixelHeight); };
    Picture picture(across(glyph.Width), down(font.Height));
    for (int y = 0; y < font.Height; y++) {
        for (int x = 0; x < glyph.Width; x++) {
            const int pen = glyph.PixelAt(x, y);
            const bool isInk = glyph.PixelFormat == FontPixelFormat::Monochrome;
            if (pen != 0)
                picture.Fill(across(x), down(y), across(x + 1), down(y + 1),
                             isInk ? Ink : PixelOf(colors[static_cast<std::size_t>(pen)]));
        }
    }
    return picture;
}

/// Lays pictures in rows. A single one needs no sheet.
Picture LayOut(const std::vector<Picture>& pictures, int sheetWidth)
{
    constexpr int gap = 10;
    if (pictures.size() == 1)
        return pictures[0];

    std::vector<std::pair<int, int>> places;
    int width = 0, left = gap, top = gap, rowHeight = 0;
    for (const Picture& picture : pictures) {
        if (left > gap && left + picture.width + gap > sheetWidth) {
            left = gap;
            top += std::exchange(rowHeight, 0) + gap;
        }
        places.emplace_back(left, top);
        left += picture.width + gap;
        width = std::max(width, left);
        rowHeight = std::max(rowHeight, picture.height);
    }
    Picture sheet(width, top + rowHeight + gap, Ground);
    for (std::size_t i = 0; i < pictures.size(); i++) {
        Picture picture = pictures[i];
        for (int y = 0; y < picture.height; y++) {
            for (int x = 0; x < picture.width; x++) {
                if (const Pixel pixel = picture.At(x, y); pixel.a != 0)
                    sheet.At(places[i].first + x, places[i].second + y) = pixel;
            }
        }
    }
    return sheet;
}

/// The colours with which the game draws a picture. Creatures have none of their own.
Colors ColorsOf(const IResourceProvider& provider, const std::string& name, int subImage)
{
    const auto known = PaletteMapping::GetPaletteFor(name, subImage);
    const std::string palette = known.value_or(PaletteMapping::StripThreeLetterExtension(name) + ".PAL");
    return provider.CanProvideResource(palette) ? provider.GetResource<PaletteResource>(palette)->Colors
                                                : CreaturePalette::Colors();
}

std::vector<Picture> DrawSet(const IResourceProvider& provider, const std::string& name, std::optional<int> only)
{
    const auto set = provider.GetResource<ImageSet>(name);
    std::vector<Picture> pictures;
    for (int i = 0; i < static_cast<int>(set->Images.size()); i++) {
        const BmImage& image = set->GetSubResource(only.value_or(i));
        pictures.push_back(
            Draw(image, ColorsOf(provider, name, only.value_or(i)), image.Has(ImageFlags::ReversedRowColumn), true));
        if (only)
            break;
    }
    return pictures;
}

std::vector<Picture> DrawFont(const IResourceProvider& provider, const std::string& name)
{
    const auto font = provider.GetResource<FontResource>(name);
    std::vector<Picture> pictures;
    for (const auto& [character, glyph] : font->AllGlyphs())
        pictures.push_back(Draw(*glyph, *font, ColorsOf(provider, name, -1)));
    return pictures;
}

std::vector<Picture> DrawPalette(const IResourceProvider& provider, const std::string& name)
{
    const auto palette = provider.GetResource<PaletteResource>(name);
    std::vector<Picture> pictures;
    for (const Color& color : palette->Colors)
        pictures.emplace_back(40, 40, PixelOf(color));
    return pictures;
}
} // namespace

COMMAND(Png, "png", "FOLDER NAME.EXT[#n] OUT.png", "draws a picture, a set, a font or a palette")
{
    if (arguments.size() != 3)
        throw Tools::WrongUse();
    const std::string key = arguments[1];
    const std::size_t mark = key.find('#');
    const std::string name = key.substr(0, mark);
    const auto subImage = mark == key.npos ? std::nullopt : std::optional(ParseInt(key.substr(mark + 1)));

    const auto provider = ResourceProviderFactory::CreateResourceProvider(arguments[0]);
    const RecordType* type = ExtractorFactory::FindByFile(name);
    int sheetWidth = 1600;
    std::vector<Picture> pictures;
    if (type && type->Record == TypeOf<ImageSet>()) {
        pictures = DrawSet(*provider, name, subImage);
    } else if (type && type->Record == TypeOf<BackgroundImage>()) {
        pictures = {Draw(*provider->GetResource<BackgroundImage>(name), ColorsOf(*provider, name, -1), false, false)};
    } else if (type && type->Record == TypeOf<FontResource>()) {
        pictures = DrawFont(*provider, name);
        sheetWidth = 800;
    } else if (type && type->Record == TypeOf<PaletteResource>()) {
        pictures = DrawPalette(*provider, name);
        sheetWidth = 16 * 50 + 10;
    } else {
        throw Errors::NotSupported(fmt::format("'{}' holds no picture, font or palette.", name));
    }

    const Picture drawn = LayOut(pictures, sheetWidth);
    Image upright = drawn;
    for (int y = 0; y < drawn.height; y++)
        std::copy_n(drawn.pixels.begin() + std::ptrdiff_t{y} * drawn.width, drawn.width,
                    upright.pixels.end() - std::ptrdiff_t{y + 1} * drawn.width);
    WriteFile(arguments[2], EncodePng(upright));
    return 0;
}
