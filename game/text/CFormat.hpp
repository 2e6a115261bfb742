#pragma once

#include "game/text/TextValue.hpp"

namespace Quillmere::CFormat {

/// Fills the codes of an old text, as in "%ld gold %ld silver" or "%2$s of %1$s". %c, %d, %s and %u all put in the
/// value as it is. A code without a value puts in nothing; what is no code, also one with a width, stays as it stands.
std::string Apply(std::string_view format, const std::vector<TextValue>& args);

} // namespace Quillmere::CFormat
