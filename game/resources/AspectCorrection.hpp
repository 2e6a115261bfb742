#pragma once

#include "game/records/DesignFrame.hpp"
#include "game/records/ImageResource.hpp"

/// Scales lengths and pictures from the old game's screens to canonical pixels. Its normal screen of 320 by 200 becomes
/// 1600 by 1200, and that of its book, 640 by 350, becomes 1280 by 960.
namespace Quillmere::AspectCorrection {

inline constexpr int VgaWidth = 320, VgaHeight = 200;
inline constexpr int VgaScaleX = 5, VgaScaleY = 6;
inline constexpr int CanonicalWidth = 1600, CanonicalHeight = 1200;

inline constexpr int EgaWidth = 640, EgaHeight = 350;
inline constexpr int EgaScaleX = 2;
inline constexpr double EgaScaleY = 960.0 / 350;
inline constexpr int BookWidth = 1280, BookHeight = 960;

constexpr int ScaleVgaX(int x)
{
    return x * VgaScaleX;
}
constexpr int ScaleVgaY(int y)
{
    return y * VgaScaleY;
}
constexpr int ScaleEgaX(int x)
{
    return x * EgaScaleX;
}
int ScaleEgaY(int y);

/// Files whose names begin with BOOK are drawn for the book's screen.
bool IsOfBook(std::string_view id);

DesignFrame CanonicalFrame();

/// Gives the picture its size in canonical pixels. ScaleX and ScaleY become its share of the screen.
void CorrectVga(ImageResource&);
/// As CorrectVga, for pictures of the book.
void CorrectEga(ImageResource&);

} // namespace Quillmere::AspectCorrection
