/*
 * Lays out a tree of elements in the manner of flexbox: columns, rows that may wrap, and children
 * placed absolutely. LayOut starts a Layouter at the root, and Place goes down from there: it
 * stores an element's box, notes whether it moved, and arranges the children, who are placed the
 * same way. For children in flow, Items gathers styles and limits, MeasureColumn or MeasureRow
 * finds sizes, and Share divides the room along the direction. Results are kept in each element's
 * _measured and reused while the inputs match, so whoever changes a style or a child must drop
 * them before the next pass.
 */
#include "engine/ui/Layout.hpp"

#include <span>

namespace Quillmere::Ui {

namespace {

constexpr float Infinite = std::numeric_limits<float>::infinity();
constexpr float Hair = 0.01f; // rounding errors of shares and percentages are smaller

Vec2 Sum(const Edges& edges)
{
    return {edges.left + edges.right, edges.top + edges.bottom};
}

/// Percentages of a border count as 0, for they are of the element's own box, which isn't known yet.
float InPx(Length border)
{
    return border.unit == Length::Unit::Px ? border.value : 0;
}

/// An element's own edges in numbers. Percentages are of its parent's inner width.
struct Frame {
    Edges margin, border, padding;

    Frame(const ResolvedStyle& s, float width)
        : margin{s.marginLeft.Of(width), s.marginTop.Of(width), s.marginRight.Of(width), s.marginBottom.Of(width)},
          border{InPx(s.borderLeftWidth), InPx(s.borderTopWidth), InPx(s.borderRightWidth), InPx(s.borderBottomWidth)},
          padding{s.paddingLeft.Of(width), s.paddingTop.Of(width), s.paddingRight.Of(width), s.paddingBottom.Of(width)}
    {
    }

    Vec2 Outside() const { return Sum(margin); }
    Vec2 Inside() const { return Sum(border) + Sum(padding); }
};

/// A minimum wins over a maximum.
struct Limits {
    float least = 0, most = Infinite;

    // With a least of 50 and a most of 30, a value of 40 is first cut to 30, then raised to 50.
    float Clamp(float value) const { return std::max(least, std::min(value, most)); }
};

/// A child in flow while its parent's room is shared out. Sizes are of border boxes.
struct Item {
    Element& element;
    const ResolvedStyle& style;
    Frame frame;
    Limits width, height;
    std::optional<float> givenHeight; // none: the content decides
    Align align = Align::Stretch;     // across the direction
    // The border box. In a column its height stays 0 until Share has set it, so sums before that
    // must use `wanted`, not OuterHeight().
    Vec2 size;
    float base = 0, wanted = 0; // along the direction: before and after its limits
    float shared = 0;           // along the direction: after sharing, before its limits
    bool isFixed = false;

