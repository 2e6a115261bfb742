/*
 * Paints one moment of a page turn as textured meshes. PaintTurn asks TurningPage for the bent
 * shape, then lays down the old facing page, the shadow, the front of the turning page, its back
 * and the crease. Later layers cover earlier ones, so their order matters. Each Sheet picks the
 * strips of the shape that show its side, collects their corners through Add and sends them off in
 * Paint.
 */
#include "game/cutscenes/book/PaintedTurn.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/ui/drawing/Painter.hpp"
#include "engine/ui/drawing/Picture.hpp"
#include "game/cutscenes/book/TurningPage.hpp"

namespace Quillmere {

namespace {
using Column = TurningPage::Column;

/// One side of the turning page, or the crease on it.
class Sheet {
public:
    struct Looks {
        TexturePtr Picture;
        bool IsBack = false;
        Rect Part{0, 0, 1, 1}; // of the picture, from the spine to the free edge
        std::function<Rgba(const Column&)> Tint;
    };
    Sheet(const TurningPage& page, Looks looks) : _page(page), _looks(std::move(looks))
    {
        // Tints are worked out once for each column, however many pieces are added. `Tint` must be
        // set, since calling an empty std::function throws.
        std::ranges::transform(page.Columns, _tints.begin(), _looks.Tint);
    }

    /// Adds the piece between two distances from the spine and two heights. All are parts of the page's size.
    Sheet& Add(float from, float to, float top = 0, float bottom = 1)
    {
        // Skips the segments before `from`, starting one early so that rounding can't lose a
        // strip. For `from` = 0.5 this gives 24 - 1 = 23, so the loop starts at column 24, which
        // ends at 0.5 and is passed over.
        const auto beforeFrom = static_cast<std::size_t>(std::max(0, Floor(from * TurningPage::Segments) - 1));
        for (std::size_t i = beforeFrom + 1; i < _page.Columns.size() && _page.Columns[i - 1].Along < to; i++) {
            const Column &near = _page.Columns[i - 1], &far = _page.Columns[i];
            // A strip's side is stored in its far column, so `near.IsBack` says nothing about this
            // strip.
            if (far.IsBack != _looks.IsBack || far.Along <= from)
                continue;
            const auto corner = static_cast<std::uint16_t>(_vertices.size());
            AddEdge(i, std::max(from, near.Along), top, bottom);
            AddEdge(i, std::min(to, far.Along), top, bottom);
            // Each AddEdge call adds a top and then a bottom corner, so 0 and 1 are the near edge
            // and 2 and 3 the far one.
            for (const int offset : {0, 1, 3, 0, 3, 2})
                _indices.push_back(static_cast<std::uint16_t>(corner + offset));
        }
        return *this;
    }
    void Paint(Ui::Painter& painter) const { painter.Mesh(_vertices, _indices, Ui::Picture(_looks.Picture)); }

private:
    /// Adds two corners, at a place in the segment before the column.
    void AddEdge(std::size_t column, float along, float top, float bottom)
    {
        const Column &near = _page.Columns[column - 1], &far = _page.Columns[column];
        const float part = (along - near.Along) / (far.Along - near.Along);
        const float x = std::lerp(near.X, far.X, part), highest = std::lerp(near.Top, far.Top, part),
                    lowest = std::lerp(near.Bottom, far.Bottom, part);
        const Rect& uv = _looks.Part;
        // A cut inside a segment takes the tint of the nearer column, while its position is
        // interpolated.
        const Rgba& tint = _tints[part < 0.5f ? column - 1 : column];
        for (const float height : {top, bottom})
            _vertices.push_back(
                {{x, std::lerp(highest, lowest, height)}, {uv.x + uv.width * along, uv.y + uv.height * height}, tint});
    }

