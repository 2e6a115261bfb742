#pragma once

#include <vector>

/// The strip on top of the screen that shows which spells last.
namespace Quillmere::SpellEffectCaption {

/// The event's sign in the font of spells; 0 for another event.
int GlyphFor(int eventId);
/// The signs of all events in a mask, in the order of their bits.
std::vector<int> Glyphs(int mask);

} // namespace Quillmere::SpellEffectCaption
