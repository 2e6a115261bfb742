#pragma once

#include "game/records/DesignFrame.hpp"
#include "game/records/ImageResource.hpp"

/// The old game draws on two screens: 320 by 200 and, for its book, 640 by 350. All else works in the space that these
/// are scaled to. Decoders scale what they read, and say of pictures how large their pixels are.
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

/// Files whose names begin with BOOK are drawn for the book.
bool IsOfBook(std::string_view id);

/// The frame of a screen that was designed for the old one.
DesignFrame CanonicalFrame();

/// Gives a picture the size at which it is drawn. Its ScaleX and ScaleY become its share of the screen.
void CorrectVga(ImageResource&);
/// Does so with a picture of the book.
void CorrectEga(ImageResource&);

} // namespace Quillmere::AspectCorrection
