/*
 * Draws on the two layers of a surface from positions and sizes in pixels of 1600 x 1200. Both
 * ways of drawing a picture go through RectsOf, which clips and scales, and then through Draw,
 * which builds triangles for one layer or both. Areas skip the triangles: they are scaled and
 * written with Clear. Whatever goes to the indexed layer is also cut out of the direct layer at
 * the same place when that has contents, or a mod's picture drawn earlier would go on hiding it.
 */
#include "game/assets/drawing/Drawing.hpp"

#include "engine/base/Errors.hpp"
#include "engine/graphics/Canvas.hpp"
#include "game/assets/IndexedTexture.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere::Drawing {

namespace {
const Logger& DrawingLogger()
{
    static const Logger logger("Drawing");
    return logger;
}

Rect ToRect(const Area& area)
{
    return Rect(area.X, area.Y, area.Width, area.Height);
}

// The index travels in the red channel alone: pen 51 becomes 51 / 255 = 0.2. Alpha is 1.
Rgba ColorOf(int pen)
{
    return {static_cast<float>(pen) / 255, 0, 0, 1};
}

// Clips first and scales afterwards, because the clip area is in pixels of 1600 x 1200 and not of
// the surface. Only the destination is scaled: at a scale of 0.5, x 100 and width 200 become 50
// and 100. The source is a share of the texture, so it holds at any scale.
DrawingUtils::Rects RectsOf(const IndexedTexture& image, int x, int y, Orientation orientation, Vec2 resize,
                            const IDrawingSurface& surface)
{
    // `resize` stretches the size only; the top left corner stays at x and y.
    const Rect picture = {static_cast<float>(x), static_cast<float>(y), resize.x * image.CanonicalWidth(),
                          resize.y * image.CanonicalHeight()};
    DrawingUtils::Rects rects = DrawingUtils::CalculateRects(picture, surface.ClipArea(), orientation);
    const Vec2 scale = surface.ScaleFromOriginal();
    const Rect& to = rects.destination;
    rects.destination = {to.x * scale.x, to.y * scale.y, to.width * scale.x, to.height * scale.y};
    return rects;
}

std::string Describe(const Rect& rect)
{
    return fmt::format("(x:{}, y:{}, width:{}, height:{})", rect.x, rect.y, rect.width, rect.height);
}

struct Shape {
    std::vector<FlatVertex> vertices;
    std::vector<std::uint32_t> triangles;
};

/// A rectangle whose right edge may be longer or shorter than its left one. Two triangles would show a fold when it is
/// skewed; in narrow strips it isn't seen.
Shape ShapeOf(const DrawingUtils::Rects& rects, float topSkew, float bottomSkew)
{
    const Rect& to = rects.destination;
    const Rect& part = rects.source; // from the bottom
    // An unskewed picture needs 4 vertices and 2 triangles, a skewed one 66 vertices and 64
    // triangles.
    const std::uint32_t strips = topSkew == 0 && bottomSkew == 0 ? 1 : 32;
    const Pixel white{255, 255, 255, 255};
    Shape shape;
    // Each step adds a pair of vertices, so even indexes lie on the top edge and odd ones on the
    // bottom edge. The triangles below rely on this order. A mirrored source has a negative size,
    // which makes u or v run backwards without a case of its own.
    for (std::uint32_t i = 0; i <= strips; i++) {
        const float share = static_cast<float>(i) / static_cast<float>(strips);
        const float x = to.x + share * to.width;
        const float u = part.x + share * part.width;
        // The skew grows with `share`, from nothing at the left edge to its full length at the
        // right. With a topSkew of 8, the middle of the top edge lies 4 pixels lower and its right
        // end 8. The bottom edge moves up in the same way.
        shape.vertices.push_back({{x, to.y + share * topSkew}, {u, part.y + part.height}, white});
        shape.vertices.push_back({{x, to.Bottom() - share * bottomSkew}, {u, part.y}, white});
    }
    for (std::uint32_t i = 0; i < strips; i++) {
        // Strip i lies between the pairs i and i + 1. Strip 1 thus gets the triangles 2, 4, 5 and
        // 2, 5, 3.
        for (const std::uint32_t corner : {0, 2, 3, 0, 3, 1})
            shape.triangles.push_back(2 * i + corner);
    }
    return shape;
}

/// Old pictures and pens lie beneath pictures of mods, which have to be cleared there. While there are none, their
/// layer isn't touched, since that would take memory on the GPU.
bool HasNewPictures(const IDrawingSurface& surface)
{
    return surface.CurrentDirectBuffer().HasContents();
}

// Expects rectangles that are already clipped and scaled.
void Draw(const IndexedTexture& image, const DrawingUtils::Rects& rects, float topSkew, float bottomSkew,
          const IDrawingSurface& surface)
{
    // Both materials are made on the first call and then kept, so no shader is looked up before
    // something is drawn.
    static const Material passThrough(FindShader("Custom/TextureWithZeroClip"));
    static const Material cutOut(FindShader("Custom/CutScenes/CutOut"));

    // Written as a negation so that a size that is not a number ends here too. A picture without
    // width or height also stops here, before its source, which came from a division by 0, is
    // used.
    if (!(rects.destination.width > 0 && rects.destination.height > 0)) {
        if (surface.IsLogged())
            DrawingLogger().LogDebug("Skipping image because it is outside the clip area");
        return;
    }
    const Shape shape = ShapeOf(rects, topSkew, bottomSkew);
    const auto draw = [&](Target& to, const Material& material) {
        Canvas(to).Draw(image.Texture, shape.vertices, shape.triangles, &material);
    };
    // With contents in the upper layer, an indexed picture is drawn twice in the same shape: here
    // to make room for it, and below on its own layer. A picture that isn't indexed touches the
    // upper layer only.
    if (image.IsIndexed && HasNewPictures(surface))
        draw(surface.CurrentDirectBuffer(), cutOut);
    draw(image.IsIndexed ? surface.CurrentIndexedBuffer() : surface.CurrentDirectBuffer(), passThrough);
}
} // namespace

