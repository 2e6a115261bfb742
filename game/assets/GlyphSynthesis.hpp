#pragma once

#include <string>
#include <string_view>

namespace Quillmere {

struct FontResource;

/// Letters that an old font lacks, made from those it has.
namespace GlyphSynthesis {

/// Adds what the font can't draw yet: accented letters, ligatures, quotation marks and dashes. Gives the characters
/// that can't be made, in the order of their first appearance.
std::u32string AddComposed(FontResource& font, std::u32string_view characters);

/// Whether the font draws a character. A blank beyond ASCII only holds a place.
bool Draws(const FontResource& font, char32_t character);

} // namespace GlyphSynthesis

} // namespace Quillmere
