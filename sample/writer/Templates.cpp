/*
 * Writes a screen with its entries and texts, and turns a screen with scaled places back into the
 * form that is written. EncodeTemplate doesn't scale anything, so a screen in the game's pixels
 * must go through AsInFile first.
 */
#include "sample/writer/Templates.hpp"

#include "engine/base/ByteWriter.hpp"
#include "engine/base/Numbers.hpp"
#include "game/resources/AspectCorrection.hpp"
#include "game/resources/Cp437Encoding.hpp"

namespace Quillmere::Sample {

using namespace AspectCorrection;

namespace {

/// Adds a text and gives its offset, or -1 for none.
int Put(ByteWriter& texts, const std::optional<std::string>& text)
{
    // Only a missing text gives -1; an empty one still gets an offset and a zero of its own.
    if (!text)
        return -1;
    const int offset = static_cast<int>(texts.Size());
    texts.TextAndZero(Cp437Encoding::Encode(*text));
    return offset;
}

} // namespace

Data EncodeTemplate(const UserInterface& screen)
{
    ByteWriter to, texts;
    to.U16(static_cast<int>(screen.UserInterfaceType)).U16(screen.IsModal).U16(static_cast<int>(screen.Colorset));
    to.U16(screen.XPosition).U16(screen.YPosition).U16(screen.Width).U16(screen.Height).Zeros(4);
    to.U16(Put(texts, screen.Title)).U16(screen.XOffset).U16(screen.YOffset).Zeros(4);
    to.U16(static_cast<int>(screen.MenuEntries.size()));
    for (const UiElement& e : screen.MenuEntries) {
        to.U16(static_cast<int>(e.ElementType)).U16(e.ActionId).U8(e.Visible).Zeros(2).U16(e.Disabled).U16(e.State);
        to.U16(e.XPosition).U16(e.YPosition).U16(e.Width).U16(e.Height);
        // Chained calls run from left to right, so the texts are stored in the order of their
        // offsets: the title, then these three for each entry. Moving a Put moves its text in the
        // file.
        to.U16(Put(texts, e.Field13)).U16(Put(texts, e.Label)).U16(Put(texts, e.LabelAlt));
        to.U16(e.IconBase).U16(e.Cursor).U16(e.SoundFlags).U16(e.ClickSound);
    }
    to.U16(static_cast<int>(texts.Size())).Bytes(texts.Result());
    return to.Take();
}

UserInterface AsInFile(UserInterface screen)
{
    screen.XPosition /= VgaScaleX;
    screen.YPosition /= VgaScaleY;
    screen.Width /= VgaScaleX;
    screen.Height /= VgaScaleY;
    screen.XOffset /= VgaScaleX;
    screen.YOffset /= VgaScaleY;
    std::erase_if(screen.MenuEntries, [](const UiElement& e) { return e.ElementType == ElementType::CompassWindow; });

    const bool hasSmallArrows = screen.Id == "REQ_MAIN.DAT";
    for (UiElement& element : screen.MenuEntries) {
        // Action 0 stands in for other screens, so that the factors below are 1 there.
        const int action = hasSmallArrows ? element.ActionId : 0;
        // Undoes the shrinking of the small arrows: a width of 22 old pixels for action 72 or 80
        // becomes 22 / 0.55 = 40, and a height of 25 for action 75 or 77 becomes 25 / 0.625 = 40.
        const double widthLeft = action == 72 || action == 80 ? 0.5 * 1.1 : 1;
        const double heightLeft = action == 75 || action == 77 ? 0.5 * 1.25 : 1;
        element.XPosition /= VgaScaleX;
        element.YPosition /= VgaScaleY;
        // These factors are fractions, so the result is rounded instead of being cut to the number
        // below.
        element.Width = RoundEven(element.Width / widthLeft / VgaScaleX);
        element.Height = RoundEven(element.Height / heightLeft / VgaScaleY);
    }
    return screen;
}

} // namespace Quillmere::Sample
