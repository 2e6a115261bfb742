/*
 * Gives the inventory screen its default places and sizes as plain data. Boxes, grids and lines of
 * text are LayoutHints, while the finer steps, insets and columns are bare floats. Several values
 * repeat or depend on each other without being derived, so related ones have to be changed
 * together.
 */
#pragma once

#include "game/records/LayoutHint.hpp"

namespace Quillmere {

/// Where things stand on the inventory screen, in pixels of 1600 x 1200. Unset lengths are automatic.
struct InventoryLayout {
    using Length = LayoutLength;

    // Seven columns of 200 and four rows of 180 make 1400 x 720, so the cells run from (70, 72) to
    // (1470, 792).
    LayoutHint GridArea{
        .Left = Length::Px(70),
        .Top = Length::Px(72),
        .Grid = LayoutGrid{.CellWidth = Length::Px(200), .CellHeight = Length::Px(180), .Columns = 7, .Rows = 4},
    };
    // Larger cells than GridArea's: 3 x 490 by 2 x 360 makes 1470 x 720, from (65, 66) to (1535,
    // 786).
    LayoutHint ShopGridArea{
        .Left = Length::Px(65),
        .Top = Length::Px(66),
        .Grid = LayoutGrid{.CellWidth = Length::Px(490), .CellHeight = Length::Px(360), .Columns = 3, .Rows = 2},
    };
    Length ShopNameLineOffset = Length::Px(60);
    // Equals the 3 columns times 2 rows of ShopGridArea. Nothing computes it from them, so a
    // changed grid needs a new number here.
    int ShopPageSize = 6;
    Length MemberShiftX = Length::Px(60);

    LayoutHint LootBox{.Height = Length::Px(792)};
    LayoutHint PaperdollBox = LayoutHint::PxRect(65, 66, 410, 726);      // what a member wears
    LayoutHint GeneralItemsBox = LayoutHint::PxRect(525, 66, 1010, 726); // what else the member carries
    LayoutHint FullItemsBox = LayoutHint::PxRect(65, 66, 1470, 726);     // other goods, such as a chest's
    LayoutHint CrossbowPlaceholder;
    LayoutHint ArmorPlaceholder;
    // Anchored at the top right, so it sets Right and leaves Left automatic; another anchor needs
    // other lengths.
    LayoutHint MoneyReadout{.Anchor = LayoutAnchor::TopRight, .Top = Length::Px(1098), .Right = Length::Px(305)};

    // An item that is looked at
    LayoutHint InspectIcon{.Left = Length::Px(290), .Top = Length::Px(426)};
    // The two lines of the name and the line of the type stand 60 apart, at 90, 150 and 210.
    LayoutHint InspectNameFirstLine{.Left = Length::Px(290), .Top = Length::Px(90)};
    LayoutHint InspectNameSecondLine{.Left = Length::Px(290), .Top = Length::Px(150)};
    LayoutHint InspectTypeLine{.Left = Length::Px(290), .Top = Length::Px(210)};
    LayoutHint InspectStatusLine{.Left = Length::Px(295), .Top = Length::Px(606)};
    LayoutHint StatsOrigin{.Left = Length::Px(700), .Top = Length::Px(180)};
    // Starts 125 further left than StatsOrigin (700 - 575), at the same height.
    LayoutHint StatsWeaponOrigin{.Left = Length::Px(575), .Top = Length::Px(180)};
    float StatsThrustColumn = 425;
    float StatsSwingColumn = 750;
    float StatsValueColumn = 350;
    float StatsLineAdvance = 60;
    float StatsSectionGap = 36;
    float StatsHeaderHeight = 90;
    float StatsUnderlineOffset = 18;
    float StatsStaffNudge = 60;
    float StatsCrossbowOffsetY = 150;
    float StatsArmorIndentX = 75;
    float StatsArmorOffsetY = 90;

    float TextShadowOffsetX = 5;
    float TextShadowOffsetY = 6;
    float IconFlightStepX = 5;
    float IconFlightStepY = 6;
    float PaperdollPlaceholderNudgeY = 6;
    float DragThreshold = 20; // for double clicks, not drags: how far apart the clicks may be
    float ContainerBorderWidthX = 5;
    float StatusIconInsetX = 5;
    float StatusIconInsetY = 6;
    float StatusIconStepX = 50;
    float ContainerBorderWidthY = 6;

    // Compares the floats exactly, so a value that is slightly rounded on its way through a file
    // makes two layouts unequal.
    bool operator==(const InventoryLayout&) const = default;
};
// A field that is left out of this list stays unseen by code that goes by the description, though
// the comparison above still counts it.
BOOST_DESCRIBE_STRUCT(InventoryLayout, (),
                      (GridArea, ShopGridArea, ShopNameLineOffset, ShopPageSize, MemberShiftX, LootBox, PaperdollBox,
                       GeneralItemsBox, FullItemsBox, CrossbowPlaceholder, ArmorPlaceholder, MoneyReadout, InspectIcon,
                       InspectNameFirstLine, InspectNameSecondLine, InspectTypeLine, InspectStatusLine, StatsOrigin,
                       StatsWeaponOrigin, StatsThrustColumn, StatsSwingColumn, StatsValueColumn, StatsLineAdvance,
                       StatsSectionGap, StatsHeaderHeight, StatsUnderlineOffset, StatsStaffNudge, StatsCrossbowOffsetY,
                       StatsArmorIndentX, StatsArmorOffsetY, TextShadowOffsetX, TextShadowOffsetY, IconFlightStepX,
                       IconFlightStepY, PaperdollPlaceholderNudgeY, DragThreshold, ContainerBorderWidthX,
                       StatusIconInsetX, StatusIconInsetY, StatusIconStepX, ContainerBorderWidthY))

} // namespace Quillmere
