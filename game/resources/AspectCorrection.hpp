#pragma once

#include "game/records/DesignFrame.hpp"
#include "game/records/ImageResource.hpp"

/// Scales lengths and pictures of the old game to the size at which they are drawn. Its normal screen of 320 x 200
/// becomes 1600 x 1200, and the screen of its book, 640 x 350, becomes 1280 x 960.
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

/// Scales a picture's size from 320 x 200 to 1600 x 1200, and sets the fields that depend on the size.
void CorrectVga(ImageResource&);
/// Scales a picture of the book from 640 x 350 to 1280 x 960, with the fields that depend on the size.
void CorrectEga(ImageResource&);

} // namespace Quillmere::AspectCorrection
