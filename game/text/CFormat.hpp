#pragma once

#include "game/text/TextValue.hpp"

namespace Quillmere::CFormat {

/// Puts values into an old text, in place of codes such as "%d", "%ld" or "%2$s". A code without a value is removed.
/// Codes with a width, such as "%5d", stay in the text.
std::string Apply(std::string_view format, const std::vector<TextValue>& args);

} // namespace Quillmere::CFormat
