#pragma once

#include "engine/base/Records.hpp"
#include "engine/base/Stream.hpp"
#include "game/records/IResource.hpp"

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>
#include <map>

namespace Quillmere {

enum class FontPixelFormat {
    Monochrome, // a bit for each pixel
    Paletted,   // a byte for each pixel: its colour, as an index into the palette
};
BOOST_DESCRIBE_ENUM(FontPixelFormat, Monochrome, Paletted)

struct FontGlyph {
    int Width = 0;
    int BytesPerRow = 0;
    FontPixelFormat PixelFormat = FontPixelFormat::Monochrome;
    std::vector<Data> Rows; // from top to bottom; of eight monochrome pixels the leftmost is the highest bit

    /// The pixel's index into the palette, or 1 in a monochrome letter. 0 where nothing is drawn.
    int PixelAt(int x, int y) const;
    bool IsSet(int x, int y) const { return PixelAt(x, y) != 0; }

    bool operator==(const FontGlyph&) const = default;
};
BOOST_DESCRIBE_STRUCT(FontGlyph, (), (Width, BytesPerRow, PixelFormat, Rows))

struct FontResource {
    static constexpr ResourceType Type = ResourceType::FNT;
    static constexpr int MonochromeGlyphFormat = 1;

    std::string Id;
    double PixelWidth = 1; // size of one of the font's pixels, in pixels of 1600 x 1200
    double PixelHeight = 1;
    int NominalWidth = 0;
    int Height = 0; // pixel rows of each letter
    int Baseline = 0;
    int FirstCharacter = 0;
    std::vector<FontGlyph> Glyphs; // glyph i draws the character FirstCharacter + i
    int GlyphFormat = MonochromeGlyphFormat;
    std::map<int, FontGlyph> ExtraGlyphs; // from language packs, by character; they replace those in Glyphs

    FontPixelFormat PixelFormat() const;
    /// Null when the font can't draw the character.
    const FontGlyph* GlyphFor(int character) const;
    /// The font's letters by character. The pointers are valid until the font changes.
    std::map<int, const FontGlyph*> AllGlyphs() const;
    /// The row just below most capital letters.
    int CapitalBaseline() const;

    bool operator==(const FontResource&) const = default;
};
BOOST_DESCRIBE_STRUCT(FontResource, (),
                      (Id, PixelWidth, PixelHeight, NominalWidth, Height, Baseline, FirstCharacter, Glyphs, GlyphFormat,
                       ExtraGlyphs))
extern template const TypeInfo& TypeOf<FontResource>();

} // namespace Quillmere
