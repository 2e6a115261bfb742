/*
 * Turns a mask of events into the glyphs to show, in the order of the event numbers. An empty mask
 * gives an empty list.
 */
#include "game/rules/spells/SpellEffectCaption.hpp"

#include "game/rules/SpellPaletteEvents.hpp"

namespace Quillmere::SpellEffectCaption {

int GlyphFor(int eventId)
{
    // Events 3 and 4 have 34 and 33, so adding 30 to the event wouldn't do.
    constexpr int glyphs[SpellPaletteEvents::Count] = {30, 31, 32, 34, 33, 35, 36, 37, 38};
    return eventId >= 0 && eventId < SpellPaletteEvents::Count ? glyphs[eventId] : 0;
}

std::vector<int> Glyphs(int mask)
{
    std::vector<int> glyphs;
    for (int event = 0; event < SpellPaletteEvents::Count; event++) {
        if (mask & SpellPaletteEvents::BitFor(event))
            glyphs.push_back(GlyphFor(event));
    }
    return glyphs;
}

} // namespace Quillmere::SpellEffectCaption
