#pragma once

#include "game/records/FontResource.hpp"

#include "sample/writer/Picture.hpp"
#include "sample/writer/Sources.hpp"

namespace Quillmere::Sample {

/// A font as the text sources draw it, letter by letter:
///
///     font GAME
///       height 8
///       from 65
///       | .##.. ###..
///       | #..#. #..#.
FontResource ReadFont(const Block&);

/// A font of the made-up game, by its name: "GAME".
const FontResource& Letters(std::string_view name);

/// Makes a font unreadable, for "PUZZLE": cuts each letter into three parts and turns every part upside down.
FontResource Unreadable(FontResource);

/// How wide a line of plain ASCII text is, without the gap after its last letter.
int TextWidth(std::string_view text, const FontResource& = Letters("GAME"));
/// Writes a line of text with its upper left corner at a place.
void Write(Picture&, int x, int y, std::string_view text, Pen ink, const FontResource& = Letters("GAME"));
/// Writes in the middle between two columns, with a shadow to the lower right.
void WriteCentred(Picture&, int left, int right, int y, std::string_view text, Pen ink, Pen shadow,
                  const FontResource& = Letters("GAME"));

} // namespace Quillmere::Sample
