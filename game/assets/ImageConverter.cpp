/*
 * Turns pictures made of palette pens into textures and sprites with real colours. ConvertToSprite
 * takes the whole path: it splits the id into key and number, loads the picture's palette, alone
 * or over that of a host screen, decides what pen 0 means, and passes the colours to
 * ConvertToTexture and the texture to CreateSprite. A palette that can't be loaded or is too short
 * ends in an exception.
 */
#include "game/assets/ImageConverter.hpp"

#include "engine/assets/Assets.hpp"
#include "engine/base/Text.hpp"
#include "game/assets/PaletteColors.hpp"
#include "game/assets/PenImage.hpp"
#include "game/records/ImageResource.hpp"
#include "game/records/PaletteResource.hpp"
#include "game/resources/PaletteMapping.hpp"

namespace Quillmere {

namespace {
// The pens that belong to a picture alone. The others draw frames, letters and pointers on all screens.
constexpr std::size_t FirstOwnPen = 16, LastOwnPen = 111;

constexpr std::string_view SubImageMarks = "#[";

/// Doorways and gratings are clear in an eighth of their picture or more; awnings, signs and flowers end before a
/// corner.
bool HasOpenings(const Image& picture)
{
    const auto isClear = [](const Pixel& pixel) { return pixel.a == 0; };
    const std::size_t right = picture.width - 1, top = picture.pixels.size() - picture.width;
    const Pixel corners[] = {picture.pixels[0], picture.pixels[right], picture.pixels[top], picture.pixels.back()};
    return std::ranges::any_of(corners, isClear) ||
           8 * std::ranges::count_if(picture.pixels, isClear) >= std::ssize(picture.pixels);
}
} // namespace

int ImageConverter::ParseSubImageIndex(std::string_view id)
{
    const std::size_t mark = id.find_first_of(SubImageMarks);
    if (mark == id.npos)
        return -1;
    // For "HEADS.BMX[3]" the rest after the mark is "3]", and the closing bracket is cut off. If
    // nothing but brackets follows, npos + 1 wraps to 0 and leaves an empty text.
    const std::string_view number = id.substr(mark + 1);
    try {
        return ParseInt(number.substr(0, number.find_last_not_of(']') + 1));
    } catch (const Error&) {
        return -1;
    }
}

std::string ImageConverter::PaletteKey(std::string_view key, int subImage)
{
    // The dot counts too: "HEADS.BMX" loses four characters and becomes "HEADS.PAL". A key of four
    // characters or fewer is returned as it is.
    constexpr std::size_t extension = 4;
    if (const auto known = PaletteMapping::GetPaletteFor(key, subImage))
        return *known;
    return key.size() > extension ? fmt::format("{}.PAL", key.substr(0, key.size() - extension)) : std::string(key);
}

TexturePtr ImageConverter::ConvertToTexture(const PenImage& image, std::span<const Rgba> colors, PenZero penZero)
{
    std::array<Pixel, 256> pixels{};
    // A short palette will do as long as the picture stays within it: 16 colours serve pens up to
    // 15, and pen 16 throws.
    if (colors.size() < pixels.size() && image.HighestPen() >= std::ssize(colors))
        throw Errors::IndexOutOfRange(fmt::format("\"{}\" uses pen {} of a palette with {} colours.", image.Record().Id,
                                                  image.HighestPen(), colors.size()));
    std::ranges::transform(colors.first(std::min(colors.size(), pixels.size())), pixels.begin(), ToPixel);
    if (penZero != PenZero::Opaque)
        pixels[0].a = 0;
    Image painted = image.Paint(pixels);
    // OnAFace starts out clear like Clear, and is undone here if the picture has no openings. Only
    // the alpha of pen 0 was changed above, so its own colour shows again.
    if (penZero == PenZero::OnAFace && !HasOpenings(painted)) {
        for (Pixel& pixel : painted.pixels)
            pixel.a = 255;
    }
    const Vec2 pixelSize{static_cast<float>(image.Record().PixelWidth), static_cast<float>(image.Record().PixelHeight)};
    return std::make_shared<Texture>(image.Record().Id, std::move(painted), TextureKind{.pixelSize = pixelSize});
}

std::vector<Rgba> ImageConverter::LoadPalette(const Assets& assets, std::string_view key, int subImage)
{
    const auto palette = assets.Load<const PaletteResource>(PaletteKey(key, subImage));
    // An error goes on as it is, so that its cause isn't hidden behind NotFound, which is for a
    // load that ends with nothing.
    if (palette.Error())
        std::rethrow_exception(palette.Error());
    if (!palette.Result())
        throw Errors::NotFound(fmt::format("\"{}\" has no palette \"{}\".", key, PaletteKey(key, subImage)));
    return PaletteColors::ToEngineColors(palette.Result()->Colors);
}

std::vector<Rgba> ImageConverter::LoadPaletteOver(const Assets& assets, std::string_view key, int subImage,
                                                  std::string_view hostPaletteKey)
{
    // The host key goes through PaletteKey too, which turns "OPTIONS.PAL" into itself unless
    // PaletteMapping knows better.
    std::vector<Rgba> colors = LoadPalette(assets, hostPaletteKey, -1);
    // Asked first because LoadPalette throws for a missing palette, while here the picture then
    // simply keeps the host's colours.
    if (assets.Locate(PaletteKey(key, subImage))) {
        const std::vector<Rgba> own = LoadPalette(assets, key, subImage);
        // The end is exclusive, hence the + 1: 96 colours are copied, pens 16 to 111.
        std::copy(own.begin() + FirstOwnPen, own.begin() + LastOwnPen + 1, colors.begin() + FirstOwnPen);
    }
    return colors;
}

Sprite ImageConverter::CreateSprite(TexturePtr texture, float displayWidth)
{
    Sprite sprite{.texture = std::move(texture)};
    // A texture 320 wide with a displayWidth of 160 gets twice the pixels per unit, and so half
    // the size. Zero or less keeps the default.
    if (displayWidth > 0)
        sprite.pixelsPerUnit *= static_cast<float>(sprite.texture->Width()) / displayWidth;
    return sprite;
}

Sprite ImageConverter::ConvertToSprite(const Assets& assets, const PenImage& image, std::string_view hostPaletteKey)
{
    const std::string_view id = image.Record().Id, key = id.substr(0, id.find_first_of(SubImageMarks));
    const int subImage = ParseSubImageIndex(id);
    const std::vector<Rgba> colors = hostPaletteKey.empty() ? LoadPalette(assets, key, subImage)
                                                            : LoadPaletteOver(assets, key, subImage, hostPaletteKey);
    const PenZero penZero = !image.IsOfSet()                ? PenZero::Opaque
                            : PaletteMapping::IsOfLand(key) ? PenZero::OnAFace
                                                            : PenZero::Clear;
    return CreateSprite(ConvertToTexture(image, colors, penZero));
}

} // namespace Quillmere
