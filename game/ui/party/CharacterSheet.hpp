/*
 * Holds the layout of a character sheet as constants and small functions that turn an attribute
 * number into places and pens. Attributes 0 to 3 are rows of the panel at the top; 4 to 15 fill
 * two columns of six below it. The drawing code asks for a row's place, then for its pen by
 * whether the value has changed. Places are absolute on the sheet, except the offsets, which are
 * added to a column, a row or another element's corner.
 */
#pragma once

#include "game/records/ImageSet.hpp"
#include "game/rules/party/StatEngine.hpp"

#include <algorithm>
#include <span>
#include <string>

/// Positions on a character sheet, in pixels of 1600 x 1200. Pens are colours, as indices into the palette.
namespace Quillmere {

namespace CharacterSheetLayout {

/// A picture of FrameIconSet and its place in the frame.
struct Piece {
    int IconIndex = 0;
    int X = 0;
    int Y = 0;
    ImageFlags Flags{};

    bool operator==(const Piece&) const = default;
};
BOOST_DESCRIBE_STRUCT(Piece, (), (IconIndex, X, Y, Flags))

inline constexpr std::string_view FrameIconSet = "INVSHP2.BMX";
inline constexpr std::string_view ScreenPalette = "INVENTOR.PAL";

inline constexpr int VerticalRuleIcon = 25;
inline constexpr int HorizontalRuleIcon = 26;
inline constexpr int CornerVineIcon = 24;
inline constexpr int SmallVineIcon = 9;
inline constexpr Piece PanelFrame[] = {
    {VerticalRuleIcon, 420, 54},
    {VerticalRuleIcon, 1520, 54, ImageFlags::HorizontalFlip},
    {HorizontalRuleIcon, 430, 54},
    {HorizontalRuleIcon, 430, 468, ImageFlags::VerticalFlip},
};
inline constexpr Piece FullSheetVines[] = {
    {CornerVineIcon, 10, 642},
    {CornerVineIcon, 940, 642, ImageFlags::HorizontalFlip},
};
inline constexpr Piece CompactSheetVines[] = {
    {SmallVineIcon, 1150, 786, ImageFlags::HorizontalFlip},
    {SmallVineIcon, -20, 786},
};

inline constexpr int PanelX = 420;
inline constexpr int PanelY = 54;
inline constexpr int PanelWidth = 1110;
inline constexpr int PanelHeight = 426;
inline constexpr int PanelFillPen = 168;
// Counted from the corner of the spell button, so the plate lies 1140 pixels to its left in the
// same row.
inline constexpr int NamePlateOffsetX = -1140;
inline constexpr int NamePlateOffsetY = 0;
inline constexpr int PortraitX = 35;
inline constexpr int PortraitY = 54;

// Attributes 4 to 15 make up the lower half; RowOf and FirstRightColumnAttribute rely on this
// start and on six rows to a column.
inline constexpr int LowerHalfFirstAttribute = 4;
inline constexpr int LowerHalfAttributeCount = 12;

inline constexpr int HeadingY = 84;
inline constexpr int RatingsHeadingX = 475;
inline constexpr int ConditionHeadingX = 1050;
inline constexpr int ConditionX = 1100;
inline constexpr int ConditionRoom = 410;
inline constexpr int NormalY = 168;
inline constexpr int TextShadowOffsetX = 5;
inline constexpr int TextShadowOffsetY = 6;
inline constexpr int ConditionPen = 137;
inline constexpr int ConditionShadowPen = 143;
inline constexpr std::string_view NormalKey = "base:uistring:item.condition_normal";
inline constexpr std::string_view RatingsHeadingKey = "base:uistring:item.ratings_header";
inline constexpr std::string_view ConditionHeadingKey = "base:uistring:item.condition_label";

/// Such as "Sick (20%)".
std::string ConditionText(std::string_view name, int rank);

/// Lines count from 1. More than five move closer, so that all lie in the panel.
constexpr int ConditionLineY(int line, int lines)
{
    // `lines` must not be 0, as it divides. Up to five lines stand 54 apart, since 318 / 5 is 63;
    // six stand 53 apart, so the last is at 96 + 318 = 414, above the panel's lower edge at 480.
    return 96 + std::min(54, 318 / lines) * line;
}
constexpr bool IsListed(int conditionValue)
{
    return conditionValue > 0;
}
constexpr std::span<const Piece> Vines(bool fullSheet)
{
    // Both arrays have two pieces and so the same type, which the conditional needs; with unequal
    // lengths this would not compile. The span stays valid, since the arrays live as long as the
    // program.
    return fullSheet ? FullSheetVines : CompactSheetVines;
}

} // namespace CharacterSheetLayout

/// The lower half of a full sheet: two columns of six ratings and skills, with bars.
namespace CharacterSheetRow {

inline constexpr int FirstRightColumnAttribute = 10;
inline constexpr int NameOffsetX = 100;
inline constexpr int ValueOffsetX = 565; // where the value ends
inline constexpr int ValueRoom = 120;
// 565 - 100 - 120 - 10 = 335, which leaves 10 pixels between the name and the room for the value.
inline constexpr int NameRoom = ValueOffsetX - NameOffsetX - ValueRoom - 10;
inline constexpr int TextOffsetY = -6;
inline constexpr int Pen = 10;
inline constexpr int ShadowPen = 1;
inline constexpr int ChangedPen = 137;
inline constexpr int ChangedShadowPen = 143;
inline constexpr std::string_view NotApplicableKey = "base:uistring:attribute.value_unavailable";
inline constexpr int BarEmptyIcon = 21;
inline constexpr int BarFillIcon = 22;
inline constexpr int BarEndMarkerIcon = 23;

constexpr bool IsRightColumn(int attributeNumber)
{
    return attributeNumber >= FirstRightColumnAttribute;
}
constexpr int RowOf(int attributeNumber)
{
    // Attributes 4 to 9 give rows 0 to 5, and 10 to 15 give them again for the right column. A
    // number below 4 would give a negative row.
    return (attributeNumber - CharacterSheetLayout::LowerHalfFirstAttribute) % 6;
}
constexpr int ColumnX(int attributeNumber)
{
    return IsRightColumn(attributeNumber) ? 735 : 150;
}
constexpr int RowY(int attributeNumber)
{
    return 522 + 96 * RowOf(attributeNumber);
}
constexpr int NamePen(bool changed)
{
    return changed ? ChangedPen : Pen;
}
constexpr int NameShadowPen(bool changed)
{
    return changed ? ChangedShadowPen : ShadowPen;
}

constexpr int ClampPercentage(int percentage)
{
    // The text and the bar both go through this, so a value of 130 shows as 100% with a full bar.
    return std::clamp(percentage, 0, 100);
}
/// Such as "  7%". A skill that was never learnt has a text instead.
std::string ValueText(int maximum, int percentage);

/// Bars grow outwards from the gap between the columns.
constexpr int BarX(int attributeNumber)
{
    return IsRightColumn(attributeNumber) ? 805 : 80;
}
constexpr int BarY(int attributeNumber)
{
    return 528 + 96 * RowOf(attributeNumber);
}
constexpr int BarEndMarkerX(int attributeNumber)
{
    return IsRightColumn(attributeNumber) ? 1440 : 70;
}
// Where the picture of the full bar starts, whatever the percentage. On the left this is 235, 500
// pixels before the fixed end at 735.
constexpr int BarFillX(int attributeNumber)
{
    return IsRightColumn(attributeNumber) ? 805 : 235;
}
constexpr int BarFillY(int attributeNumber)
{
    return 576 + 96 * RowOf(attributeNumber);
}

struct Extent {
    int Left = 0;
    int Right = 0;

