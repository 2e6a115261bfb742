#pragma once

#include "game/records/spells/Spells.hpp"
#include "game/rules/spells/SpellBook.hpp"

/// Positions on the page that lists a character's spells: a row for each school, with an icon in a box and the names
/// beside it. Positions are in pixels of 1600 x 1200; pens are colours of the palette.
namespace Quillmere::SpellBookPageLayout {

inline constexpr const char* Palette = "INVENTOR.PAL";
inline constexpr const char* IconSet = "BICONS1.BMX";
inline constexpr int Rows = 6;
inline constexpr int BoxX = 30;
inline constexpr int BoxWidth = 195;
inline constexpr int BoxHeight = 180;
inline constexpr int BoxFillPen = 17;
inline constexpr int BoxOutlinePen = 142;
inline constexpr int BoxShadowPen = 0;
inline constexpr int ShadowOffsetX = 5;
inline constexpr int ShadowOffsetY = 6;
inline constexpr int IconX = 45;
inline constexpr int IconOffsetY = 6;
inline constexpr int TextX = 250;
inline constexpr int TextWidth = 1325;
inline constexpr int TextHeight = 180;
inline constexpr int TextPen = 10;
inline constexpr int TextShadowPen = 1;

constexpr int RowY(int rowFromOne)
{
    return 192 * rowFromOne - 162;
}

/// The names of a school's spells that the character knows. Empty for none.
std::string Line(const SpellBookGroup& group, const KnownSpells& knownSpells);

} // namespace Quillmere::SpellBookPageLayout
