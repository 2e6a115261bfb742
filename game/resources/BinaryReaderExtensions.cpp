/*
 * Reads the small building blocks of the old files: tags, strings in several layouts, offset
 * lists, name tables and locations. Nearly all of them advance the shared reader, so the calls
 * must follow the order of the file. Text passes through Cp437Encoding on its way to a string.
 */
#include "game/resources/BinaryReaderExtensions.hpp"

#include "engine/base/Text.hpp"
#include "game/resources/Cp437Encoding.hpp"
#include "game/resources/LeaveOut.hpp"
#include "game/resources/TextPool.hpp"

namespace Quillmere {

namespace {
constexpr std::uint64_t TagLength = 4;

// Consumes the closing zero but leaves it out of the result.
Data ReadToZero(BinaryReader& reader)
{
    Data bytes;
    while (const std::uint8_t b = reader.U8())
        bytes.push_back(std::byte{b});
    return bytes;
}
} // namespace

std::string ReadTag(BinaryReader& reader)
{
    std::string tag = Cp437Encoding::Decode(reader.BytesUpTo(TagLength));
    // Shorter tags are padded with colons, which are not part of the name.
    while (tag.ends_with(':'))
        tag.pop_back();
    return tag;
}

std::map<int, std::string> ReadTags(BinaryReader& reader)
{
    reader.U32(); // the size of the table
    std::map<int, std::string> tags;
    for (int count = reader.U16(); count > 0; count--) {
        const int key = reader.U16();
        // If a key occurs twice, the later text replaces the earlier one.
        tags[key] = ReadZeroTerminatedString(reader);
    }
    return tags;
}

std::string ReadZeroTerminatedString(BinaryReader& reader)
{
    return Cp437Encoding::Decode(ReadToZero(reader));
}

std::string ReadAlignedString(BinaryReader& reader)
{
    const Data bytes = ReadToZero(reader);
    // Text and closing zero together fill an even number of bytes. "AB" takes three with its zero,
    // so one more is skipped; "ABC" takes four and needs none.
    if (bytes.size() % 2 == 0)
        reader.Skip(1);
    return Cp437Encoding::Decode(bytes);
}

std::string ReadFixedString(BinaryReader& reader, std::size_t length)
{
    // The reader moves on by the full `length`, even if the text ends earlier.
    return GetZeroTerminatedString(reader.Bytes(length), 0);
}

std::string GetZeroTerminatedString(std::span<const std::byte> texts, std::size_t offset)
{
    // An offset past the end is cut back to it and yields an empty string, since subspan must not
    // start beyond the span. Text without a zero runs to the end.
    const auto text = texts.subspan(std::min(offset, texts.size()));
    const auto end = std::find(text.begin(), text.end(), std::byte{0});
    return Cp437Encoding::Decode(text.first(static_cast<std::size_t>(end - text.begin())));
}

std::string AsAscii(std::string_view name)
{
    std::string plain;
    // Goes by code points, not bytes, so a letter of several bytes becomes a single question mark.
    for (const char32_t letter : CodePoints(name))
        plain += letter < 128 ? static_cast<char>(letter) : '?';
    return plain;
}

std::vector<std::uint16_t> ReadOffsets(BinaryReader& reader)
{
    std::vector<std::uint16_t> offsets(reader.U16());
    for (std::uint16_t& offset : offsets)
        offset = reader.U16();
    return offsets;
}

NameTable ReadNameTable(std::string_view file, BinaryReader& reader)
{
    // The offsets come first, then the size, then the pool of texts; the reader must pass them in
    // this order.
    const auto offsets = ReadOffsets(reader);
    NameTable table{.Size = reader.U16()};
    TextPool texts(reader);
    for (const std::uint16_t offset : offsets) {
        if (offset > texts.Size())
            LeaveOut(file, fmt::format("name {}", table.Names.size()), fmt::format("It would lie at byte {}.", offset));
        table.Names.push_back(texts.At(offset));
    }
    return table;
}

Location ReadLocation(BinaryReader& reader)
{
    // Braces evaluate their initialisers from left to right, so the order of these lines is the
    // order of the bytes in the file.
    return {
        .ZoneNumber = reader.U8(),
        .X = reader.U8(),
        .Y = reader.U8(),
        .XOffset = reader.U8(),
        .YOffset = reader.U8(),
        .ZRotation = reader.U16(),
    };
}

std::uint8_t PeekByte(BinaryReader& reader)
{
    const std::uint8_t next = reader.U8();
    // Steps back over the byte just read, so the next read returns it again.
    reader.Skip(-1);
    return next;
}

std::optional<int> FirstNumberIn(std::string_view id)
{
    constexpr std::string_view digits = "0123456789";
    const std::size_t start = id.find_first_of(digits);
    if (start == id.npos)
        return {};
    // Takes only the first run of digits: "Z05SLOT2" gives 5. If the digits reach the end of the
    // name, the length is too large and substr shortens it.
    return ParseInt(id.substr(start, id.find_first_not_of(digits, start) - start));
}

} // namespace Quillmere
