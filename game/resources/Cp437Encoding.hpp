#pragma once

#include <span>
#include <string>
#include <string_view>

/// Code page 437, the old game's character set. Its first 128 codes are ASCII.
namespace Quillmere::Cp437Encoding {

char32_t CharacterOf(std::byte);
std::string Decode(std::span<const std::byte>);
/// Characters that the code page lacks become '?'.
std::string Encode(std::string_view utf8);

} // namespace Quillmere::Cp437Encoding
