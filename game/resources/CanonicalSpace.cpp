/*
 * Converts the coordinates of decoded records in place, with one overload for each kind of record.
 * Horizontal and vertical values have different factors, because the old pixels weren't square: 5
 * across and 6 down for screens of 320 x 200. Nothing marks a record as converted, so a second
 * call would scale it again.
 */
#include "game/resources/CanonicalSpace.hpp"

#include "engine/base/Numbers.hpp"
#include "game/resources/AspectCorrection.hpp"

namespace Quillmere {

using namespace AspectCorrection;

namespace {

// Writes each result back into its argument, so all values of one call must lie along the same
// axis.
template <class... Values>
void Scale(int (*scale)(int), Values&... values)
{
    ((values = scale(values)), ...);
}

// Cuts off the fraction before it multiplies: 10.7 pixels at a scale of 5 give 50, not 53.
LayoutLength Scaled(const LayoutLength& length, int scale)
{
    if (length.Unit != LayoutLengthUnit::Px)
        return length;
    return LayoutLength::Px(static_cast<float>(Truncate(length.Value) * scale));
}

/// Scales the number of an area's last pixel. The area includes all of the larger pixel.
int ScaleLast(int last, int scale)
{
    // Pixel 319 at a scale of 5 becomes 320 * 5 - 1 = 1599. Multiplying alone would give 1595 and
    // lose the last four columns.
    return (last + 1) * scale - 1;
}

} // namespace

void CanonicalSpace::Apply(UserInterface& screen)
{
    Scale(ScaleVgaX, screen.XPosition, screen.XOffset);
    Scale(ScaleVgaY, screen.YPosition, screen.YOffset);
    // A width or height of 1 or less counts as none, each on its own.
    screen.Width = screen.Width > 1 ? ScaleVgaX(screen.Width) : CanonicalWidth;
    screen.Height = screen.Height > 1 ? ScaleVgaY(screen.Height) : CanonicalHeight;
    for (UiElement& element : screen.MenuEntries) {
        Scale(ScaleVgaX, element.XPosition, element.Width);
        Scale(ScaleVgaY, element.YPosition, element.Height);
    }
    screen.Frame = CanonicalFrame();
}

void CanonicalSpace::Apply(LabelSet& set)
{
    for (Label& label : set.Labels) {
        Scale(ScaleVgaX, label.XPosition);
        Scale(ScaleVgaY, label.YPosition);
    }
}

void CanonicalSpace::Apply(DialogStyleTable& table)
{
    table.Frame = CanonicalFrame();
}

// Books have their own functions: 1280 / 640 is 2, but 960 / 350 is no whole number, so a whole
// factor wouldn't do for the height.
void CanonicalSpace::Apply(BookResource& book)
{
    for (Page& page : book.Pages) {
        Scale(ScaleEgaX, page.XOffset, page.Width);
        Scale(ScaleEgaY, page.YOffset, page.Height);
        for (BookImage& image : page.Images) {
            Scale(ScaleEgaX, image.X);
            Scale(ScaleEgaY, image.Y);
        }
        for (Paragraph& paragraph : page.Paragraphs) {
            Scale(ScaleEgaX, paragraph.XOffset, paragraph.Width, paragraph.StartIndent);
            Scale(ScaleEgaY, paragraph.YOffset, paragraph.LineSpacing, paragraph.InterParagraphSpacing);
        }
        for (ReservedArea& area : page.ReservedAreas) {
            Scale(ScaleEgaX, area.X, area.X2);
            Scale(ScaleEgaY, area.Y, area.Y2);
        }
    }
}

void CanonicalSpace::Apply(ResizeDialogAction& action)
{
    action.Left = Scaled(action.Left, VgaScaleX);
    action.Top = Scaled(action.Top, VgaScaleY);
    action.Width = Scaled(action.Width, VgaScaleX);
    action.Height = Scaled(action.Height, VgaScaleY);
}

void CanonicalSpace::Apply(FrameCommand& command)
{
    using namespace FrameCommands;
    if (auto* area = dynamic_cast<AreaCommand*>(&command)) {
        Scale(ScaleVgaX, area->X, area->Width);
        Scale(ScaleVgaY, area->Y, area->Height);
    } else if (auto* image = dynamic_cast<DrawImageBase*>(&command)) {
        Scale(ScaleVgaX, image->X);
        Scale(ScaleVgaY, image->Y);
        // The position is scaled already; only images drawn with a size of their own have more to
        // scale.
        if (auto* sized = dynamic_cast<DrawSizedImageBase*>(image)) {
            Scale(ScaleVgaX, sized->Width);
            Scale(ScaleVgaY, sized->Height);
        }
    } else if (auto* clip = dynamic_cast<SetClipArea*>(&command)) {
        Scale(ScaleVgaX, clip->X);
        Scale(ScaleVgaY, clip->Y);
        // For a clip area these two hold the last column and row rather than a size, unlike the
        // fields of the same name above.
        clip->Width = ScaleLast(clip->Width, VgaScaleX);
        clip->Height = ScaleLast(clip->Height, VgaScaleY);
    }
}

} // namespace Quillmere
