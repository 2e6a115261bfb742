#pragma once

#include <vector>

/// The strip on top of the screen with the signs of lasting spells.
namespace Quillmere::SpellEffectCaption {

/// The sign of one of the SpellPaletteEvents, in the font of spells; 0 for an unknown event.
int GlyphFor(int eventId);
/// The signs of all events in a mask, in the order of their bits.
std::vector<int> Glyphs(int mask);

} // namespace Quillmere::SpellEffectCaption
