#pragma once

#include "game/records/DesignFrame.hpp"
#include "game/records/IResource.hpp"
#include "game/records/LayoutHint.hpp"

namespace Quillmere {

/// How the panel of a talk looks. Pens are colours of the palette; 0 draws nothing.
struct DialogStyle {
    std::uint8_t FillPenColor = 0; // 0: no background; otherwise a striped one
    std::uint8_t BorderPenColor = 0;
    std::uint8_t ShadowPenColor = 0;
    std::uint8_t BodyTextPenColor = 0;
    std::uint8_t TextShadowPenSource = 0; // the pen plus 1
    LayoutHint DefaultArea;               // used when a talk doesn't set its own area
    float TextPadLeft = 0;
    float TextPadRight = 0;
    float TextPadTop = 0;
    float TextPadBottom = 0;
    bool FramelessAtDefaultLeft = false; // no frame when the panel begins where DefaultArea does

    bool UsesTexturedFill() const { return FillPenColor != 0; }
    bool HasBorder() const { return BorderPenColor != 0; }
    bool HasDropShadow() const { return ShadowPenColor != 0; }
    bool HasTextShadow() const { return TextShadowPenSource != 0; }
    std::uint8_t TextShadowPenColor() const { return static_cast<std::uint8_t>(TextShadowPenSource - 1); }
    bool DrawsFrame(const LayoutHint& area) const { return !FramelessAtDefaultLeft || area.Left != DefaultArea.Left; }

    bool operator==(const DialogStyle&) const = default;
};
BOOST_DESCRIBE_STRUCT(DialogStyle, (),
                      (FillPenColor, BorderPenColor, ShadowPenColor, BodyTextPenColor, TextShadowPenSource, DefaultArea,
                       TextPadLeft, TextPadRight, TextPadTop, TextPadBottom, FramelessAtDefaultLeft))

/// What the panels of all styles share.
struct DialogLayout {
    LayoutHint SpeakerPillRow; // across the panel, with the speaker's name in its middle
    LayoutHint SpeakerPill;
    float SpeakerPillShadowOffset = 6;
    float SpeakerPillBorderWidth = 6;
    LayoutLength NarrativeBodyTop;
    LayoutLength SpeakerTop = LayoutLength::Px(36);
    float ChromeBorderWidth = 6;
    float ChromeShadowOffset = 6;
    float TextShadowOffsetX = 5;
    float TextShadowOffsetY = 6;

    DialogLayout();

    bool operator==(const DialogLayout&) const = default;
};
BOOST_DESCRIBE_STRUCT(DialogLayout, (),
                      (SpeakerPillRow, SpeakerPill, SpeakerPillShadowOffset, SpeakerPillBorderWidth, NarrativeBodyTop,
                       SpeakerTop, ChromeBorderWidth, ChromeShadowOffset, TextShadowOffsetX, TextShadowOffsetY))

/// The styles of talks, by number. They are built into the program.
struct DialogStyleTable {
    static constexpr ResourceType Type = ResourceType::DAT;
    static constexpr std::string_view ResourceId = "DIALSTYL.DAT";
    static constexpr int Length = 7;

    std::string Id{ResourceId};
    std::vector<std::optional<DialogStyle>> Rows; // row 0 is unused
    DialogLayout Layout;
    DesignFrame Frame;

    static DialogStyleTable CreateShipped(std::string_view id = ResourceId);

    bool IsDefined(int rowIndex) const;
    /// Throws InvalidOperation for a row without a style, and ArgumentOutOfRange beyond the rows.
    const DialogStyle& Get(int rowIndex) const;

    bool operator==(const DialogStyleTable&) const = default;
};
BOOST_DESCRIBE_STRUCT(DialogStyleTable, (), (Id, Rows, Layout, Frame))

} // namespace Quillmere
