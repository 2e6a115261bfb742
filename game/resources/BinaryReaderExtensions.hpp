#pragma once

#include "engine/base/BinaryReader.hpp"
#include "game/records/Location.hpp"

#include <map>
#include <optional>
#include <string>
#include <vector>

/// Functions that the decoders of many old formats share. They return texts as UTF-8.
namespace Quillmere {

/// The four letters at the start of a section, without the colon that fills up short tags: "TAG:" reads as "TAG".
std::string ReadTag(BinaryReader&);
/// A table of names by number.
std::map<int, std::string> ReadTags(BinaryReader&);

std::string ReadZeroTerminatedString(BinaryReader&);
/// A zero-terminated text, padded to an even number of bytes.
std::string ReadAlignedString(BinaryReader&);
/// A text in a field of fixed length: it ends at the first zero.
std::string ReadFixedString(BinaryReader&, std::size_t length);
/// The characters with which old files fill up text fields. The last one is byte 255 of code page 437.
inline constexpr std::u32string_view FillingBlanks = U" \t\n\v\f\r\u00A0";
/// A text out of a block of texts, from an offset to the next zero. Empty when the offset lies outside.
std::string GetZeroTerminatedString(std::span<const std::byte> texts, std::size_t offset);

/// Replaces all letters outside ASCII by '?'.
std::string AsAscii(std::string_view name);

/// Reads a count, and as many offsets.
std::vector<std::uint16_t> ReadOffsets(BinaryReader&);

struct NameTable {
    std::uint16_t Size = 0; // of the texts, by the file's own account
    std::vector<std::string> Names;
};
/// Reads a count, an offset for each name, their size, and the names. One that lies outside is blank, and told in the
/// log.
NameTable ReadNameTable(std::string_view file, BinaryReader&);

/// Reads seven bytes. The rotation is unsigned.
Location ReadLocation(BinaryReader&);

std::uint8_t PeekByte(BinaryReader&);

/// "MONST12.DAT" gives 12. Throws Overflow when the number is too large.
std::optional<int> FirstNumberIn(std::string_view id);

} // namespace Quillmere
