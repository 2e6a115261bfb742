/*
 * Lays out palettes and pen tables as bytes: the colours behind a tagged header, the pen tables
 * bare and end to end.
 */
#include "sample/writer/Palettes.hpp"

#include "engine/base/ByteWriter.hpp"

namespace Quillmere::Sample {

Data EncodePalette(const Palette& palette)
{
    constexpr int colourBytes = 3 * 256;
    constexpr int fileSize = 16 + colourBytes;
    ByteWriter out;
    out.Text("PAL:", 4).U16(fileSize).U16(0).Text("VGA:", 4).U32(colourBytes);
    // Dropping the two low bits fits a channel into six, so 255 is stored as 63.
    for (const Color& color : palette)
        out.U8(color.R >> 2).U8(color.G >> 2).U8(color.B >> 2);
    return out.Take();
}

Data EncodePenTables(std::span<const PenTable> tables)
{
    ByteWriter out;
    for (const auto& table : tables)
        out.Bytes(std::as_bytes(std::span(table)));
    return out.Take();
}

} // namespace Quillmere::Sample
