/*
 * Turns a bitmap font file into a FontResource. A plain header gives the measures and the packing
 * method. The rest of the file is unpacked in one go and holds an offset for each glyph, then a
 * width for each glyph, then the rows of all glyphs. The header must be read in the order of its
 * fields, and the height must be known before the glyphs are cut out.
 */
#include "game/resources/FontExtractor.hpp"

#include "engine/base/Errors.hpp"
#include "game/resources/AspectCorrection.hpp"
#include "game/resources/BinaryReaderExtensions.hpp"
#include "game/resources/Compression.hpp"

namespace Quillmere {

namespace {
constexpr std::string_view Tag = "FNT";

/// The glyph's rows lie between its own offset and that of the next glyph, `end`. The data may end before that.
FontGlyph ReadGlyph(std::span<const std::byte> data, std::size_t offset, std::size_t end, int height)
{
    FontGlyph glyph;
    if (end < offset || height == 0)
        return glyph;
    // With 24 bytes for a height of 12, each row has 2 bytes. A remainder is dropped.
    const std::size_t bytesPerRow = (end - offset) / static_cast<std::size_t>(height);
    glyph.BytesPerRow = static_cast<int>(bytesPerRow);
    data = data.subspan(std::min(offset, data.size()));
    for (int row = 0; row < height; row++) {
        // Where the data end early, the row gets what is left, perhaps nothing, so the glyph still
        // has as many rows as its height.
        const auto bytes = data.first(std::min(bytesPerRow, data.size()));
        glyph.Rows.emplace_back(bytes.begin(), bytes.end());
        data = data.subspan(bytes.size());
    }
    return glyph;
}

void ReadGlyphs(FontResource& font, std::size_t count, Stream data)
{
    BinaryReader reader(data);
    std::vector<std::size_t> offsets(count);
    for (std::size_t& offset : offsets)
        offset = reader.U16();
    const Data widths = reader.Bytes(count);
    const Data rows = reader.Bytes(static_cast<std::uint64_t>(reader.Left()));
    // The last glyph has no successor, so the end of the data closes it.
    offsets.push_back(rows.size());

    for (std::size_t i = 0; i < count; i++) {
        FontGlyph& glyph = font.Glyphs.emplace_back(ReadGlyph(rows, offsets[i], offsets[i + 1], font.Height));
        glyph.Width = std::to_integer<int>(widths[i]);
        glyph.PixelFormat = font.PixelFormat();
    }
}
} // namespace

FontResource FontExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    BinaryReader reader(resourceStream);
    if (const std::string tag = ReadTag(reader); tag != Tag)
        throw Errors::InvalidData(fmt::format("Invalid tag '{}' — expected '{}'.", tag, Tag));
    reader.U32();

    const bool isOfBook = AspectCorrection::IsOfBook(id);
    FontResource font;
    font.Id = id;
    font.PixelWidth = isOfBook ? AspectCorrection::EgaScaleX : AspectCorrection::VgaScaleX;
    font.PixelHeight = isOfBook ? AspectCorrection::EgaScaleY : AspectCorrection::VgaScaleY;
    // Negates a signed byte: 0xFF becomes 1, 0xFE becomes 2, and the remainder keeps 0 at 0.
    font.GlyphFormat = (256 - reader.U8()) % 256;
    font.NominalWidth = reader.U8();
    font.Height = reader.U8();
    font.Baseline = reader.U8();
    font.FirstCharacter = reader.U8();
    const std::size_t count = reader.U8();
    reader.U16();
    const auto compression = static_cast<CompressionType>(reader.U8());
    reader.U32();
    ReadGlyphs(font, count, Stream(DecompressRest(compression, reader)));
    return font;
}

} // namespace Quillmere
