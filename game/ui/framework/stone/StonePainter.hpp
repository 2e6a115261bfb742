#pragma once

#include "engine/graphics/Image.hpp"
#include "game/ui/framework/stone/StoneFrame.hpp"

/// Paints the picture of a stone frame: light falls from the upper left, and what lies around is in its shadow.
namespace Quillmere::StonePainter {

inline constexpr float Margin = 32; // units around the frame, for its shadow

/// A piece of the stone, without what is open in its middle.
struct Piece {
    Rect Place; // in units, from the picture's corner
    Image Picture;
};
std::vector<Piece> Paint(const StoneFrame::Shape& shape, const Image& stone);

} // namespace Quillmere::StonePainter
