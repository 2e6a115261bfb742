#pragma once

#include "engine/base/BinaryReader.hpp"
#include "game/records/Location.hpp"

#include <map>
#include <optional>
#include <string>
#include <vector>

/// What many old formats have in common. Texts come in code page 437 and leave as UTF-8.
namespace Quillmere {

/// The four letters that open a section, without the colon that fills up short ones: "TAG:" reads as "TAG".
std::string ReadTag(BinaryReader&);
/// A table of names by number. Of two names for one number the later one stays.
std::map<int, std::string> ReadTags(BinaryReader&);

std::string ReadZeroTerminatedString(BinaryReader&);
/// A text that takes an even number of bytes together with its zero.
std::string ReadAlignedString(BinaryReader&);
/// A text in a field of fixed length: it ends at the first zero.
std::string ReadFixedString(BinaryReader&, std::size_t length);
/// Blanks of code page 437 that fill up fields. One has no break: byte 255.
inline constexpr std::u32string_view FillingBlanks = U" \t\n\v\f\r\u00A0";
/// A text out of a block of texts, from an offset to the next zero. Empty when the offset lies outside.
std::string GetZeroTerminatedString(std::span<const std::byte> texts, std::size_t offset);

/// A name in plain letters, with '?' for all others.
std::string AsAscii(std::string_view name);

/// Gives the name back, or throws when it is too long for one. Offsets into a table may overlap: a small damaged file
/// would else give gigabytes of names.
std::string CheckName(std::string name);

/// Reads a count, an offset for each text, an unused number, and the texts: names, as CheckName wants them.
std::vector<std::string> ReadNameTable(BinaryReader&);

/// Seven bytes, with an unsigned rotation.
Location ReadLocation(BinaryReader&);

std::uint8_t PeekByte(BinaryReader&);

/// The 12 of "MONST12.DAT". Throws Overflow when it is too large.
std::optional<int> FirstNumberIn(std::string_view id);

} // namespace Quillmere
