#pragma once

#include "game/records/DesignFrame.hpp"
#include "game/records/IResource.hpp"
#include "game/records/LayoutHint.hpp"

namespace Quillmere {

struct CreditLine {
    std::string Role;
    std::string Name;
    bool Centered = false;   // only the role is shown, in the middle
    bool RareReveal = false; // shown only sometimes
    bool Sparkle = false;

    bool operator==(const CreditLine&) const = default;
};
BOOST_DESCRIBE_STRUCT(CreditLine, (), (Role, Name, Centered, RareReveal, Sparkle))

/// How the credits roll: rows of a role, a line of dots and a name.
struct CreditsLayout {
    LayoutHint Title;
    LayoutHint Window; // where the rows scroll
    LayoutHint Row;
    LayoutLength FadeTopBand = LayoutLength::Px(96);
    LayoutLength FadeBottomBand = LayoutLength::Px(102);
    LayoutLength FontSize = LayoutLength::Px(48);
    LayoutLength LeaderDotPitch = LayoutLength::Px(20);
    LayoutLength LeaderDotRadius = LayoutLength::Px(2.5f);
    LayoutLength LeaderGap = LayoutLength::Px(10);     // between the role and the first dot
    LayoutLength LeaderGapName = LayoutLength::Px(20); // between the last dot and the name

    CreditsLayout();

    /// How far the first dot lies from the start of its line: at least `bandStart`. The dots of all rows form columns.
    static float FirstDotOffset(float originInRow, float bandStart, float pitch);

    bool operator==(const CreditsLayout&) const = default;
};
BOOST_DESCRIBE_STRUCT(CreditsLayout, (),
                      (Title, Window, Row, FadeTopBand, FadeBottomBand, FontSize, LeaderDotPitch, LeaderDotRadius,
                       LeaderGap, LeaderGapName))

/// CRED.DAT: who made the game.
struct CreditsData {
    static constexpr ResourceType Type = ResourceType::DAT;

    std::string Id;
    std::string Title;
    std::vector<CreditLine> Lines;
    CreditsLayout Layout;
    DesignFrame Frame;

    bool operator==(const CreditsData&) const = default;
};
BOOST_DESCRIBE_STRUCT(CreditsData, (), (Id, Title, Lines, Layout, Frame))
extern template const TypeInfo& TypeOf<CreditsData>();

} // namespace Quillmere
