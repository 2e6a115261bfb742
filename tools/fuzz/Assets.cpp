/*
 * Feeds arbitrary bytes to the readers of old fonts, pictures and resource configuration, and
 * sends the fonts and pictures they accept on through the conversions for the screen. The seeds
 * for fonts and pictures come from the sample writers, so that slightly changed copies can get
 * past the first checks.
 */
#include "engine/ui/drawing/Font.hpp"
#include "game/assets/FntTrueType.hpp"
#include "game/assets/FontGlyphConverter.hpp"
#include "game/assets/GlyphSynthesis.hpp"
#include "game/assets/IndexedTexture.hpp"
#include "game/assets/PenImage.hpp"
#include "game/records/rules/ResourceConfig.hpp"
#include "game/resources/BitmapExtractor.hpp"
#include "game/resources/FontExtractor.hpp"
#include "sample/writer/Fonts.hpp"
#include "sample/writer/Pictures.hpp"
#include "tests/support/Bytes.hpp"
#include "tools/fuzz/Fuzz.hpp"

using namespace Quillmere;

static Data SmallFont()
{
    FontResource font;
    font.Height = 8;
    font.FirstCharacter = 'A';
    // Letters A to Z get seven rows here and an empty one below, to make up the height of 8.
    for (int letter = 0; letter < 26; letter++)
        font.Glyphs.push_back({.Width = 8, .BytesPerRow = 1, .Rows = std::vector<Data>(7, Bytes({0x81 + letter}))});
    for (FontGlyph& glyph : font.Glyphs)
        glyph.Rows.push_back(Bytes({0}));
    return Sample::EncodeFont(font);
}

/// An old font on its way to the screen.
FUZZ(OldFont, "old font", {SmallFont()})
{
    Stream stream = Stream::Over(data);
    FontResource font = FontExtractor::Extract("GAME.FNT", stream);
    FontGlyphConverter::ToSprites(font, White);
    // Comes before Build, so that the composed letters go into the TrueType font too.
    GlyphSynthesis::AddComposed(font, U"ÁŠÇÆØŁẞ…");
    if (const auto face = Ui::FontFace::Load(FntTrueType::Build(font, "Game"), "fuzz"))
        face->Rasterize('A', {.pixelsPerEm = 30});
}

// One picture is stored by rows and one by columns, to seed both ways of reading.
FUZZ(Picture, "old picture",
     {Sample::EncodeImageSet(std::vector<Sample::SetPicture>{
         {.picture = Sample::Picture(5, 3, 7)}, {.picture = Sample::Picture(4, 9, 1), .byColumns = true}})})
{
    Stream stream = Stream::Over(data);
    for (const BmImage& image : BitmapExtractor::Extract("CAST.BMX", stream).Images)
        IndexedTexture{PenImage(image)};
}

FUZZ(ResourceConfig, "resource configuration", {Bytes("knockknock = abc bookmarkverify = 0 nonrotatingmap = 1")})
{
    ResourceConfig::Parse({reinterpret_cast<const char*>(data.data()), data.size()});
}
