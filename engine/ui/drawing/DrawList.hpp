#pragma once

#include "engine/ui/drawing/FlatStream.hpp"
#include "engine/ui/drawing/Picture.hpp"
#include "engine/ui/drawing/Shapes.hpp"
#include "engine/ui/drawing/TextLayout.hpp"
#include "engine/ui/drawing/Transform.hpp"
#include "engine/ui/style/Style.hpp"

namespace Quillmere::Ui {

/// Draws boxes, borders, pictures and texts of elements, each in its own space.
///
/// Where that space is upright, boxes, pictures and lines of text begin and end on whole pixels; elsewhere their edges
/// are smoothed.
class DrawList {
public:
    explicit DrawList(Atlas& atlas) : _atlas(atlas), _stream(atlas) {}

    /// Collects the triangles. Callers use it to begin and send a frame, and to begin and end groups.
    FlatStream& Stream() { return _stream; }

    /// Sets how the places in later calls become pixels, which count from the top left.
    void SetSpace(const Transform&);
    /// Hides what lies outside, until the stream's PopClip. A turned rectangle clips to its bounding box.
    void PushClip(const Rect&);
    /// False when nothing in this rectangle can be seen.
    bool Shows(const Rect&) const;

    void Box(const Rect&, const Radii&, const Rgba&);
    void Border(const Rect&, const Sides<float>& widths, const Radii&, const Sides<Rgba>&);
    /// The width that a border has on the screen: whole pixels, at least one.
    float Thickness(float width) const;
    void Image(const Rect&, const Picture::Source&, const Rgba& tint);
    /// Draws the part of a picture that lies in a rounded box.
    void Image(const Rect&, const Picture::Source&, const Rgba& tint, const Rect& box, const Radii&);
    /// Colour, anchor and shadow are those of the style. The runs are those that the layout was made of.
    void Text(const TextLayout&, std::span<const TextRun>, const Rect& box, const ResolvedStyle&);
    void Polygon(std::span<const Vec2> convex, const Rgba&);
    void Stroke(std::span<const Vec2>, bool closed, float width, Cap, const Rgba&);
    void Mesh(std::span<const Vertex>, std::span<const std::uint32_t> indices, const Picture::Source&);

private:
    // "Scaled" places are in pixels, but not yet turned or mirrored.
    Vec2 Scaled(Vec2) const;
    /// Rounds to whole pixels where the space is upright; at least one.
    Rect Scaled(const Rect&) const;
    std::span<const Vec2> Scaled(std::span<const Vec2>);
    Vec2 Whole(Vec2 scaled) const;

    void AddQuad(const Rect& scaled, const Rect& part, Pixel);
    void FillBox(const Rect& scaled, Pixel);
    /// Adds `_shape`. Its point (0, 0) shows the texture's point `uv`.
    void AddShape(Vec2 uv, Vec2 uvPerPixel);
    void AddPlainShape();
    bool IsCut(const Rect& line, const Rect& box) const;
    /// `toFill` is the width that justified text shares out among its blanks; the blur counts pixels.
    void Line(const TextLayout&, std::span<const TextRun>, const TextLayout::Line&, Vec2 pen, float toFill, float blur);
    void Letter(Atlas::Letters&, char32_t, Vec2 pen, Pixel);
    void Underline(const FontFace&, float pixelsPerEm, Vec2 pen, float width, Pixel);

    Atlas& _atlas;
    FlatStream _stream;
    Transform _space, _turn; // _turn leads from the scaled space to pixels
    float _scale = 1;
    bool _isUpright = true; // neither turned nor distorted, but maybe mirrored
    Vec2 _mirror{1, 1};     // -1 is mirrored

    Shape _shape;
    std::vector<FlatVertex> _vertices;
    std::vector<Vec2> _places;
    std::vector<Pixel> _inks;
};

} // namespace Quillmere::Ui
