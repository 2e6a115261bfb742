#pragma once

#include <string>
#include <string_view>

/// A language for trying out translations: "Hello" becomes "[Héllö ~~]", foreign and longer.
namespace Quillmere::PseudoLocalization {

inline constexpr std::string_view Locale = "qps";

/// Format codes, tags and arguments of patterns stay as they are, and so does a prefix such as "#12#".
std::string Of(std::string_view english);

std::u32string_view Letters();

/// How many characters must stay together as they are, beginning at i: "%d", "<b>", "@1" or "{name}". 0 for plain text.
std::size_t TokenLength(std::u32string_view text, std::size_t i, std::size_t end);

} // namespace Quillmere::PseudoLocalization
