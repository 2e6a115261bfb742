/*
 * Plain values that describe the layout of a screen's elements. A LayoutHint gives the place and
 * size of one element, and its optional flow, grid and padding concern the children. The types
 * compare field by field and are described to Boost, so generic code can read them by name.
 */
#pragma once

#include "game/records/LayoutValues.hpp"

namespace Quillmere {

// Absolute comes first and so has the value 0, which is what Position{} in LayoutHint yields.
// Another order would change the default.
enum class LayoutPosition { Absolute, InFlow };
BOOST_DESCRIBE_ENUM(LayoutPosition, Absolute, InFlow)

enum class LayoutAnchor {
    // The default anchor of a LayoutHint, again because it has the value 0.
    TopLeft,
    TopCenter,
    TopRight,
    MiddleLeft,
    Center,
    MiddleRight,
    BottomLeft,
    BottomCenter,
    BottomRight,
};
BOOST_DESCRIBE_ENUM(LayoutAnchor, TopLeft, TopCenter, TopRight, MiddleLeft, Center, MiddleRight, BottomLeft,
                    BottomCenter, BottomRight)

enum class LayoutFlowDirection { Row, Column };
BOOST_DESCRIBE_ENUM(LayoutFlowDirection, Row, Column)

enum class LayoutFlowJustify { Start, Center, End, SpaceBetween, SpaceAround };
BOOST_DESCRIBE_ENUM(LayoutFlowJustify, Start, Center, End, SpaceBetween, SpaceAround)

enum class LayoutFlowAlign { Start, Center, End, Stretch };
BOOST_DESCRIBE_ENUM(LayoutFlowAlign, Start, Center, End, Stretch)

/// How an element places its children one after another.
struct LayoutFlow {
    // Empty braces pick the first enumerator: Row here, and Start for Justify and Align.
    LayoutFlowDirection Direction{};
    bool Wrap = true;
    LayoutFlowJustify Justify{};
    LayoutFlowAlign Align{};
    LayoutLength Gap = LayoutLength::Px(0);

    bool operator==(const LayoutFlow&) const = default;
};
BOOST_DESCRIBE_STRUCT(LayoutFlow, (), (Direction, Wrap, Justify, Align, Gap))

struct LayoutGrid {
    LayoutLength CellWidth;
    LayoutLength CellHeight;
    int Columns = 0;
    int Rows = 0;

    bool operator==(const LayoutGrid&) const = default;
};
BOOST_DESCRIBE_STRUCT(LayoutGrid, (), (CellWidth, CellHeight, Columns, Rows))

struct LayoutGridPlacement {
    int Column = 0;
    int Row = 0;
    // Spans start at 1, so a placement covers a single cell unless told otherwise.
    int ColumnSpan = 1;
    int RowSpan = 1;

    bool operator==(const LayoutGridPlacement&) const = default;
};
BOOST_DESCRIBE_STRUCT(LayoutGridPlacement, (), (Column, Row, ColumnSpan, RowSpan))

struct LayoutPadding {
    LayoutLength Left;
    LayoutLength Top;
    LayoutLength Right;
    LayoutLength Bottom;

    bool operator==(const LayoutPadding&) const = default;
};
BOOST_DESCRIBE_STRUCT(LayoutPadding, (), (Left, Top, Right, Bottom))

/// Where an element goes, in pixels of the size for which its screen was designed: see DesignFrame.
struct LayoutHint {
    LayoutPosition Position{};
    LayoutAnchor Anchor{};
    NineSlice Slice;
    LayoutLength Width;
    LayoutLength Height;
    LayoutLength Left;
    LayoutLength Top;
    LayoutLength Right;
    LayoutLength Bottom;
    // An unset optional isn't equal to one that holds default values, so two hints can differ in
    // this alone.
    std::optional<LayoutAspectRatio> AspectRatio;
    std::optional<LayoutFlow> Flow; // places the element's children, as Grid and Padding do
    std::optional<LayoutGrid> Grid;
    std::optional<LayoutPadding> Padding;

    static LayoutHint PxRect(float left, float top, float width, float height);

    bool operator==(const LayoutHint&) const = default;
};
// The list is kept by hand: a field added to the struct must be added here too, or code that goes
// by the description won't see it.
BOOST_DESCRIBE_STRUCT(LayoutHint, (),
                      (Position, Anchor, Slice, Width, Height, Left, Top, Right, Bottom, AspectRatio, Flow, Grid,
                       Padding))

extern template const TypeInfo& TypeOf<LayoutHint>();

} // namespace Quillmere
