/*
 * Turns boxes, borders, pictures, meshes and text into vertices for a stream. SetSpace splits the
 * current space in two: Scaled brings places to pixel size, on whole pixels if the space is
 * upright, and `_turn` later applies the rest, which is a mirroring or a rotation with its move.
 * Shapes are built in the buffer `_shape`, pass through `_vertices` and go to the stream, whose
 * texture has to be chosen just before. Plain colours use the white spot of the letter pages. The
 * buffers are shared, so each drawing call clears and refills what it needs.
 */
#include "engine/ui/drawing/DrawList.hpp"

#include "engine/base/Numbers.hpp"

namespace Quillmere::Ui {

namespace {
/// The nearest whole pixel. Values that differ only by rounding errors get the same one.
float Snap(float pixels)
{
    // 2.4995 and 2.5 both become 3; rounding at exactly a half would part them.
    return std::floor(pixels + 0.501f);
}

Rect Grown(const Rect& rect, float by)
{
    return {rect.x - by, rect.y - by, rect.width + 2 * by, rect.height + 2 * by};
}

Radii Times(Radii radii, float by)
{
    for (Vec2& radius : radii)
        radius = radius * by;
    return radii;
}
} // namespace

void DrawList::SetSpace(const Transform& space)
{
    const Vec2 x = space.x, y = space.y;
    _space = space;
    // The root of the area's growth is one scale for both directions: a space that stretches by 2
    // and by 8 gets 4.
    _scale = std::sqrt(std::abs(x.x * y.y - x.y * y.x));
    // Besides standing upright, the space must scale equally both ways, since a single factor has
    // to do for everything. The stretch by 2 and 8 therefore counts as turned, and `_turn` keeps
    // its unevenness.
    _isUpright = space.IsUpright() && std::abs(std::abs(x.x) - _scale) < 1e-4f * _scale;
    _mirror = _isUpright ? Vec2{x.x < 0 ? -1.f : 1.f, y.y < 0 ? -1.f : 1.f} : Vec2{1, 1};
    // Upright places are snapped where they finally lie, so Scaled already contains the move and
    // only the mirroring is left. Otherwise the move stays here, and just the scale is taken out.
    _turn = _isUpright ? Transform{{_mirror.x, 0}, {0, _mirror.y}, {}} : Transform{x / _scale, y / _scale, space.place};
}

void DrawList::PushClip(const Rect& rect)
{
    const Rect bound = _space.Bound(rect);
    // Each edge is snapped by itself, not the size, so clips that share an edge still meet. A
    // turned rect is clipped to its upright bound.
    const float left = Snap(bound.x), top = Snap(bound.y);
    _stream.PushClip({left, top, Snap(bound.Right()) - left, Snap(bound.Bottom()) - top});
}

bool DrawList::Shows(const Rect& rect) const
{
    // The extra pixel allows for edges that snapping moves outwards.
    return _stream.Shows(Grown(_space.Bound(rect), 1));
}

Vec2 DrawList::Scaled(Vec2 place) const
{
    // Mirroring is undone here and done again by `_turn`, so that boxes keep positive sizes. With
    // x mirrored and moved by 100, the places 30 and 40 lie at 70 and 60; they are kept as -70 and
    // -60, a width of 10.
    return _isUpright ? _space.Point(place) * _mirror : place * _scale;
}

Rect DrawList::Scaled(const Rect& rect) const
{
    const Vec2 from = Whole(Scaled(Vec2{rect.x, rect.y})), to = Whole(Scaled(Vec2{rect.Right(), rect.Bottom()}));
    // A box of 0.3 pixels would otherwise vanish or not, depending on where it lies.
    const float least = _isUpright ? 1 : 0;
    return {from.x, from.y, std::max(least, to.x - from.x), std::max(least, to.y - from.y)};
}

Vec2 DrawList::Whole(Vec2 scaled) const
{
    // Halves go up, so snapping has to happen in the unmirrored direction: a kept -70.5 means 70.5
    // and becomes -71, whereas snapping it directly would give -70.
    return _isUpright ? Vec2{Snap(scaled.x * _mirror.x), Snap(scaled.y * _mirror.y)} * _mirror : scaled;
}

// The result lies in `_places` and is good until the next call.
std::span<const Vec2> DrawList::Scaled(std::span<const Vec2> places)
{
    _places.clear();
    for (const Vec2 place : places)
        _places.push_back(Scaled(place));
    return _places;
}

void DrawList::AddQuad(const Rect& rect, const Rect& part, Pixel color)
{
    // Here scaled places are final. The mirror is {1, 1} in a turned space as well, hence the test
    // of `_isUpright`.
    if (_mirror.x > 0 && _mirror.y > 0 && _isUpright)
        return _stream.Add(rect, part, color);
    const FlatVertex corners[] = {
        {_turn.Point({rect.x, rect.y}), {part.x, part.y}, color},
        {_turn.Point({rect.Right(), rect.y}), {part.Right(), part.y}, color},
        {_turn.Point({rect.Right(), rect.Bottom()}), {part.Right(), part.Bottom()}, color},
        {_turn.Point({rect.x, rect.Bottom()}), {part.x, part.Bottom()}, color},
    };
    constexpr std::uint32_t indices[] = {0, 1, 2, 0, 2, 3};
    _stream.Add(corners, indices);
}

// Takes a box that is already scaled. The texture part has no size, so all corners read the same
// white point.
void DrawList::FillBox(const Rect& box, Pixel color)
{
    _stream.UsePlain();
    if (_isUpright) {
        AddQuad(box, {Atlas::White.x, Atlas::White.y, 0, 0}, color);
        _stream.Covered(_turn.Bound(box));
    } else {
        _shape.Clear();
        AddBox(_shape, box, {}, color);
        AddPlainShape();
    }
}

// Texture places are worked out before the turn, so a picture turns along with its shape. `uv`
// belongs to the scaled origin, not to the shape's corner. With a zero `uvPerPixel`, every corner
// gets `uv` itself.
void DrawList::AddShape(Vec2 uv, Vec2 uvPerPixel)
{
    _vertices.clear();
    for (const auto& [place, color] : _shape.corners)
        _vertices.push_back({_turn.Point(place), uv + place * uvPerPixel, color});
    _stream.Covered(_stream.Add(_vertices, _shape.indices));
}

void DrawList::AddPlainShape()
{
    _stream.UsePlain();
    AddShape(Atlas::White, {});
}

void DrawList::Box(const Rect& rect, const Radii& radii, const Rgba& color)
{
    if (color.a <= 0 || rect.width <= 0 || rect.height <= 0)
        return;
    const Rect box = Scaled(rect);
    if (radii == Radii{})
        return FillBox(box, ToPixel(color));
    _shape.Clear();
    // The radii are fitted to the snapped box, whose size may differ a little from the scaled one.
    AddBox(_shape, box, Fitted(Times(radii, _scale), box), ToPixel(color));
    AddPlainShape();
}

// Gives the width as it will be drawn, in units of the space: at least a pixel, and whole pixels
// if upright. At a scale of 1.5, a width of 1 makes 1.5 pixels, is snapped to 2 and returned as
// 1.33. Border multiplies by the scale to get the pixels back.
float DrawList::Thickness(float width) const
{
    if (width <= 0 || _scale <= 0)
        return 0;
    const float pixels = std::max(1.f, width * _scale);
    return (_isUpright ? Snap(pixels) : pixels) / _scale;
}

void DrawList::Border(const Rect& rect, const Sides<float>& widths, const Radii& radii, const Sides<Rgba>& colors)
{
    if (widths == Sides<float>{})
        return;
    const Rect box = Scaled(rect);
    Sides<float> sides;
    Sides<Pixel> inks;
    for (std::size_t i = 0; i < 4; i++) {
        inks[i] = ToPixel(colors[i]);
        sides[i] = Thickness(widths[i]) * _scale;
    }
    const bool isPlain = inks[0] == inks[1] && inks[1] == inks[2] && inks[2] == inks[3];
    if (!_isUpright || !isPlain || radii != Radii{}) {
        _shape.Clear();
        AddBorder(_shape, box, sides, Fitted(Times(radii, _scale), box), inks);
        return AddPlainShape();
    }
    const auto [left, top, right, bottom] = sides;
    const float middle = std::max(0.f, box.height - top - bottom);
    // The corners belong to the top and bottom sides; left and right only fill the height between
    // them. A see-through colour is thus not laid over a corner twice.
    for (const Rect& side : {Rect{box.x, box.y, box.width, top}, Rect{box.x, box.y + top, left, middle},
                             Rect{box.Right() - right, box.y + top, right, middle},
                             Rect{box.x, box.Bottom() - bottom, box.width, bottom}}) {
        if (side.width > 0 && side.height > 0)
            FillBox(side, inks[0]);
    }
}

void DrawList::Image(const Rect& rect, const Picture::Source& source, const Rgba& tint)
{
    if (!source.texture || tint.a <= 0 || rect.width <= 0 || rect.height <= 0)
        return;
    const Rect box = Scaled(rect);
    _stream.Use(source.texture);
    if (_isUpright) {
        AddQuad(box, source.part, ToPixel(tint));
        _stream.Covered(_turn.Bound(box));
    } else {
        const Vec2 perPixel{source.part.width / box.width, source.part.height / box.height};
        _shape.Clear();
        AddBox(_shape, box, {}, ToPixel(tint));
        // Goes back from the box's corner to the scaled origin, as AddShape expects. If a part
        // from 0 to 0.5 covers 100 pixels from x = 30, a pixel is 0.005 and the origin -0.15; x =
        // 30 gives 0 again and 130 gives 0.5.
        AddShape(Vec2{source.part.x, source.part.y} - Vec2{box.x, box.y} * perPixel, perPixel);
    }
}

// Lays the picture out over `rect` but shows it within the rounded outline of `box`. Where the box
// reaches beyond `rect`, the clip hides what would be read from outside the picture's part.
void DrawList::Image(const Rect& rect, const Picture::Source& source, const Rgba& tint, const Rect& box,
                     const Radii& radii)
{
    const Rect place = Scaled(rect), outline = Scaled(box);
    const Vec2 perPixel{source.part.width / place.width, source.part.height / place.height};
    _shape.Clear();
    AddBox(_shape, outline, Fitted(Times(radii, _scale), outline), ToPixel(tint));
    PushClip(rect);
    _stream.Use(source.texture);
    AddShape(Vec2{source.part.x, source.part.y} - Vec2{place.x, place.y} * perPixel, perPixel);
    _stream.PopClip();
}

void DrawList::Polygon(std::span<const Vec2> points, const Rgba& color)
{
    _shape.Clear();
    AddPolygon(_shape, Scaled(points), ToPixel(color));
    AddPlainShape();
}

void DrawList::Stroke(std::span<const Vec2> points, bool closed, float width, Cap cap, const Rgba& color)
{
    _shape.Clear();
    AddStroke(_shape, Scaled(points), closed, width * _scale, cap, ToPixel(color));
    AddPlainShape();
}

void DrawList::Mesh(std::span<const Vertex> vertices, std::span<const std::uint32_t> indices,
                    const Picture::Source& source)
{
    if (!source.texture)
        return;
    _vertices.clear();
    // Vertices go through the whole space in one step and are not snapped, so the mesh keeps its
    // form. Their uv from 0 to 1 is mapped into the picture's part of the texture.
    for (const auto& [place, uv, color] : vertices)
        _vertices.push_back({_space.Point(place),
                             {source.part.x + uv.x * source.part.width, source.part.y + uv.y * source.part.height},
                             ToPixel(color)});
    _stream.Use(source.texture);
    const Rect place = _stream.Add(_vertices, indices);
    _stream.Covered(place); // noted twice, which counts as an overlap, for the mesh may overlap itself
    _stream.Covered(place);
}

void DrawList::Text(const TextLayout& layout, std::span<const TextRun> runs, const Rect& box,
                    const ResolvedStyle& style)
{
    const auto& lines = layout.Lines(box.width);
    const float pitch = layout.LinePitch();
    // Three lines of 20 in a box of 100 leave 40, so text in the middle begins 20 down. The rest
    // is negative if the lines need more than the box; then such text also begins above it.
    const float below = box.height - pitch * static_cast<float>(lines.size());
    const auto [down, across] = style.textAnchor;
    const float top = box.y + (down == TextAnchor::Down::Middle   ? below / 2
                               : down == TextAnchor::Down::Bottom ? below
                                                                  : 0);
    // Draws all lines with the colours that stand in `_inks`, one for each run, so these must be
    // filled before each call.
    const auto draw = [&](Vec2 offset, float blur) {
        const float spill = layout.Style().size / 2 + blur; // letters reach out of their line
        for (std::size_t i = 0; i < lines.size(); i++) {
            const float free = box.width - lines[i].width;
            const float left = across == TextAnchor::Across::Center  ? free / 2
                               : across == TextAnchor::Across::Right ? free
                                                                     : 0;
            const bool justified = across == TextAnchor::Across::Justify;
            const Vec2 at = Vec2{box.x + left, top + pitch * static_cast<float>(i)} + offset;
            const Rect place{at.x, at.y, justified ? box.width : lines[i].width, pitch};
            if (!Shows(Grown(place, spill)) || (style.textOverflow == TextOverflow::WholeLines && IsCut(place, box)))
                continue;
            Line(layout, runs, lines[i], {at.x, at.y + layout.Ascent()}, justified ? free : 0, blur * _scale);
            _stream.Covered(_space.Bound(place));
        }
    };

    const TextShadow& shadow = style.textShadow;
    _inks.clear();
    for (const TextRun& run : runs)
        _inks.push_back(ToPixel({shadow.color.r, shadow.color.g, shadow.color.b, shadow.color.a * run.alpha}));
    // The shadow comes first to lie beneath the text. It has one colour for all runs and takes
    // only their alpha.
    if (shadow.color.a > 0)
        draw(shadow.offset, shadow.blur);
    _inks.clear();
    for (const TextRun& run : runs) {
        const Rgba color = run.color.value_or(style.color);
        _inks.push_back(ToPixel({color.r, color.g, color.b, color.a * run.alpha}));
    }
    draw({}, 0);
}

bool DrawList::IsCut(const Rect& line, const Rect& box) const
{
    constexpr float slack = 1; // lines begin on whole pixels
    const Rect inner{line.x, line.y + slack, line.width, line.height - 2 * slack};
    return inner.y < box.y || inner.Bottom() > box.Bottom() || _stream.IsCutDown(_space.Bound(inner));
}

void DrawList::Line(const TextLayout& layout, std::span<const TextRun> runs, const TextLayout::Line& line, Vec2 pen,
                    float toFill, float blur)
{
    const auto letters = std::span(layout.Letters()).subspan(line.begin, line.end - line.begin);
    const auto isBlank = [](const TextLayout::Letter& letter) { return letter.code == ' '; };
    const auto blanks = std::count_if(letters.begin(), letters.end(), isBlank);
    // If 12 units are missing and there are 4 blanks, each grows by 3 units, or 6 pixels at a
    // scale of 2. A line without blanks stays as it is, which also avoids dividing by zero.
    const float wider = blanks > 0 ? toFill / static_cast<float>(blanks) * _scale : 0;
    const float pixelsPerEm = layout.Style().size * _scale;

    // Only the start is snapped. The pen then moves on by exact fractions, so rounding errors
    // don't add up along the line.
    Vec2 at = Whole(Scaled(pen));
    for (std::size_t i = 0; i < letters.size();) { // run by run
        const std::uint32_t run = letters[i].run;
        const float from = at.x;
        const TextLayout::Letter* last = nullptr;
        Atlas::Letters* drawn = nullptr;
        for (; i < letters.size() && letters[i].run == run; i++) {
            const TextLayout::Letter& letter = letters[i];
            // Looks the letters up again only where a run begins or the face or emphasis changes.
            if (!last || letter.face != last->face || letter.emphasis != last->emphasis)
                drawn = &_atlas.Find(letter.face, pixelsPerEm, letter.emphasis, blur);
            last = &letter;
            // Blanks and invisible letters are not drawn, but still move the pen.
            if (!isBlank(letter) && _inks[run].a > 0)
                Letter(*drawn, letter.code, at, _inks[run]);
            at.x += letter.advance * _scale + (isBlank(letter) ? wider : 0);
        }
        // FillBox has sharp edges only, so a blurred shadow goes without the line; an unblurred
        // one has it.
        if (runs[run].underline && blur == 0 && _inks[run].a > 0)
            Underline(*layout.Style().font->regular, pixelsPerEm, {from, at.y}, at.x - from, _inks[run]);
    }
}

void DrawList::Letter(Atlas::Letters& letters, char32_t code, Vec2 pen, Pixel ink)
{
    const float stretch = letters.Stretch();
    int quarter = 0;
    if (_isUpright && stretch == 1) {
        // A pen at 10.6 gives 42 quarters: pixel 10 and quarter 2, so the letter stands at 10.5.
        // It works left of zero, too: -0.3 gives -1, which is pixel -1 and quarter 3.
        const int quarters = Floor(pen.x * 4 + 0.5f);
        quarter = quarters & 3;
        pen.x = static_cast<float>(quarters >> 2);
    }
    // This may store the letter and begin a new page, so the page can be chosen only afterwards.
    const Atlas::Spot& spot = letters.Find(code, quarter);
    if (spot.page < 0)
        return;
    _stream.UseLetters(spot.page);
    AddQuad({pen.x + spot.place.x * stretch, pen.y + spot.place.y * stretch, spot.place.width * stretch,
             spot.place.height * stretch},
            spot.part, ink);
}

void DrawList::Underline(const FontFace& face, float pixelsPerEm, Vec2 pen, float width, Pixel ink)
{
    const float thickness = std::max(1.f, face.UnderlineWidth() * pixelsPerEm);
    const Vec2 from = Whole({pen.x, pen.y + face.UnderlinePlace() * pixelsPerEm - thickness / 2});
    // The lower edge is measured from the snapped upper one, so the line is equally thick wherever
    // it lies: 1.4 pixels always become 1 in an upright space.
    const Vec2 to = Whole({pen.x + width, from.y + thickness});
    FillBox({from.x, from.y, to.x - from.x, to.y - from.y}, ink);
}

} // namespace Quillmere::Ui
