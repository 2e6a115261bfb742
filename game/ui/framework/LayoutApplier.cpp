/*
 * Writes a designed layout onto an element's inline style. Apply handles size, aspect ratio,
 * place, flow and padding in turn, and reports to the log what it has to leave out while the other
 * settings still take effect. Lengths pass through ToStyleLength, which catches Auto, and then
 * through Derived, which keeps the unit. ApplyGridPlacement is a route of its own that sets a
 * child's position and size from its cell.
 */
#include "game/ui/framework/LayoutApplier.hpp"

#include "engine/base/Log.hpp"
#include "game/log/RefusedLayout.hpp"

namespace Quillmere {

namespace {
using Ui::Percent;
using Ui::Px;

void Warn(const std::string& text)
{
    Log("").Write(LogLevel::Warning, text);
}

bool IsAuto(LayoutLength length)
{
    return length.Unit == LayoutLengthUnit::Auto;
}

// The hint's AspectRatio must hold a value, which Apply checks. The ratio needs a free axis: with
// Width 400 and Height Auto it settles the height, but with both given nothing is left to settle.
void ApplyAspectRatio(Ui::Element& element, const LayoutHint& hint)
{
    const LayoutAspectRatio ratio = *hint.AspectRatio;
    if (!IsAuto(hint.Width) && !IsAuto(hint.Height))
        Warn(fmt::format("LayoutApplier: ignoring AspectRatio ({}) on '{}' because both Width and Height are explicit "
                         "— that over-constrains the element.",
                         ratio.ToText(), element.Name()));
    else if (ratio.Height() <= 0)
        Warn(fmt::format("LayoutApplier: ignoring AspectRatio on '{}' because it is an uninitialised (default) value "
                         "with no usable ratio.",
                         element.Name()));
    else
        element.Style().AspectRatio(ratio.Ratio());
}

/// One axis of an anchor: its near edge, its middle or its far edge.
struct Anchored {
    std::optional<Ui::Length> near, far;
    Ui::Length shift = Px(0);
};
// In the order near, middle, far. The middle puts the near edge at half of the parent and shifts
// the element back by half of its own size: 200 in a parent of 800 starts at 400 - 100 = 300.
constexpr Anchored Anchors[] = {{.near = Px(0)}, {.near = Percent(50), .shift = Percent(-50)}, {.far = Px(0)}};

/// Insets win over the anchor, on each axis separately.
Anchored Place(Anchored axis, LayoutLength near, LayoutLength far)
{
    if (!IsAuto(near))
        axis.near = LayoutApplier::ToStyleLength(near);
    if (!IsAuto(far))
        axis.far = LayoutApplier::ToStyleLength(far);
    // The shift belongs to the middle anchor alone. With a near inset of 20 it would pull the
    // element half its size away from that inset.
    if (!IsAuto(near) || !IsAuto(far))
        axis.shift = Px(0);
    return axis;
}

void ApplyPlace(Ui::Element& element, const LayoutHint& hint)
{
    // Anchor 5 is column 2 and row 1: the far edge across and the middle down. Values must lie in
    // 0 to 8, as both results index Anchors.
    const int anchor = static_cast<int>(hint.Anchor); // anchors are numbered row by row
    const Anchored across = Place(Anchors[anchor % 3], hint.Left, hint.Right);
    const Anchored down = Place(Anchors[anchor / 3], hint.Top, hint.Bottom);
    element.Style().Left(across.near).Right(across.far).Top(down.near).Bottom(down.far);
    if (across.shift == Px(0) && down.shift == Px(0))
        element.Style().Translate(Ui::Unset);
    else
        element.Style().Translate(across.shift, down.shift);
}

void ApplyFlow(Ui::Element& element, const LayoutFlow& flow)
{
    using enum Ui::Justify;
    // The enums' values index these two tables, so the entries must keep the order of the
    // enumerators, and a new enumerator needs an entry here.
    constexpr Ui::Justify justify[] = {FlexStart, Center, FlexEnd, SpaceBetween, SpaceAround};
    constexpr Ui::Align align[] = {Ui::Align::FlexStart, Ui::Align::Center, Ui::Align::FlexEnd, Ui::Align::Stretch};
    element.Style()
        .FlexDirection(flow.Direction == LayoutFlowDirection::Column ? Ui::FlexDirection::Column
                                                                     : Ui::FlexDirection::Row)
        .FlexWrap(flow.Wrap ? Ui::FlexWrap::Wrap : Ui::FlexWrap::NoWrap)
        .JustifyContent(justify[static_cast<int>(flow.Justify)])
        .AlignItems(align[static_cast<int>(flow.Align)]);
    if (flow.Gap.Value != 0)
        RefuseUnresolvable("LayoutFlow.Gap", flow.Gap.ToText(),
                           "the interface has no flex-gap property, so the children are laid out touching and the "
                           "spacing is lost");
}

void ApplyPadding(Ui::Element& element, const LayoutPadding& padding)
{
    // A side that is Auto gets back the inline padding it had, so a hint can change one side
    // alone.
    const auto side = [](LayoutLength length, std::optional<Ui::Length> before) {
        return IsAuto(length) ? before : LayoutApplier::ToStyleLength(length);
    };
    Ui::InlineStyle& style = element.Style();
    style.PaddingLeft(side(padding.Left, style.PaddingLeft()))
        .PaddingTop(side(padding.Top, style.PaddingTop()))
        .PaddingRight(side(padding.Right, style.PaddingRight()))
        .PaddingBottom(side(padding.Bottom, style.PaddingBottom()));
}

// Names an element for the log even when its own name is empty: its kind and first class, then the
// nearest parent with a name. The climb ends at the root, and then the text has no "in" part.
std::string Describe(const Ui::Element& element)
{
    if (!element.Name().empty())
        return element.Name();
    std::string text(element.Kind());
    if (!element.Classes().empty())
        text += "." + element.Classes().front();
    const Ui::Element* around = element.Parent();
    while (around && around->Name().empty())
        around = around->Parent();
    return around ? text + " in " + around->Name() : text;
}
} // namespace

void LayoutApplier::Apply(Ui::Element& element, const LayoutHint& hint)
{
    if (!IsAuto(hint.Width))
        element.Style().Width(ToStyleLength(hint.Width));
    if (!IsAuto(hint.Height))
        element.Style().Height(ToStyleLength(hint.Height));
    if (hint.AspectRatio)
        ApplyAspectRatio(element, hint);

    if (hint.Position == LayoutPosition::Absolute) {
        element.Style().Position(Ui::Position::Absolute);
        ApplyPlace(element, hint);
    } else {
        element.Style().Position(Ui::Position::Relative);
        const LayoutLength insets[] = {hint.Left, hint.Top, hint.Right, hint.Bottom};
        if (hint.Anchor != LayoutAnchor::TopLeft || !std::ranges::all_of(insets, IsAuto))
            Warn(fmt::format("LayoutApplier: ignoring Anchor/insets on '{}' because Position is InFlow — an in-flow "
                             "element is placed by its parent's layout, not an anchor or inset, so that "
                             "over-constrains the element.",
                             element.Name()));
    }
    if (hint.Flow)
        ApplyFlow(element, *hint.Flow);
    if (hint.Padding)
        ApplyPadding(element, *hint.Padding);
    if (const NineSlice& slice = hint.Slice; slice != NineSlice())
        RefuseUnresolvable("LayoutHint.Slice",
                           fmt::format("({}, {}, {}, {})", slice.Left, slice.Top, slice.Right, slice.Bottom),
                           "nine-slice borders are not implemented, so the element's background is drawn stretched "
                           "rather than sliced — the element is still sized and placed");
}

void LayoutApplier::ApplyGridPlacement(Ui::Element& child, const LayoutGrid& grid, const LayoutGridPlacement& placement)
{
    // Auto has no number to multiply by a column or row. The return comes before any change of
    // style, so the child keeps its old place and size.
    if (IsAuto(grid.CellWidth) || IsAuto(grid.CellHeight)) {
        Log("").Write(
            LogLevel::Error,
            fmt::format("LayoutApplier: cannot place '{}' in a grid whose cell size is Auto ({} x {}). A cell "
                        "offset is Column x CellWidth, and 'intrinsic' is not a length that can be "
                        "multiplied — every cell would collapse. Give the grid an explicit "
                        "CellWidth/CellHeight (px or percent).",
                        Describe(child), grid.CellWidth.ToText(), grid.CellHeight.ToText()));
        return;
    }
    // Keeps the cell's unit. With cells 25 percent wide, Column 2 and ColumnSpan 1 give a left of
    // 50 percent and a width of 25. Columns and rows count from 0.
    const auto cells = [](LayoutLength cell, int count) {
        return Derived(cell.Value * static_cast<float>(count), cell);
    };
    child.Style()
        .Position(Ui::Position::Absolute)
        .Left(cells(grid.CellWidth, placement.Column))
        .Top(cells(grid.CellHeight, placement.Row))
        .Width(cells(grid.CellWidth, placement.ColumnSpan))
        .Height(cells(grid.CellHeight, placement.RowSpan));
}

Ui::Length LayoutApplier::ToStyleLength(LayoutLength length)
{
    return IsAuto(length) ? Ui::Auto : Derived(length.Value, length);
}

// Anything but a percentage turns into pixels, even Auto, so callers must rule out Auto first, as
// ToStyleLength does.
Ui::Length LayoutApplier::Derived(float value, LayoutLength source)
{
    return IsDesignPx(source) ? Px(value) : Percent(value);
}

Ui::Length LayoutApplier::ShadowInset(LayoutLength inset, float offset, std::string_view field,
                                      std::string_view consequence, bool& warned)
{
    if (IsDesignPx(inset))
        return Px(inset.Value + offset);
    // Pixels can't be added to a percentage, so it goes through without the offset. The exchange
    // sets the caller's flag and gives back its old value, so only the first call with that flag
    // reports.
    if (!std::exchange(warned, true))
        RefuseUnresolvable(field, inset.ToText(), consequence);
    return Percent(inset.Value);
}

std::optional<Vec2> LayoutApplier::TryResolvePoint(const LayoutHint& hint, std::string_view field,
                                                   std::string_view consequence)
{
    // One percentage is enough to refuse the point, since its pixels depend on the parent's size.
    if (IsDesignPx(hint.Left) && IsDesignPx(hint.Top))
        return Vec2{hint.Left.Value, hint.Top.Value};
    RefuseUnresolvable(field, fmt::format("{}, {}", hint.Left.ToText(), hint.Top.ToText()), consequence);
    return {};
}

} // namespace Quillmere