    // Only a reference, so the shape must outlive the sheet.
    const TurningPage& _page;
    const Looks _looks;
    std::array<Rgba, TurningPage::Segments + 1> _tints; // one for each column
    std::vector<Ui::Vertex> _vertices;
    std::vector<std::uint16_t> _indices;
};

Rgba Shade(const Column& column)
{
    return {column.Light, column.Light, column.Light, 1};
}

// Fades from `From` to `To`. When the shape casts no shadow, all three values are 0 and the quad
// has neither width nor opacity.
void PaintShadow(Ui::Painter& painter, const TurningPage& shape, const Rect& page)
{
    static const auto white = std::make_shared<Texture>("white", Image{1, 1, {{255, 255, 255, 255}}});
    const Rgba dark{0, 0, 0, shape.Shadow.Dark}, none{0, 0, 0, 0};
    const Ui::Vertex corners[] = {{{shape.Shadow.From, page.y}, {}, dark},
                                  {{shape.Shadow.From, page.Bottom()}, {}, dark},
                                  {{shape.Shadow.To, page.Bottom()}, {}, none},
                                  {{shape.Shadow.To, page.y}, {}, none}};
    constexpr std::uint16_t triangles[] = {0, 1, 2, 0, 2, 3};
    painter.Mesh(corners, triangles, Ui::Picture(white));
}
} // namespace

// Needs `turn.From.Edge` to be set and to have at least one entry.
void PaintTurn(Ui::Painter& painter, const PaintedTurn& turn, float part)
{
    const OpenBook &from = turn.From, &to = turn.To;
    const bool isSpineLeft = from.Spine == SpineSide::Left;
    const Rect &page = from.Page, &window = turn.Window;
    // Negative when the spine is on the right. The texture part below then has a negative width,
    // so that distance 0 is still at the spine.
    const float outwards = isSpineLeft ? page.width : -page.width;
    const float spine = isSpineLeft ? page.x : page.Right();
    const TurningPage shape = TurningPage::At(part, page, isSpineLeft, to.Facing.y - to.Page.y);
    // What lies beyond the spine stays the same until the page comes down on it.
    const Rect& beyond = from.Facing;
    // `Before` shows the whole window, so places in the window are divided by its size to get
    // places in the picture.
    painter.Image(beyond, Ui::Picture(turn.Before),
                  {beyond.x / window.width, beyond.y / window.height, beyond.width / window.width,
                   beyond.height / window.height});
    PaintShadow(painter, shape, page);

    const Sheet::Looks front{
        .Picture = turn.Before,
        .Part = {spine / window.width, page.y / window.height, outwards / window.width, page.height / window.height},
        .Tint = Shade};
    // The table beyond the torn edge stays where it is.
    const std::vector<float>& edge = *from.Edge;
    // Every row reaches at least `whole`, so that much is painted in one piece, and only the rest
    // needs strips. With an edge of {0.9, 0.9, 1, 0.95}, the third row adds 0.9 to 1 at heights
    // 0.5 to 0.75, and the fourth adds 0.9 to 0.95 below it.
    const float whole = std::ranges::min(edge), row = 1 / static_cast<float>(edge.size());
    Sheet(shape, front).Add(0, whole).Paint(painter);
    // At most 300 strips * 48 segments * 4 corners = 57600, which stays below 65536.
    constexpr int most = 300; // strips of one mesh, which counts its corners in 16 bits
    for (std::size_t first = 0; first < edge.size();) {
        Sheet torn(shape, front);
        for (int strips = 0; strips < most && first < edge.size(); strips++) {
            // Neighbouring rows with the same reach become one strip.
            const auto end = std::find_if(edge.begin() + static_cast<std::ptrdiff_t>(first), edge.end(),
                                          [&](float reach) { return reach != edge[first]; });
            const auto next = static_cast<std::size_t>(end - edge.begin());
            if (edge[first] > whole)
                torn.Add(whole, edge[first], static_cast<float>(first) * row, static_cast<float>(next) * row);
            first = next;
        }
        torn.Paint(painter);
    }

    // The back lands on the other side of the spine. With the spine on the left and no mirroring,
    // the picture's right edge has to be at the spine, so it is read from 1 down to 0.
    const bool endsAtSpine = isSpineLeft != to.IsFacingMirrored;
    Sheet(shape, {.Picture = to.FacingPage,
                  .IsBack = true,
                  .Part = endsAtSpine ? Rect{1, 0, -1, 1} : Rect{0, 0, 1, 1},
                  .Tint = Shade})
        .Add(0, 1)
        .Paint(painter);
    // Runs the other way from the front, as the back lands beyond the spine. With the spine at
    // 500, a page 400 wide and a crease from 400 to 600, reading starts at 0.5 and gets to 0 a
    // quarter of the way along. The crease fades in as each column lands.
    Sheet(shape,
          {.Picture = turn.Crease,
           .IsBack = true,
           .Part = {(spine - to.Crease.x) / to.Crease.width, 0, -outwards / to.Crease.width, 1},
           .Tint = [](const Column& column) { return Rgba{1, 1, 1, column.Landed * BookSpreadLayout().ShadeOpacity}; }})
        .Add(0, 1)
        .Paint(painter);
}

} // namespace Quillmere
