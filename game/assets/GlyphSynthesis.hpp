#pragma once

#include <string>
#include <string_view>

namespace Quillmere {

struct FontResource;

namespace GlyphSynthesis {

/// Adds letters that the font lacks, such as "é", made from those it has. Returns the ones that can't be made.
std::u32string AddComposed(FontResource& font, std::u32string_view characters);

/// Whether the font has a character. Beyond ASCII, an empty letter counts as missing.
bool Draws(const FontResource& font, char32_t character);

} // namespace GlyphSynthesis

} // namespace Quillmere