void DrawImage(const IndexedTexture& image, int x, int y, Orientation orientation, Vec2 resize,
               const IDrawingSurface& surface)
{
    const auto rects = RectsOf(image, x, y, orientation, resize, surface);
    // Logged before Draw, so even a picture that is then skipped leaves its rectangles in the log.
    if (surface.IsLogged())
        DrawingLogger().LogDebug("Draw image {ImageName}:\n"
                                 "- image: (x:{X}, y:{Y}, width:{Width}, height:{Height})\n"
                                 "- clipArea: {ClipArea}\n"
                                 "- sourceRect: {SourceRect}\n"
                                 "- destRect: {DestRect}\n"
                                 "- resize: {Resize}",
                                 image.Texture->Name(), x, y, image.Width, image.Height, surface.ClipArea(),
                                 Describe(rects.source), Describe(rects.destination), std::pair(resize.x, resize.y));
    Draw(image, rects, 0, 0, surface);
}

void DrawImageWithSkew(const IndexedTexture& image, int x, int y, Orientation orientation, Vec2 resize, float topSkew,
                       float bottomSkew, const IDrawingSurface& surface)
{
    // RectsOf knows nothing of the skews. They are applied to the clipped and scaled rectangle, so
    // they are passed on as they are.
    const auto rects = RectsOf(image, x, y, orientation, resize, surface);
    if (surface.IsLogged())
        DrawingLogger().LogDebug("Draw skewed image {ImageName}:\n"
                                 "- image: (x:{X}, y:{Y}, width:{Width}, height:{Height})\n"
                                 "- clipArea: {ClipArea}\n"
                                 "- sourceRect: {SourceRect}\n"
                                 "- destRect: {DestRect}\n"
                                 "- resize: {Resize}\n"
                                 "- topSkew: {TopSkew}, bottomSkew: {BottomSkew}",
                                 image.Texture->Name(), x, y, image.Width, image.Height, surface.ClipArea(),
                                 Describe(rects.source), Describe(rects.destination), std::pair(resize.x, resize.y),
                                 topSkew, bottomSkew);
    Draw(image, rects, topSkew, bottomSkew, surface);
}

void FillArea(const Area& area, int pen, const IDrawingSurface& surface, bool isIndexed)
{
    // Scaling rounds outwards, so a thin area doesn't vanish on a small surface.
    const Rect part = ToRect(AreaExtensions::Scale(area, surface.ScaleFromOriginal()));
    Canvas direct(surface.CurrentDirectBuffer());
    // The index itself is stored here, so the palette isn't needed and the fill follows later
    // changes of its colours.
    if (isIndexed) {
        Canvas(surface.CurrentIndexedBuffer()).Clear(ColorOf(pen), part);
        if (HasNewPictures(surface))
            direct.Clear({}, part);
        return;
    }
    // The direct layer stores the colour that the pen has now; a later change of the palette
    // doesn't reach it.
    const std::vector<Rgba>& palette = surface.CurrentPalette();
    // Indexing a vector isn't checked, so this has to come first. With 256 colours, pens 0 to 255
    // pass.
    if (pen < 0 || pen >= std::ssize(palette))
        throw Errors::IndexOutOfRange(fmt::format("Pen {} is none of the {} of the palette.", pen, palette.size()));
    direct.Clear(palette[pen], part);
}

void DrawBorder(const Area& area, int pen, const IDrawingSurface& surface)
{
    Canvas indexed(surface.CurrentIndexedBuffer());
    Canvas direct(surface.CurrentDirectBuffer());
    const auto edges = DrawingUtils::GetBorderRects(area, surface.ScaleFromOriginal());
    // The edges overlap in the corners, which doesn't show, since all four are filled with the
    // same pen.
    for (const Area& edge : {edges.Top, edges.Bottom, edges.Left, edges.Right}) {
        indexed.Clear(ColorOf(pen), ToRect(edge));
        if (HasNewPictures(surface))
            direct.Clear({}, ToRect(edge));
    }
}

void CopyArea(const Texture& source, Target& destination, const Area& area)
{
    // Copy gets its offset from the bottom: in a destination 1200 high, an area with Y 100 and
    // Height 50 starts at 1050. The same offset serves for the source, so both must be equally
    // high for the places to match.
    const int lower = AreaExtensions::InverseY(area, destination.Height());
    Copy(source, ToRect({area.X, lower, area.Width, area.Height}), destination, area.X, lower);
}

} // namespace Quillmere::Drawing
