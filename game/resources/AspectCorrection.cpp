/*
 * Applies the scale factors to pictures in place, with one function for each of the two screens.
 * Both replace the size first and derive the remaining fields from the new size, so a second call
 * on the same picture would enlarge it again.
 */
#include "game/resources/AspectCorrection.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/base/Text.hpp"

namespace Quillmere {

int AspectCorrection::ScaleEgaY(int y)
{
    // The factor is not whole, so the product needs rounding: 7 becomes 19.2, then 19.
    return RoundEven(y * EgaScaleY);
}

bool AspectCorrection::IsOfBook(std::string_view id)
{
    return SameIgnoringCase(id.substr(0, 4), "BOOK");
}

DesignFrame AspectCorrection::CanonicalFrame()
{
    return {.Width = CanonicalWidth, .Height = CanonicalHeight};
}

void AspectCorrection::CorrectVga(ImageResource& image)
{
    image.Width = ScaleVgaX(image.Width);
    image.Height = ScaleVgaY(image.Height);
    // The share of the full screen: a width of 160 is 800 by now, which gives 0.5.
    image.ScaleX = static_cast<double>(image.Width) / CanonicalWidth;
    image.ScaleY = static_cast<double>(image.Height) / CanonicalHeight;
    image.PixelWidth = VgaScaleX;
    image.PixelHeight = VgaScaleY;
}

void AspectCorrection::CorrectEga(ImageResource& image)
{
    image.Width = ScaleEgaX(image.Width);
    image.Height = ScaleEgaY(image.Height);
    image.ScaleX = static_cast<double>(image.Width) / BookWidth;
    image.ScaleY = static_cast<double>(image.Height) / BookHeight;
    image.PixelWidth = EgaScaleX;
    image.PixelHeight = EgaScaleY;
}

} // namespace Quillmere
