/*
 * Records the element tree as a list of drawing commands and keeps the fonts and letter pictures
 * that texts need. Draw records anew only when the panel's looks or the renderer's size have
 * changed; otherwise it sends the list of the last time again. DrawTree goes from parents to
 * children, so later elements cover earlier ones, and hands down a transform that leads from each
 * element's own space to pixels. Fonts are found by family, with a default that stands in for
 * missing ones.
 */
#include "engine/base/Files.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Text.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/ui/DrawList.hpp"
#include "engine/ui/LetterQuad.hpp"
#include "engine/ui/Painting.hpp"
#include "engine/ui/Panel.hpp"

namespace Quillmere::Ui {

struct Panel::Drawing {
    // A null font marks a family that was asked for in vain and has been reported.
    std::map<std::string, std::shared_ptr<const Font>, std::less<>> fonts; // by family; "" is the default
    std::shared_ptr<const FontFace> lastFace;
    Atlas atlas;
    // Built on the atlas, which must therefore stay declared before it.
    DrawList list{atlas};

    // Starts below the panel's first count of 1, so the first Draw records in any case.
    std::uint64_t looks = 0; // those that the list shows
    int width = 0, height = 0;
};

std::shared_ptr<Panel::Drawing> Panel::MakeDrawing()
{
    const std::string_view file = FindEmbedded("fonts/default.ttf").value();
    const auto* bytes = reinterpret_cast<const std::byte*>(file.data());
    const auto face = FontFace::Load({bytes, bytes + file.size()}, "default.ttf");
    auto drawing = std::make_shared<Drawing>();
    // FindFont falls back on this entry without checking that it is there.
    drawing->fonts[""] = std::make_shared<const Font>(Font{.regular = face});
    drawing->lastFace = face;
    return drawing;
}

void Panel::SetDefaultFont(std::shared_ptr<const Font> font)
{
    AddFont("", std::move(font));
}

void Panel::AddFont(std::string family, std::shared_ptr<const Font> font)
{
    _drawing->fonts[std::move(family)] = std::move(font);
    // Letters may have other widths in the new font, and a text may have used the default until
    // now, so each element is told.
    for (const ElementPtr& element : _root->FindAll([](const Element&) { return true; }))
        element->ContentChanged();
}

// The reference points into the map, whose nodes stay put when other families are added; AddFont
// for the same family changes what it shows.
const std::shared_ptr<const Font>& Panel::FindFont(std::string_view family) const
{
    auto& fonts = _drawing->fonts;
    if (const auto found = fonts.find(family); found != fonts.end() && found->second)
        return found->second;
    // The null entry makes emplace fail the next time, which keeps the warning to one for each
    // family. A later AddFont overwrites it.
    if (fonts.emplace(family, nullptr).second) // said once
        Log("").Write(LogLevel::Warning, fmt::format("No font \"{}\"; its texts are set in the default font", family));
    return fonts.find("")->second;
}

const std::shared_ptr<const FontFace>& Panel::LastFace() const
{
    return _drawing->lastFace;
}

std::vector<LetterQuad> Panel::LetterQuads(const Font& font, float size, std::string_view text)
{
    std::vector<LetterQuad> quads;
    const TextRun run[] = {{std::string(text)}};
    const TextStyle style{std::make_shared<const Font>(font), _drawing->lastFace, size, 0, false, false, true, false};
    const TextLayout layout(run, style);
    float pen = 0;
    for (const TextLayout::Letter& letter : layout.Letters()) {
        Atlas::Letters& letters = _drawing->atlas.Find(letter.face, size, letter.bold, 0);
        const Atlas::Spot& spot = letters.Find(letter.code, 0);
        // A letter without a place on a page gives no quad, but still moves the pen.
        if (spot.page >= 0) {
            // Quads count y upwards, spots downwards. Unstretched, a spot with y -10 and height 12
            // ends at 2, so its quad starts at -2 and reaches 10.
            const Rect place{pen + spot.place.x * letters.Stretch(), -spot.place.Bottom() * letters.Stretch(),
                             spot.place.width * letters.Stretch(), spot.place.height * letters.Stretch()};
            const Rect part{spot.part.x, 1 - spot.part.Bottom(), spot.part.width, spot.part.height};
            quads.push_back({_drawing->atlas.Page(spot.page), place, part});
        }
        pen += letter.advance;
    }
    return quads;
}

namespace {
// Relative radii are taken from the width across and from the height down: half of a 200 by 100
// box gives 100 by 50, an elliptic corner.
Radii RadiiOf(const ResolvedStyle& look, const Rect& box)
{
    const auto radius = [&](const Length& length) { return Vec2{length.Of(box.width), length.Of(box.height)}; };
    return {radius(look.borderTopLeftRadius), radius(look.borderTopRightRadius), radius(look.borderBottomRightRadius),
            radius(look.borderBottomLeftRadius)};
}

/// How large a background picture is drawn.
Vec2 SizeOf(const BackgroundSize& size, Vec2 picture, const Rect& box)
{
    if (size.fit == BackgroundSize::Fit::Given)
        return {size.width.Of(box.width), size.height.Of(box.height)};
    // A 100 by 50 picture in a 200 by 200 box has the factors 2 and 4: Contain draws it 200 by
    // 100, the other fit 400 by 200.
    const float across = box.width / picture.x, down = box.height / picture.y;
    return picture * (size.fit == BackgroundSize::Fit::Contain ? std::min(across, down) : std::max(across, down));
}

/// Draws the part of a picture that lies in a box.
void DrawWithin(DrawList& list, const Rect& box, const Rect& place, const Picture::Source& source, const Rgba& tint)
{
    const Rect seen = place.Intersect(box);
    // Cuts the source in the same proportion as the place. If a box hides the left 25 of 100
    // units, the part starts a quarter into the source and is three quarters as wide.
    const Vec2 perUnit{source.part.width / place.width, source.part.height / place.height};
    const Rect part{source.part.x + (seen.x - place.x) * perUnit.x, source.part.y + (seen.y - place.y) * perUnit.y,
                    seen.width * perUnit.x, seen.height * perUnit.y};
    list.Image(seen, {source.texture, part}, tint);
}

void DrawBackground(DrawList& list, const ResolvedStyle& look, const Rect& box)
{
    const Picture::Source source = look.backgroundImage.Find();
    if (!source.texture)
        return;
    const Vec2 size = SizeOf(look.backgroundSize, source.Size(), box);
    // Written as a negation to catch NaN too, which a picture of width 0 yields. The tile loops
    // below would never end with a size of 0.
    if (!(size.x > 0 && size.y > 0))
        return;
    // The position is a share of the spare room, so half centres the picture. With a picture of
    // 400 in a box of 200 the room is -200, and half of it shifts the picture by -100.
    Rect place{box.x + look.backgroundPosition.x.Of(box.width - size.x),
               box.y + look.backgroundPosition.y.Of(box.height - size.y), size.x, size.y};
    constexpr float mostTiles = 4096; // a picture of a few pixels is stretched rather than laid out by the million
    if (look.backgroundRepeat == BackgroundRepeat::NoRepeat || box.width / size.x * (box.height / size.y) > mostTiles)
        return DrawWithin(list, box, place, source, look.backgroundTint);
    // Goes back by whole tiles to the last one that starts at or before the box's edge. For a
    // place at 30 and tiles of 20 that is 30 - 2 * 20 = -10, so one tile still falls on 30.
    const Vec2 first{place.x - std::ceil((place.x - box.x) / size.x) * size.x,
                     place.y - std::ceil((place.y - box.y) / size.y) * size.y};
    for (place.y = first.y; place.y < box.Bottom(); place.y += size.y) {
        for (place.x = first.x; place.x < box.Right(); place.x += size.x)
            DrawWithin(list, box, place, source, look.backgroundTint);
    }
}

/// All but the children.
void DrawItself(DrawList& list, const Element& element, const ResolvedStyle& look, const Rect& box, const Edges& border)
{
    const Radii radii = RadiiOf(look, box);
    // The colour fills the whole border box, also under the border; the picture starts inside the
    // border.
    list.Box(box, radii, look.backgroundColor);
    const Sides<float> widths{border.left, border.top, border.right, border.bottom};
    const auto [left, top, right, bottom] = Sides<float>{list.Thickness(border.left), list.Thickness(border.top),
                                                         list.Thickness(border.right), list.Thickness(border.bottom)};
    DrawBackground(list, look, {left, top, box.width - left - right, box.height - top - bottom});
    if (widths != Sides<float>{})
        list.Border(box, widths, radii,
                    {look.borderLeftColor, look.borderTopColor, look.borderRightColor, look.borderBottomColor});
    if (Painting* painting = element.Painted())
        painting->Draw(list, element);
    element.Draw(list);
}

void DrawTree(DrawList& list, const Element& element, const Transform& around)
{
    const ResolvedStyle& look = element.Resolved();
    const Geometry& layout = element.Layout();
    const Rect box{0, 0, layout.box.width, layout.box.height};
    // Drops the children as well, whereas hidden visibility, tested further down, skips only the
    // element's own drawing.
    if (look.display == Display::None || look.opacity <= 0 || std::isnan(box.width))
        return;
    const Transform space = around * element.InParent();
    const bool clips = look.overflow == Overflow::Hidden;
    list.SetSpace(space);
    // Only a clipping element can be skipped with all its children, as those of others may reach
    // into view. This return must stay before BeginGroup, or the group would never be ended.
    if (clips && !list.Shows(box))
        return;

    // Drawn as a group, so that overlapping children fade as one picture and don't show through
    // each other.
    if (look.opacity < 1)
        list.Stream().BeginGroup();
    if (look.visibility == Visibility::Visible)
        DrawItself(list, element, look, box, layout.border);
    // Pushed after the element has drawn itself, so that its border isn't cut off, and while the
    // list is still in its space, before a child sets another.
    if (clips)
        list.PushClip({layout.border.left, layout.border.top, box.width - layout.border.left - layout.border.right,
                       box.height - layout.border.top - layout.border.bottom});
    for (const ElementPtr& child : element.Children())
        DrawTree(list, *child, space);
    // Closed in the reverse order of opening: the clip lies inside the group.
    if (clips)
        list.Stream().PopClip();
    if (look.opacity < 1)
        list.Stream().EndGroup(look.opacity);
}
} // namespace

void Panel::Draw(Renderer& renderer)
{
    Drawing& drawing = *_drawing;
    const int width = renderer.Width(), height = renderer.Height();
    if (drawing.looks != _looks || drawing.width != width || drawing.height != height) {
        drawing.looks = _looks;
        drawing.width = width;
        drawing.height = height;
        drawing.atlas.BeginFrame();
        drawing.list.Stream().Begin(width, height);
        const float scale = PixelsPerUnit();
        // The outermost transform only scales units to pixels; the origin stays at the top left.
        DrawTree(drawing.list, *_root, {{scale, 0}, {0, scale}, {}});
    }
    drawing.list.Stream().Send(renderer);
}

} // namespace Quillmere::Ui