    bool operator==(const Extent&) const = default;
};
Extent BarFillClip(int attributeNumber, int percentage);

} // namespace CharacterSheetRow

/// The panel at the top: health, stamina, speed and strength.
namespace CharacterSheetPanelRow {

inline constexpr int Count = 4;
// Attributes 0 and 1 show value and maximum; 2 and 3 show the value alone.
inline constexpr int LastAttributeWithMaximum = 1;
inline constexpr int NameX = 525;
inline constexpr int ValueRightX = 820;
inline constexpr int SeparatorX = 850;
inline constexpr int MaximumRightX = 970;
inline constexpr int NameRoom = 210;
inline constexpr int SeparatorRoom = 60;
inline constexpr std::string_view SeparatorKey = "base:uistring:attribute.current_of_max_separator";
inline constexpr int Pen = 159;
inline constexpr int ShadowPen = 0;

constexpr int RowY(int attributeNumber)
{
    return 168 + 66 * attributeNumber;
}
constexpr int RowPen(bool changedSinceLastSeen)
{
    return changedSinceLastSeen ? CharacterSheetRow::ChangedPen : Pen;
}
constexpr int RowShadowPen(bool changedSinceLastSeen)
{
    return changedSinceLastSeen ? CharacterSheetRow::ChangedShadowPen : ShadowPen;
}

} // namespace CharacterSheetPanelRow

} // namespace Quillmere
