#pragma once

namespace Quillmere {

/// Spells cast outside fights.
struct PartySpells {
    int PaletteEventMask = 0;    // a bit for each active spell, see SpellPaletteEvents
    int CastMenuCasterSlot = -1; // the last caster's place in the party; -1: none
    int CastMenuSchool = -1;
};

} // namespace Quillmere
