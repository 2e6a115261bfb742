/*
 * Holds a cut-scene picture whose red channel is a pen number, and colours it only when InColors
 * is given a palette. The constructor for a PenImage makes such an index texture; the one for a
 * finished texture clears IsIndexed, so InColors returns that texture untouched. Scale follows the
 * texture's size in WithTexture, and the canonical sizes are computed from it.
 */
#include "game/assets/IndexedTexture.hpp"

#include "engine/base/Errors.hpp"
#include "game/assets/Canonical.hpp"
#include "game/assets/PenImage.hpp"
#include "game/records/ImageResource.hpp"

namespace Quillmere {

namespace {
/// The colours by which a texture holds pens.
constexpr std::array<Pixel, 256> PensAsColors()
{
    std::array<Pixel, 256> colors{};
    for (std::size_t pen = 0; pen < colors.size(); pen++)
        colors[pen] = {static_cast<std::uint8_t>(pen), 0, 0, 255};
    return colors;
}

TexturePtr CreateIndexTexture(const PenImage& image)
{
    static constexpr auto pens = PensAsColors();
    auto colors = pens;
    if (image.IsOfSet())
        colors[0] = {};
    return std::make_shared<Texture>(image.Record().Id, image.Paint(colors), TextureKind{.holds = Holds::Data});
}

float Factor(int newSize, int size)
{
    return static_cast<float>(newSize) / static_cast<float>(size);
}
} // namespace

IndexedTexture::IndexedTexture(const PenImage& image)
    : Width(image.Record().Width), Height(image.Record().Height), IsIndexed(true),
      Scale{static_cast<float>(image.Record().ScaleX), static_cast<float>(image.Record().ScaleY)},
      Texture(CreateIndexTexture(image))
{
}

// Members are initialised in the order of their declaration: Width checks for null before Height
// reads the texture, and the move into Texture comes last.
IndexedTexture::IndexedTexture(TexturePtr texture, Vec2 scale)
    : Width(texture ? texture->Width() : throw Errors::ArgumentNull("texture")), Height(texture->Height()),
      IsIndexed(false), Scale(scale), Texture(std::move(texture))
{
}

float IndexedTexture::CanonicalWidth() const
{
    return Scale.x * Canonical::Width;
}

float IndexedTexture::CanonicalHeight() const
{
    return Scale.y * Canonical::Height;
}

TexturePtr IndexedTexture::InColors(std::span<const Rgba> palette) const
{
    if (!IsIndexed)
        return Texture;
    Image colored = Texture->Pixels();
    // Pens beyond the palette turn black: with 16 colours, pen 16 and up.
    for (Pixel& pixel : colored.pixels)
        pixel = pixel.r < palette.size() ? ToPixel(palette[pixel.r]) : ToPixel(Black);
    // The member Texture hides the type of that name, so the type needs its namespace.
    return std::make_shared<Quillmere::Texture>(Texture->Name(), std::move(colored));
}

IndexedTexture IndexedTexture::WithTexture(TexturePtr newTexture) const
{
    if (!newTexture)
        throw Errors::ArgumentNull("newTexture");
    IndexedTexture copy = *this;
    copy.Width = newTexture->Width();
    copy.Height = newTexture->Height();
    // Twice the width at a Scale.x of 0.25 gives 0.5. The plain Width and Height are still the old
    // ones.
    copy.Scale = Scale * Vec2{Factor(copy.Width, Width), Factor(copy.Height, Height)};
    copy.Texture = std::move(newTexture);
    return copy;
}

} // namespace Quillmere
