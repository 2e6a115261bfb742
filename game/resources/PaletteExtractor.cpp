/*
 * Reads a palette by walking through tagged blocks up to the end that the header gives, taking
 * colours from "VGA" blocks and skipping the others by their size. A second function looks for the
 * palette file that belongs to a picture's name.
 */
#include "game/resources/PaletteExtractor.hpp"

#include "engine/base/Files.hpp"
#include "game/resources/BinaryReaderExtensions.hpp"
#include "game/resources/PaletteMapping.hpp"

namespace Quillmere {

namespace {
/// Scales a colour channel from the old 64 levels to 256.
std::uint8_t ReadLevel(BinaryReader& reader)
{
    const int level = reader.U8();
    // The top two bits fill the gap below, so 63 becomes 252 | 3 = 255 and 0 stays 0.
    return static_cast<std::uint8_t>(level << 2 | level >> 4);
}

Color ReadColor(BinaryReader& reader)
{
    // Separate statements keep the reads in file order; C++ leaves the order of a call's arguments
    // open.
    const std::uint8_t r = ReadLevel(reader);
    const std::uint8_t g = ReadLevel(reader);
    const std::uint8_t b = ReadLevel(reader);
    return Color::FromRgb(r, g, b);
}
} // namespace

PaletteResource PaletteExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    BinaryReader reader(resourceStream);
    PaletteResource palette;
    palette.Id = id;
    ReadTag(reader);
    const int end = reader.U16();
    reader.U16();
    while (resourceStream.Position() < end) {
        const std::string tag = ReadTag(reader);
        const std::uint32_t size = reader.U32();
        if (tag == "VGA") {
            for (Color& color : palette.Colors)
                color = ReadColor(reader);
        } else {
            reader.Skip(size);
        }
    }
    return palette;
}

Path PaletteExtractor::FindPalette(const Path& filePath, std::string_view imageName)
{
    std::optional<std::string> known = PaletteMapping::GetPaletteFor(imageName, -1);
    if (!known) {
        // "FOO1" tries FOO1.pal, FOO.pal and FO.pal; a single letter is never tried.
        for (std::string_view name = imageName; name.size() > 1; name.remove_suffix(1)) {
            if (const auto found = FindFile(filePath, fmt::format("{}.pal", name)))
                return *found;
        }
        known = "OPTIONS.PAL";
    }
    return FindFile(filePath, *known).value_or(filePath / *known);
}

template const TypeInfo& TypeOf<PaletteResource>();

} // namespace Quillmere
