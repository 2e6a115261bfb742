/*
 * Holds the built-in looks of dialogue panels and hands them out by row number. CreateShipped
 * fills the rows from small builder functions, which set just the fields that differ from
 * DialogStyle's defaults. IsDefined tells whether a row has a style, and Get relies on it before
 * returning one.
 */
#include "game/records/dialogue/DialogStyleTable.hpp"

#include "engine/base/Errors.hpp"

namespace Quillmere {

namespace {

constexpr LayoutFlow Centered{.Wrap = false, .Justify = LayoutFlowJustify::Center, .Align = LayoutFlowAlign::Center};

/// Text alone, in a light colour with a shadow.
DialogStyle LightText()
{
    // The source is the pen plus 1, so 2 gives a shadow in pen 1.
    return {
        .BodyTextPenColor = 10,
        .TextShadowPenSource = 2,
        .DefaultArea = LayoutHint::PxRect(40, 720, 1525, 450),
        .TextPadLeft = 40,
        .TextPadRight = 40,
        .TextPadTop = 30,
        .TextPadBottom = 12,
    };
}

// A panel whose area starts at DefaultArea's left edge draws no frame, whatever its other edges,
// because DrawsFrame compares just Left.
DialogStyle Panel(float height)
{
    return {
        .FillPenColor = 1,
        .BorderPenColor = 1,
        .ShadowPenColor = 4,
        .DefaultArea = LayoutHint::PxRect(65, 66, 1470, height),
        .TextPadLeft = 50,
        .TextPadRight = 50,
        .TextPadTop = 18,
        .TextPadBottom = 18,
        .FramelessAtDefaultLeft = true,
    };
}

DialogStyle DarkText()
{
    return {
        .DefaultArea = LayoutHint::PxRect(40, 708, 1525, 438),
        .TextPadLeft = 40,
        .TextPadRight = 40,
        .TextPadTop = 30,
        .TextPadBottom = 12,
    };
}

DialogStyle FullScreen()
{
    return {
        .DefaultArea = LayoutHint::PxRect(125, 126, 1350, 960),
        .TextPadLeft = 5,
        .TextPadRight = 5,
        .TextPadTop = 6,
        .TextPadBottom = 6,
    };
}

} // namespace

DialogLayout::DialogLayout()
    : SpeakerPillRow{.Left = LayoutLength::Px(0),
                     .Top = LayoutLength::Px(6),
                     .Right = LayoutLength::Px(0),
                     .Flow = Centered},
      SpeakerPill{
          .Position = LayoutPosition::InFlow,
          .Flow = Centered,
          .Padding =
              LayoutPadding{LayoutLength::Px(90), LayoutLength::Px(18), LayoutLength::Px(90), LayoutLength::Px(18)},
      }
{
}

DialogStyleTable DialogStyleTable::CreateShipped(std::string_view id)
{
    // The position in this list is the row number: 2 is the panel 606 high, 5 the one 726 high.
    return {
        .Id = std::string(id),
        .Rows = {std::nullopt, LightText(), Panel(606), DarkText(), LightText(), Panel(726), FullScreen()},
    };
}

bool DialogStyleTable::IsDefined(int rowIndex) const
{
    return rowIndex >= 0 && rowIndex < std::ssize(Rows) && Rows[rowIndex];
}

const DialogStyle& DialogStyleTable::Get(int rowIndex) const
{
    // This check comes first because IsDefined is also false beyond the rows, and the two cases
    // throw different errors.
    if (rowIndex < 0 || rowIndex >= std::ssize(Rows))
        throw Errors::ArgumentOutOfRange("rowIndex", fmt::format("Must be 0..{}.", std::ssize(Rows) - 1));
    if (!IsDefined(rowIndex))
        throw Errors::InvalidOperation(fmt::format(
            "Row {} of dialogTypeData is unused in the original game (dispatcher never returns this index).",
            rowIndex));
    return *Rows[rowIndex];
}

} // namespace Quillmere
