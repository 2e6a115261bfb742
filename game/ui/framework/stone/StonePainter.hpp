#pragma once

#include "engine/graphics/Image.hpp"
#include "game/ui/framework/stone/StoneFrame.hpp"

/// Paints a frame of stone with light from the upper left, and its shadow. Sizes are in units of Ui::Panel.
namespace Quillmere::StonePainter {

inline constexpr float Margin = 32; // around the frame, for its shadow

/// A part of the picture. No piece covers the open middle of the frame.
struct Piece {
    Rect Place; // from the picture's upper left corner
    Image Picture;
};
std::vector<Piece> Paint(const StoneFrame::Shape& shape, const Image& stone);

} // namespace Quillmere::StonePainter
