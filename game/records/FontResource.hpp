#pragma once

#include "engine/base/Records.hpp"
#include "engine/base/Stream.hpp"
#include "game/records/IResource.hpp"

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>
#include <map>

namespace Quillmere {

enum class FontPixelFormat {
    Monochrome, // a bit for each pixel, drawn in ink
    Paletted,   // a pen for each pixel
};
BOOST_DESCRIBE_ENUM(FontPixelFormat, Monochrome, Paletted)

/// A letter of an old font.
struct FontGlyph {
    int Width = 0;
    int BytesPerRow = 0;
    FontPixelFormat PixelFormat = FontPixelFormat::Monochrome;
    std::vector<Data> Rows; // from the top; the leftmost pixel is the highest bit of the first byte

    /// The pen, or 1 for ink. 0 where there is no pixel.
    int PixelAt(int x, int y) const;
    bool IsSet(int x, int y) const { return PixelAt(x, y) != 0; }

    bool operator==(const FontGlyph&) const = default;
};
BOOST_DESCRIBE_STRUCT(FontGlyph, (), (Width, BytesPerRow, PixelFormat, Rows))

/// A font of the old game, drawn by hand, pixel by pixel.
struct FontResource {
    static constexpr ResourceType Type = ResourceType::FNT;
    static constexpr int MonochromeGlyphFormat = 1;

    std::string Id;
    double PixelWidth = 1; // canonical size of one pixel of the font
    double PixelHeight = 1;
    int NominalWidth = 0;
    int Height = 0; // pixel rows of each letter
    int Baseline = 0;
    int FirstCharacter = 0;
    std::vector<FontGlyph> Glyphs; // glyph i draws the character FirstCharacter + i
    int GlyphFormat = MonochromeGlyphFormat;
    std::map<int, FontGlyph> ExtraGlyphs; // added after decoding, by character; they win over the list

    FontPixelFormat PixelFormat() const;
    /// Null when the font can't draw the character.
    const FontGlyph* GlyphFor(int character) const;
    /// Every character that the font draws, with its glyph, in ascending order. Valid until the font changes.
    std::map<int, const FontGlyph*> AllGlyphs() const;
    /// The row below the feet of most capitals.
    int CapitalBaseline() const;

    bool operator==(const FontResource&) const = default;
};
BOOST_DESCRIBE_STRUCT(FontResource, (),
                      (Id, PixelWidth, PixelHeight, NominalWidth, Height, Baseline, FirstCharacter, Glyphs, GlyphFormat,
                       ExtraGlyphs))
extern template const TypeInfo& TypeOf<FontResource>();

} // namespace Quillmere
