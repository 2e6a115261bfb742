#pragma once

#include <string>
#include <string_view>

namespace Quillmere {

struct FontResource;

/// Letters that an old font lacks, made from those it has.
namespace GlyphSynthesis {

/// Adds what the font can't draw yet: accented letters, ligatures, quotation marks and dashes. Returns the characters
/// that can't be made.
std::u32string AddComposed(FontResource& font, std::u32string_view characters);

/// Whether the font has a character. Beyond ASCII, an empty letter counts as missing.
bool Draws(const FontResource& font, char32_t character);

} // namespace GlyphSynthesis

} // namespace Quillmere
