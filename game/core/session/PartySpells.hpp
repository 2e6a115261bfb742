#pragma once

namespace Quillmere {

/// What the party casts on its way.
struct PartySpells {
    int PaletteEventMask = 0;    // the spells that last now, see SpellPaletteEvents
    int CastMenuCasterSlot = -1; // who cast last, and from which school
    int CastMenuSchool = -1;
};

} // namespace Quillmere