    float OuterWidth() const { return size.x + frame.Outside().x; }
    float OuterHeight() const { return size.y + frame.Outside().y; }
};

/// One direction of an item, for sharing.
struct Along {
    // Pointers to members let Share work on widths and heights with the same code.
    float Vec2::* axis;
    Limits Item::* limits;
};
constexpr Along Across{&Vec2::x, &Item::width};
constexpr Along Down{&Vec2::y, &Item::height};

/// Gives each item its size along the direction: what is left over goes to those that grow, what is missing comes from
/// those that shrink, within the limits of each.
void Share(std::span<Item> items, float room, Along along)
{
    float missing = -room;
    for (const Item& item : items)
        missing += item.wanted + item.frame.Outside().*along.axis;
    // Decided once, from the sizes within their limits. The rounds below never switch between
    // growing and shrinking.
    const bool grows = missing < 0;

    const auto factor = [&](const Item& item) { return grows ? item.style.flexGrow : item.style.flexShrink; };
    // Shrinking also counts the size inside the edges, so large items give more. With equal
    // factors and no edges, items of 100 and 300 that lack 40 together give 10 and 30.
    const auto weight = [&](const Item& item) {
        return grows ? item.style.flexGrow
                     : item.style.flexShrink * std::max(0.f, item.base - item.frame.Inside().*along.axis);
    };
    for (Item& item : items) {
        item.size.*along.axis = item.wanted;
        // An item whose maximum already cut it can't grow, and one whose minimum already raised it
        // can't shrink. Such items keep their wanted size and just take up room.
        item.isFixed = factor(item) == 0 || (grows ? item.base > item.wanted : item.base < item.wanted);
    }
    std::optional<float> firstLeft;
    for (;;) {
        float left = room, factors = 0, weights = 0;
        for (const Item& item : items) {
            // Items still in play count with their base, not with the last round's size, so each
            // round shares afresh.
            left -= (item.isFixed ? item.size.*along.axis : item.base) + item.frame.Outside().*along.axis;
            if (!item.isFixed) {
                factors += factor(item);
                weights += weight(item);
            }
        }
        // Nobody is left to take a share, so the sizes are final. This is also the way out for an
        // empty list.
        if (factors == 0)
            return;
        firstLeft = firstLeft.value_or(left);
        // Factors that add up to less than 1 hand out only that part of the room. A single item
        // with a base of 0 and a grow factor of 0.5 in a room of 100 gets 50, and the rest stays
        // free.
        if (factors < 1 && std::abs(*firstLeft * factors) < std::abs(left))
            left = *firstLeft * factors;

        float added = 0;
        for (Item& item : items) {
            if (item.isFixed)
                continue;
            // The weights can be 0 although the factors aren't, when the shrinking items have
            // nothing inside their edges. They keep their base then.
            item.shared = item.base + (weights > 0 ? left * weight(item) / weights : 0);
            item.size.*along.axis = (item.*along.limits).Clamp(item.shared);
            added += item.size.*along.axis - item.shared;
        }
        for (Item& item : items) {
            const float change = item.size.*along.axis - item.shared;
            // Fixes the items whose limits pushed the total off, then shares again; at least one
            // is fixed in each round, so the loop ends. Three items with base 0 and grow factor 1
            // in a room of 300 get 100 each. If the first may have 50 at most, `added` is -50, it
            // is fixed at 50, and the others get 125 each in the next round.
            item.isFixed |= added > Hair ? change > 0 : added < -Hair ? change < 0 : true;
        }
    }
}

/// A row's children that stand beside each other.
struct Line {
    // A view into the vector from Items(), which must outlive the line and must not grow
    // meanwhile.
    std::span<Item> items;
    float height = 0;
};

/// How far the first child stands from the start, and how much more there is between the others.
struct Spacing {
    float before = 0, between = 0;
};

// `left` is negative when the children overflow: Center then lets them stick out on both sides,
// FlexEnd at the start, and the spacing kinds fall back to the start. With 60 left and 3 children,
// SpaceBetween puts 30 between them, while SpaceAround puts 10 before the first and 20 between.
Spacing Justified(Justify justify, float left, std::size_t count)
{
    const auto n = static_cast<float>(count);
    switch (justify) {
    case Justify::FlexStart:
        return {};
    case Justify::Center:
        return {left / 2, 0};
    case Justify::FlexEnd:
        return {left, 0};
    case Justify::SpaceBetween:
        return {0, left > 0 && count > 1 ? left / (n - 1) : 0};
    case Justify::SpaceAround:
        return left > 0 ? Spacing{left / n / 2, left / n} : Spacing{};
    }
    return {};
}

float Aligned(Align align, float left)
{
    // Stretch ends up at 0 too, for a stretched item normally fills its line and one held back by
    // a limit stays at the start.
    return align == Align::Center ? left / 2 : align == Align::FlexEnd ? left : 0;
}

/// A parent as its children see it.
struct Room {
    Vec2 size;    // without border and padding
    bool isKnown; // whether percent heights count

    // A percentage of a height that itself depends on the content would go round in a circle, so
    // it is treated as not given.
    bool Counts(Length height) const { return height.unit == Length::Unit::Px || (!height.IsAuto() && isKnown); }
};

bool Differ(const Rect& a, const Rect& b)
{
    // Comparisons with NaN are false, so the negation makes a box with NaN count as different.
    return !(std::abs(a.x - b.x) <= Hair && std::abs(a.y - b.y) <= Hair && std::abs(a.width - b.width) <= Hair &&
             std::abs(a.height - b.height) <= Hair);
}

} // namespace

class Layouter {
public:
    /// Puts an element where its parent wants it, and all below it in their places.
    void Place(Element&, const Frame&, Rect box, bool heightKnown);
    // Leaves the list empty, so it belongs at the end of a pass.
    std::vector<Moved> TakeMoved() { return std::move(_moved); }

private:
    using Widths = Element::Widths;

