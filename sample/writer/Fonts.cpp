/*
 * Lays out the glyphs as three tables, offsets, widths and rows, and packs them as one block
 * behind the font's header.
 */
#include "sample/writer/Fonts.hpp"

#include "engine/base/ByteWriter.hpp"
#include "sample/writer/Compression.hpp"

namespace Quillmere::Sample {

Data EncodeFont(const FontResource& font)
{
    ByteWriter offsets;
    ByteWriter widths;
    ByteWriter rows;
    for (const auto& glyph : font.Glyphs) {
        // Counted from the start of the unpacked rows: glyphs of 8 bytes each get 0, 8 and 16.
        offsets.U16(static_cast<std::int64_t>(rows.Size()));
        widths.U8(glyph.Width);
        for (const Data& row : glyph.Rows)
            rows.Bytes(row);
    }
    ByteWriter data;
    data.Bytes(offsets.Result()).Bytes(widths.Result()).Bytes(rows.Result());

    ByteWriter out;
    out.Text("FNT:", 4).U32(0);
    // The format is stored as a negative byte: 1 becomes 0xFF, and 0 stays 0.
    out.U8((256 - font.GlyphFormat) & 0xFF).U8(font.NominalWidth).U8(font.Height).U8(font.Baseline);
    out.U8(font.FirstCharacter).U8(static_cast<std::int64_t>(font.Glyphs.size())).U16(0);
    out.Bytes(CompressedBlock(Packing::Rle, data.Result()));
    return out.Take();
}

} // namespace Quillmere::Sample
