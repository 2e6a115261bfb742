#pragma once

#include "game/assets/drawing/DrawingUtils.hpp"

namespace Quillmere {

struct IndexedTexture;
class Texture;

/// The strokes of the old animations. Places and areas are canonical, and y counts from the top.
///
/// What is drawn with pens also clears the layer of colours above it, or it would not be seen.
namespace Drawing {

/// Draws a picture of either kind, cut to the clip area. `resize` stretches it.
void DrawImage(const IndexedTexture&, int x, int y, Orientation, Vec2 resize, const IDrawingSurface&);
/// Draws a picture on a page that turns: negative skews move the right edge's ends outwards, by so many pixels of the
/// layer.
void DrawImageWithSkew(const IndexedTexture&, int x, int y, Orientation, Vec2 resize, float topSkew, float bottomSkew,
                       const IDrawingSurface&);

/// Fills with a pen, or with the colour that the pen has now. Throws IndexOutOfRange for a colour that isn't there.
void FillArea(const Area&, int pen, const IDrawingSurface&, bool isIndexed);
/// Draws the edges of an area, as thick as an old pixel.
void DrawBorder(const Area&, int pen, const IDrawingSurface&);

/// Copies an area of pixels to the same place, cut to both pictures.
void CopyArea(const Texture& source, Target& destination, const Area&);

} // namespace Drawing

} // namespace Quillmere
