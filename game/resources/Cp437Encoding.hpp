#pragma once

#include <span>
#include <string>
#include <string_view>

/// Code page 437, the letters of the old game: the first 128 are those of ASCII, control codes included.
namespace Quillmere::Cp437Encoding {

char32_t CharacterOf(std::byte);
std::string Decode(std::span<const std::byte>);
/// The bytes of a text. What the code page lacks becomes '?'.
std::string Encode(std::string_view utf8);

} // namespace Quillmere::Cp437Encoding
