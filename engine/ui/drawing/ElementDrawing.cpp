/*
 * Walks the element tree from parent to child and turns each element that can be seen into calls
 * on a DrawList: colour, background picture, border and painting first, then its own content and
 * its children. DrawElement composes the space, hands it down the recursion and brackets the work
 * with a group for fading and a clip for hidden overflow. The helpers count from the element's own
 * corner and need its space to be set in the list beforehand.
 */
#include "engine/ui/drawing/ElementDrawing.hpp"

#include "engine/ui/drawing/Painting.hpp"

namespace Quillmere::Ui {

namespace {
// Horizontal radii are measured against the width and vertical ones against the height. The order,
// clockwise from the top left, is the one that Less and IsAtCorner rely on.
Radii RadiiOf(const ResolvedStyle& look, const Rect& box)
{
    const auto radius = [&](const Length& length) { return Vec2{length.Of(box.width), length.Of(box.height)}; };
    return Fitted({radius(look.borderTopLeftRadius), radius(look.borderTopRightRadius),
                   radius(look.borderBottomRightRadius), radius(look.borderBottomLeftRadius)},
                  box);
}

/// The radii for a box that is smaller by these edges.
Radii Less(const Radii& radii, const Edges& by)
{
    // A corner turns square where the edge is thicker than the radius: 10 by 10 less 4 and 12
    // becomes 6 by 0.
    const auto less = [](Vec2 radius, float x, float y) {
        return Vec2{std::max(0.f, radius.x - x), std::max(0.f, radius.y - y)};
    };
    return {less(radii[0], by.left, by.top), less(radii[1], by.right, by.top), less(radii[2], by.right, by.bottom),
            less(radii[3], by.left, by.bottom)};
}

/// The size at which a background picture is drawn.
Vec2 SizeOf(const BackgroundSize& size, Vec2 picture, const Rect& box)
{
    if (size.fit == BackgroundSize::Fit::Given)
        return {size.width.Of(box.width), size.height.Of(box.height)};
    // A picture of 200 by 100 in a box of 100 by 100 gives 0.5 and 1: Contain draws it 100 by 50,
    // otherwise it becomes 200 by 100 and is cut.
    const float across = box.width / picture.x, down = box.height / picture.y;
    return picture * (size.fit == BackgroundSize::Fit::Contain ? std::min(across, down) : std::max(across, down));
}

bool IsAtCorner(const Rect& seen, const Rect& box, const Radii& radii)
{
    for (std::size_t i = 0; i < 4; i++) {
        const Vec2 size = radii[i];
        const bool right = i == 1 || i == 2, bottom = i >= 2;
        const Rect corner = seen.Intersect(
            {right ? box.Right() - size.x : box.x, bottom ? box.Bottom() - size.y : box.y, size.x, size.y});
        if (corner.width > 0 && corner.height > 0)
            return true;
    }
    return false;
}

/// Draws the part of a picture that lies in a box.
void DrawWithin(DrawList& list, const Rect& box, const Radii& radii, const Rect& place, const Picture::Source& source,
                const Rgba& tint)
{
    const Rect seen = place.Intersect(box);
    // Pieces that reach into no rounded corner, such as the inner tiles of a repeated picture, are
    // drawn as plain rectangles.
    if (IsAtCorner(seen, box, radii))
        return list.Image(place, source, tint, box, radii);
    const Vec2 perUnit{source.part.width / place.width, source.part.height / place.height};
    // Carries the cut over to the texture: a place from -10 to 30 in a box that starts at 0 loses
    // 10 of 40 units, so a part from 0 to 1 now begins at 0.25.
    const Rect part{source.part.x + (seen.x - place.x) * perUnit.x, source.part.y + (seen.y - place.y) * perUnit.y,
                    seen.width * perUnit.x, seen.height * perUnit.y};
    list.Image(seen, {source.texture, part}, tint);
}

void DrawBackground(DrawList& list, const ResolvedStyle& look, const Rect& box, const Radii& radii)
{
    const Picture::Source source = look.backgroundImage.Find();
    if (!source.texture)
        return;
    const Vec2 size = SizeOf(look.backgroundSize, source.Size(), box);
    // Negated so that not-a-number is refused too, which arises when a picture without width meets
    // an infinite scale.
    if (!(size.x > 0 && size.y > 0))
        return;
    Rect place{box.x + look.backgroundPosition.x.Of(box.width - size.x),
               box.y + look.backgroundPosition.y.Of(box.height - size.y), size.x, size.y};
    constexpr float mostTiles = 4096; // tiny pictures are stretched rather than repeated by the million
    // Each factor is at least 1, or a picture ten times as wide as the box would make 10000 rows
    // count as 1000.
    const float tiles = std::max(1.f, box.width / size.x) * std::max(1.f, box.height / size.y);
    if (look.backgroundRepeat == BackgroundRepeat::NoRepeat || !(tiles <= mostTiles))
        return DrawWithin(list, box, radii, place, source, look.backgroundTint);
    // Steps by whole tiles to the last start at or before the box's edge: with tiles of 40 and an
    // edge at 0, a place at 30 goes back to -10 and one at -90 goes forward to -10.
    const Vec2 first{place.x - std::ceil((place.x - box.x) / size.x) * size.x,
                     place.y - std::ceil((place.y - box.y) / size.y) * size.y};
    for (place.y = first.y; place.y < box.Bottom(); place.y += size.y) {
        for (place.x = first.x; place.x < box.Right(); place.x += size.x)
            DrawWithin(list, box, radii, place, source, look.backgroundTint);
    }
}

/// The box within its borders, as thick as they are drawn.
Rect PaddingBox(const DrawList& list, const Rect& box, const Edges& border)
{
    // The result leaves out box.x and box.y, so the box has to begin at (0, 0).
    const float left = list.Thickness(border.left), top = list.Thickness(border.top);
    return {left, top, box.width - left - list.Thickness(border.right),
            box.height - top - list.Thickness(border.bottom)};
}

/// The colour ends in the middle below the border; else it would shine through where edges are smooth.
void DrawColor(DrawList& list, const ResolvedStyle& look, const Rect& box, const Radii& radii, const Edges& border)
{
    const bool isCovered = look.borderLeftColor.a == 1 && look.borderTopColor.a == 1 && look.borderRightColor.a == 1 &&
                           look.borderBottomColor.a == 1;
    const Rect inside = PaddingBox(list, box, border);
    // With opaque borders 4 thick the colour begins 2 inside the box; if one side is translucent,
    // the colour fills the whole box and shows through it.
    const float share = isCovered ? 0.5f : 0;
    const float left = inside.x * share, top = inside.y * share;
    const float right = (box.width - inside.Right()) * share, bottom = (box.height - inside.Bottom()) * share;
    list.Box({left, top, box.width - left - right, box.height - top - bottom}, Less(radii, {left, top, right, bottom}),
             look.backgroundColor);
}

/// Draws background, border and painting, but not the element's text and children, which a clip cuts off.
void DrawItself(DrawList& list, const Element& element, const ResolvedStyle& look, const Rect& box)
{
    const Edges& border = element.Layout().border;
    const Radii radii = RadiiOf(look, box);
    DrawColor(list, look, box, radii, border);
    DrawBackground(list, look, PaddingBox(list, box, border), Less(radii, border));
    list.Border(box, {border.left, border.top, border.right, border.bottom}, radii,
                {look.borderLeftColor, look.borderTopColor, look.borderRightColor, look.borderBottomColor});
    if (Painting* painting = element.Painted())
        painting->Draw(list, element);
}

} // namespace

/// What has to be added to a movement to make it whole pixels. So all boxes in an element move alike, though each is
/// rounded by itself.
static Vec2 ToWholePixels(const Transform& around, Vec2 movement)
{
    if (!around.IsUpright())
        return {};
    // A movement of 10.3 pixels gives -0.3. What is rounded is the movement, not the final place,
    // so a fraction in the parent's place remains.
    const Vec2 pixels = around.Direction(movement);
    return Vec2{std::round(pixels.x), std::round(pixels.y)} - pixels;
}

void DrawElement(DrawList& list, const Element& element, const Transform& around)
{
    const ResolvedStyle& look = element.Resolved();
    const Rect box{0, 0, element.Layout().box.width, element.Layout().box.height};
    const bool isNothing = look.display == Display::None || look.opacity <= 0 || look.scale.x * look.scale.y == 0;
    if (isNothing || std::isnan(box.width) || element.IsFarOutside())
        return;
    Transform space = around * element.InParent();
    space.place += ToWholePixels(around, element.Movement());
    const bool clips = look.overflow == Overflow::Hidden;
    list.SetSpace(space);
    // Without a clip the children may stick out of the box, so an unseen box is no reason to skip
    // them.
    if (clips && !list.Shows(box))
        return;

    // The group opens before the clip and ends after it, because EndGroup measures and adds its
    // picture under the clip that holds outside this element.
    if (look.opacity < 1)
        list.Stream().BeginGroup();
    if (look.visibility == Visibility::Visible)
        DrawItself(list, element, look, box);
    // Pushed after DrawItself, since the border lies outside the padding box and would be cut
    // away.
    if (clips)
        list.PushClip(PaddingBox(list, box, element.Layout().border));
    if (look.visibility == Visibility::Visible)
        element.Draw(list);
    // Children are visited even if this element is hidden, as each checks its own visibility. They
    // change the list's space, so nothing after this loop may count on it.
    for (const ElementPtr& child : element.Children())
        DrawElement(list, *child, space);
    if (clips)
        list.Stream().PopClip();
    if (look.opacity < 1)
        list.Stream().EndGroup(look.opacity);
}

} // namespace Quillmere::Ui
