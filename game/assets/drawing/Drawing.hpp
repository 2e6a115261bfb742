#pragma once

#include "game/assets/drawing/DrawingUtils.hpp"

namespace Quillmere {

struct IndexedTexture;
class Texture;

/// Draws the pictures and areas of cut-scenes on a screen of 1600 x 1200 pixels. Areas count from its top left corner.
namespace Drawing {

/// Draws a picture, cut to the clip area. `resize` stretches it.
void DrawImage(const IndexedTexture&, int x, int y, Orientation, Vec2 resize, const IDrawingSurface&);
/// Draws a picture on a turning page. The skews shorten its right edge at the top and at the bottom; negative ones make
/// it longer. They are in pixels of the surface, not of 1600 x 1200.
void DrawImageWithSkew(const IndexedTexture&, int x, int y, Orientation, Vec2 resize, float topSkew, float bottomSkew,
                       const IDrawingSurface&);

/// Fills with the palette index `pen`, or with its current colour when `isIndexed` is false.
void FillArea(const Area&, int pen, const IDrawingSurface&, bool isIndexed);
/// Draws the edges of an area, as thick as an old pixel.
void DrawBorder(const Area&, int pen, const IDrawingSurface&);

/// Copies an area of pixels to the same place, cut to both pictures.
void CopyArea(const Texture& source, Target& destination, const Area&);

} // namespace Drawing

} // namespace Quillmere