    static bool IsShown(const Element& child) { return child._resolved.display == Display::Flex; }
    static bool IsInFlow(const Element& child)
    {
        // Absolute children and those not displayed neither add to their parent's content size nor
        // take a share of its room.
        return IsShown(child) && child._resolved.position == Position::Relative;
    }
    static bool HasFlow(const Element& element)
    {
        return std::any_of(element._children.begin(), element._children.end(), [](auto& c) { return IsInFlow(*c); });
    }

    Widths InnerWidths(Element&);
    Widths OuterWidths(Element& child);
    float Fit(Element&, const Frame&, float room);
    float InnerHeight(Element&, float innerWidth);
    float HeightAt(Element&, const Frame&, float width);

    std::vector<Item> Items(Element&, Room);
    void MeasureColumn(std::span<Item>, Room);
    std::vector<Line> MeasureRow(std::span<Item>, Room, FlexWrap);

    void ArrangeColumn(Element&, Room);
    void ArrangeRow(Element&, Room);
    void PlaceItem(Element& parent, const Item&, Vec2 at, Room, bool heightKnown);
    void PlaceAbsolute(Element& parent, Element& child, Room);
    static void Hide(Element&);

    std::vector<Moved> _moved;
};

/// How wide the content wants to be and must be, without the element's own edges.
Layouter::Widths Layouter::InnerWidths(Element& element)
{
    // A reference to the element's own store: the assignments below fill it, and later calls
    // return at once.
    auto& known = element._measured.widths;
    if (known)
        return *known;
    if (!HasFlow(element))
        return *(known = element.ContentWidths());
    Widths all;
    const bool isRow = element._resolved.flexDirection == FlexDirection::Row;
    const bool wraps = element._resolved.flexWrap == FlexWrap::Wrap;
    for (const ElementPtr& child : element._children) {
        if (!IsInFlow(*child))
            continue;
        const Widths widths = OuterWidths(*child);
        all.widest = isRow ? all.widest + widths.widest : std::max(all.widest, widths.widest);
        // A row that may wrap can be as narrow as its most demanding child, one that may not needs
        // the sum. Children that must have 40 and 30 make 40 with wrapping and 70 without.
        all.narrowest = isRow && !wraps ? all.narrowest + widths.narrowest : std::max(all.narrowest, widths.narrowest);
    }
    return *(known = all);
}

/// What a child adds to its parent's widths. Percent widths count as auto, percent edges as 0.
Layouter::Widths Layouter::OuterWidths(Element& child)
{
    const ResolvedStyle& style = child._resolved;
    const Frame frame(style, 0);
    const float edges = frame.Inside().x;
    const auto isPx = [](Length length) { return length.unit == Length::Unit::Px; };
    // The least is never below the border and padding, which always need their room. A width of
    // 100 with a minimum of 120 and margins of 5 on both sides counts as 130.
    const Limits limits{std::max(edges, isPx(style.minWidth) ? style.minWidth.value : 0),
                        isPx(style.maxWidth) ? style.maxWidth.value : Infinite};
    Widths widths;
    if (isPx(style.width))
        widths = {style.width.value, style.width.value};
    else if (isPx(style.height) && style.aspectRatio > 0)
        widths = {style.height.value * style.aspectRatio, style.height.value * style.aspectRatio};
    else
        widths = {InnerWidths(child).narrowest + edges, InnerWidths(child).widest + edges};
    const float margins = frame.Outside().x;
    return {limits.Clamp(widths.narrowest) + margins, limits.Clamp(widths.widest) + margins};
}

/// As wide as the content wants to be, but no wider than the room unless it must be.
float Layouter::Fit(Element& element, const Frame& frame, float room)
{
    const Widths widths = InnerWidths(element);
    const float edges = frame.Inside().x;
    // Without edges, content that wants 200 and must have 80 gets 120 in a room of 120, 80 in a
    // room of 50 and 200 in a room of 500.
    return std::min(widths.widest + edges, std::max(widths.narrowest + edges, room));
}

/// The height that the content takes at a width, without the element's own edges and limits.
float Layouter::InnerHeight(Element& element, float innerWidth)
{
    auto& known = element._measured.heights; // by width, the latest first
    for (const Vec2 pair : known) {
        // Widths must match exactly. A width that is off by a rounding error is simply measured
        // again.
        if (pair.x == innerWidth)
            return pair.y;
    }
    float height = 0;
    if (!HasFlow(element)) {
        height = element.ContentHeight(innerWidth);
    } else {
        // The height is what is being looked for, so percent heights of children don't count here.
        // For the same reason a column adds up wanted heights and shares nothing.
        const Room room{{innerWidth, 0}, false};
        auto items = Items(element, room);
        if (element._resolved.flexDirection == FlexDirection::Column) {
            MeasureColumn(items, room);
            for (const Item& item : items)
                height += item.wanted + item.frame.Outside().y;
        } else {
            for (const Line& line : MeasureRow(items, room, element._resolved.flexWrap))
                height += line.height;
        }
    }
    // Makes room at the front and drops the oldest pair.
    std::shift_right(known.begin(), known.end(), 1);
    known[0] = {innerWidth, height};
    return height;
}

float Layouter::HeightAt(Element& element, const Frame& frame, float width)
{
    const Vec2 edges = frame.Inside();
    // From border box to border box. Edges wider than the box leave a content width of 0, not a
    // negative one.
    return InnerHeight(element, std::max(0.f, width - edges.x)) + edges.y;
}

std::vector<Item> Layouter::Items(Element& element, Room room)
{
    std::vector<Item> items;
    items.reserve(element._children.size());
    for (const ElementPtr& child : element._children) {
        if (!IsInFlow(*child))
            continue;
        const ResolvedStyle& s = child->_resolved;
        Item item{*child, s, Frame(s, room.size.x)};
        const Vec2 edges = item.frame.Inside();
        item.width = {std::max(edges.x, s.minWidth.Of(room.size.x)),
                      s.maxWidth.IsAuto() ? Infinite : s.maxWidth.Of(room.size.x)};
        // A percent limit counts only when the parent's height is known. Otherwise the minimum
        // falls back to the edges and the maximum to none.
        item.height = {std::max(edges.y, room.Counts(s.minHeight) ? s.minHeight.Of(room.size.y) : 0),
                       room.Counts(s.maxHeight) ? s.maxHeight.Of(room.size.y) : Infinite};
        if (room.Counts(s.height))
            item.givenHeight = s.height.Of(room.size.y);
        item.align = s.alignSelf == Align::Auto ? element._resolved.alignItems : s.alignSelf;
        items.push_back(item);
    }
    return items;
}

/// Each child's width, and the height that it wants.
void Layouter::MeasureColumn(std::span<Item> items, Room room)
{
    for (Item& item : items) {
        const float ratio = item.style.aspectRatio;
        // What a stretched child fills: the parent's inner width less the child's own margins.
        const float rest = room.size.x - item.frame.Outside().x;
        float width = rest;
        if (!item.style.width.IsAuto())
            width = item.style.width.Of(room.size.x);
        else if (item.align != Align::Stretch)
            width = item.givenHeight && ratio > 0 ? *item.givenHeight * ratio : Fit(item.element, item.frame, rest);
        item.size.x = item.width.Clamp(width);

        // The width must be settled first, for both the ratio and the content derive the height
        // from it. A width of 200 with a ratio of 2 gives a height of 100.
        if (item.givenHeight)
            item.base = *item.givenHeight;
        else
            item.base = ratio > 0 ? item.size.x / ratio : HeightAt(item.element, item.frame, item.size.x);
        item.wanted = item.height.Clamp(item.base);
    }
}

/// Each child's size before it is stretched, and the lines.
std::vector<Line> Layouter::MeasureRow(std::span<Item> items, Room room, FlexWrap wrap)
{
    for (Item& item : items) {
        if (!item.style.width.IsAuto())
            item.base = item.style.width.Of(room.size.x);
        else if (item.givenHeight && item.style.aspectRatio > 0)
            item.base = *item.givenHeight * item.style.aspectRatio;
        else
            item.base = InnerWidths(item.element).widest + item.frame.Inside().x;
        // Lines are broken by these limited widths. Share starts again from `base` for the items
        // that can still change.
        item.wanted = item.width.Clamp(item.base);
    }

    std::vector<Line> lines;
    for (std::size_t first = 0, end = 0; first < items.size(); first = end) {
        float used = 0;
        for (; end < items.size(); ++end) {
            used += items[end].wanted + items[end].frame.Outside().x;
            // The first item of a line stays even if it is too wide, or the outer loop would never
            // get on. The Hair keeps widths that add up to the room, but for rounding, on one
            // line.
            if (wrap == FlexWrap::Wrap && end > first && used > room.size.x + Hair)
                break;
        }
        lines.push_back({items.subspan(first, end - first)});
    }

    for (Line& line : lines) {
        // Widths come before heights, because the height of the content depends on the final
        // width.
        Share(line.items, room.size.x, Across);
        for (Item& item : line.items) {
            const float ratio = item.style.aspectRatio;
            if (item.givenHeight)
                item.size.y = *item.givenHeight;
            else
                item.size.y = ratio > 0 ? item.size.x / ratio : HeightAt(item.element, item.frame, item.size.x);
            item.size.y = item.height.Clamp(item.size.y);
            line.height = std::max(line.height, item.OuterHeight());
        }
    }
    return lines;
}

void Layouter::ArrangeColumn(Element& element, Room room)
{
    auto items = Items(element, room);
    MeasureColumn(items, room);
    if (element._scrolls) {
        float wanted = 0;
        for (const Item& item : items)
            wanted += item.wanted + item.frame.Outside().y;
        // A scrolling column gets all the room its children want, so they don't shrink: with 300
        // wanted in a height of 200, 300 is shared out. `room` is a copy, so absolute children
        // still see the real height.
        room.size.y = std::max(room.size.y, wanted);
    }
    Share(items, room.size.y, Down);

    float left = room.size.y;
    for (const Item& item : items)
        left -= item.OuterHeight();
    const auto [before, between] = Justified(element._resolved.justifyContent, left, items.size());
    float y = before;
    for (Item& item : items) {
        // MeasureColumn took this width from the given height, but sharing may have changed the
        // height since, so the width follows it.
        const bool byRatio = item.style.aspectRatio > 0;
        if (byRatio && item.givenHeight && item.style.width.IsAuto() && item.align != Align::Stretch)
            item.size.x = item.width.Clamp(item.size.y * item.style.aspectRatio);
        const float x = Aligned(item.align, room.size.x - item.OuterWidth());
        // A child's percent heights count when its own height doesn't hang on its content: it is
        // shared out of a known height, given, or derived from the width.
        PlaceItem(element, item, {x, y}, room, room.isKnown || item.givenHeight || byRatio);
        y += item.OuterHeight() + between;
    }
}

void Layouter::ArrangeRow(Element& element, Room room)
{
    const ResolvedStyle& style = element._resolved;
    auto items = Items(element, room);
    auto lines = MeasureRow(items, room, style.flexWrap);

    float y = 0;
    // A single line takes the parent's whole height, even when its items are higher.
    if (style.flexWrap == FlexWrap::NoWrap) {
        for (Line& line : lines)
            line.height = room.size.y;
    } else {
        float left = room.size.y;
        for (const Line& line : lines)
            left -= line.height;
        y = Aligned(style.alignContent, left);
        // Lines of 30 and 50 in a height of 100 leave 20, so they become 40 and 60. Without lines
        // the loop doesn't run, and nothing is divided by 0.
        if (style.alignContent == Align::Stretch && left > 0) {
            for (Line& line : lines)
                line.height += left / static_cast<float>(lines.size());
        }
    }

    for (Line& line : lines) {
        float left = room.size.x;
        for (const Item& item : line.items)
            left -= item.OuterWidth();
        const auto [before, between] = Justified(style.justifyContent, left, line.items.size());
        float x = before;
        for (Item& item : line.items) {
            // Stretching waits until the line has its final height. It replaces a height from the
            // content or the ratio, but the width stays as shared.
            const bool stretched = item.align == Align::Stretch && item.style.height.IsAuto();
            if (stretched)
                item.size.y = item.height.Clamp(line.height - item.frame.Outside().y);
            const float below = Aligned(item.align, line.height - item.OuterHeight());
            PlaceItem(element, item, {x, y + below}, room, stretched || item.givenHeight || item.style.aspectRatio > 0);
            x += item.OuterWidth() + between;
        }
        y += line.height;
    }
}

/// Insets move a child in flow and nothing else.
void Layouter::PlaceItem(Element& parent, const Item& item, Vec2 at, Room room, bool heightKnown)
{
    const ResolvedStyle& s = item.style;
    // Place has stored the parent's edges before it arranges the children. `at` comes in counted
    // from the content box and leaves counted from the border box.
    const Geometry& outside = parent._layout;
    at += {outside.border.left + outside.padding.left + item.frame.margin.left,
           outside.border.top + outside.padding.top + item.frame.margin.top};
    // With both insets given, left wins over right, and top over bottom below. The next siblings
    // don't notice, since the callers advance by size alone.
    if (!s.left.IsAuto())
        at.x += s.left.Of(room.size.x);
    else
        at.x -= s.right.Of(room.size.x);
    if (room.Counts(s.top))
        at.y += s.top.Of(room.size.y);
    else if (room.Counts(s.bottom))
        at.y -= s.bottom.Of(room.size.y);
    Place(item.element, item.frame, {at.x, at.y, item.size.x, item.size.y}, heightKnown);
}

/// Counts from the parent's padding box. Without insets the child stands where it would stand alone.
void Layouter::PlaceAbsolute(Element& parent, Element& child, Room room)
{
    const ResolvedStyle& s = child._resolved;
    const Geometry& outside = parent._layout;
    // The padding box: percentages of absolute children are of this, not of the inner size as for
    // children in flow.
    const Vec2 whole = room.size + Sum(outside.padding);
    const Frame frame(s, whole.x);
    const Vec2 edges = frame.Inside();
    // What the insets and margins leave over. In a width of 200 with left 10, right 30 and margins
    // of 5 on both sides, 150 remain, which is the width of a child with both insets and none of
    // its own.
    const Vec2 free = whole - frame.Outside() -
                      Vec2{s.left.Of(whole.x) + s.right.Of(whole.x), s.top.Of(whole.y) + s.bottom.Of(whole.y)};
    const bool isWide = !s.left.IsAuto() && !s.right.IsAuto();
    const bool isHigh = !s.top.IsAuto() && !s.bottom.IsAuto();
    const bool byRatio = s.aspectRatio > 0;

    Vec2 size;
    if (!s.width.IsAuto())
        size.x = s.width.Of(whole.x);
    else if (!s.height.IsAuto() && byRatio)
        size.x = s.height.Of(whole.y) * s.aspectRatio;
    else
        size.x = isWide ? free.x : Fit(child, frame, free.x);
    size.x = Limits{std::max(edges.x, s.minWidth.Of(whole.x)), s.maxWidth.IsAuto() ? Infinite : s.maxWidth.Of(whole.x)}
                 .Clamp(size.x);
    if (!s.height.IsAuto())
        size.y = s.height.Of(whole.y);
    else if (byRatio)
        size.y = size.x / s.aspectRatio;
    else
        size.y = isHigh ? free.y : HeightAt(child, frame, size.x);
    // Limits come last, so they also hold for sizes from a ratio or from the insets.
    size.y =
        Limits{std::max(edges.y, s.minHeight.Of(whole.y)), s.maxHeight.IsAuto() ? Infinite : s.maxHeight.Of(whole.y)}
            .Clamp(size.y);

    const bool isRow = parent._resolved.flexDirection == FlexDirection::Row;
    // A single child has no neighbours, so just the space before it matters. Across the direction
    // the parent's alignItems decides; the child's own alignSelf is not asked.
    const auto alone = [&](float left, bool along) {
        return along ? Justified(parent._resolved.justifyContent, left, 1).before
                     : Aligned(parent._resolved.alignItems, left);
    };
    const Vec2 left = room.size - size - frame.Outside();
    Vec2 at = {outside.padding.left + alone(left.x, isRow), outside.padding.top + alone(left.y, !isRow)};
    // With both insets given, left decides where the child stands, also when a width of its own or
    // a limit keeps it from filling the space.
    if (!s.left.IsAuto())
        at.x = s.left.Of(whole.x);
    else if (!s.right.IsAuto())
        at.x = whole.x - s.right.Of(whole.x) - size.x - frame.Outside().x;
    if (!s.top.IsAuto())
        at.y = s.top.Of(whole.y);
    else if (!s.bottom.IsAuto())
        at.y = whole.y - s.bottom.Of(whole.y) - size.y - frame.Outside().y;
    // Up to here the place counts from the padding box and for the margin box. The parent's border
    // and the child's margin turn it into the border box.
    at += {outside.border.left + frame.margin.left, outside.border.top + frame.margin.top};
    Place(child, frame, {at.x, at.y, size.x, size.y}, !s.height.IsAuto() || byRatio || isHigh);
}

void Layouter::Place(Element& element, const Frame& frame, Rect box, bool heightKnown)
{
    Geometry& layout = element._layout;
    // Box and edges must be stored before any child is placed, for the children's places are
    // computed from them.
    layout.box = box;
    layout.margin = frame.margin;
    const ResolvedStyle& s = element._resolved;
    // The element's own width is known by now, so percent borders get their real size here, unlike
    // in Frame.
    layout.border = {s.borderLeftWidth.Of(box.width), s.borderTopWidth.Of(box.width), s.borderRightWidth.Of(box.width),
                     s.borderBottomWidth.Of(box.width)};
    layout.padding = frame.padding;
    if (const Element* parent = element._parent) {
        const Geometry& outside = parent->_layout;
        // Distances to the inside of the parent's border. In a parent 300 wide with borders of 5,
        // a child at x 25 and 100 wide has 20 on the left and 170 on the right.
        layout.offsets = {box.x - outside.border.left, box.y - outside.border.top,
                          outside.box.width - outside.border.right - box.Right(),
                          outside.box.height - outside.border.bottom - box.Bottom()};
    } else {
        layout.offsets = {};
    }
    const Rect content = element.Content();
    auto& told = element._toldLayout;
    // Compares with what was last reported, not with the last pass, so that many tiny shifts still
    // add up to a report.
    if (!told || Differ(told->box, box) || Differ(told->content, content)) {
        // The element must be owned by a shared_ptr, or shared_from_this throws. The first time,
        // the box before is an empty Rect.
        _moved.push_back({element.shared_from_this(), told ? told->box : Rect()});
        told = {box, content};
    }

    element._layoutStale = false;
    // The place of the box is left out, since children count from their parent and move along with
    // it. heightKnown is in, because the same size can give children other heights once
    // percentages count.
    const std::tuple inputs(Vec2{box.width, box.height}, layout.border, layout.padding, heightKnown);
    if (element._measured.arrangement == inputs)
        return;
    element._measured.arrangement = inputs;

    const Room room{{content.width, content.height}, heightKnown};
    if (element._resolved.flexDirection == FlexDirection::Column)
        ArrangeColumn(element, room);
    else
        ArrangeRow(element, room);
    // Arranging has dealt with the children in flow. The others follow here, whichever the
    // direction.
    for (const ElementPtr& child : element._children) {
        if (!IsShown(*child))
            Hide(*child);
        else if (!IsInFlow(*child))
            PlaceAbsolute(element, *child, room);
    }
    // Comes after the absolute children, so that all places are set. It is skipped when the
    // arrangement was reused.
    if (element._scrolls)
        element.ChildrenPlaced();
}

/// Marks an element that is not displayed, and all below it, as without a place.
void Layouter::Hide(Element& element)
{
    // Neither stale nor reported means that it was hidden before, so the walk can stop here.
    if (!element._layoutStale && !element._toldLayout)
        return;
    element._layoutStale = false;
    // Forgetting the report makes the element count as new when it is shown again, and the cleared
    // measurements force a fresh arrangement of its children.
    element._toldLayout.reset();
    element._measured = {};
    element._layout = {};
    for (const ElementPtr& child : element._children)
        Hide(*child);
}

std::vector<Moved> LayOut(Element& root, Vec2 size)
{
    Layouter layouter;
    // The root gets the given size whatever its own width, height and limits say, and its margin
    // doesn't shift it. Its height counts as known, so percent heights work from the top down.
    layouter.Place(root, Frame(root.Resolved(), size.x), {0, 0, size.x, size.y}, true);
    return layouter.TakeMoved();
}

} // namespace Quillmere::Ui
