/*
 * Reads the header of a screen, its elements and the pool of texts behind them, then replaces
 * offsets by texts. Places and sizes stay in old pixels until CanonicalSpace::Apply gets the whole
 * screen: whatever is given in old pixels must be added before that call, and whatever corrects
 * its result must run after it. The name of the resource decides which screens get extras that
 * their file doesn't hold.
 */
#include "game/resources/screens/UserInterfaceExtractor.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/base/Text.hpp"
#include "game/resources/CanonicalSpace.hpp"
#include "game/resources/TextPool.hpp"

namespace Quillmere::UserInterfaceExtractor {

namespace {

/// The compass's place is in old pixels, like those from the file.
UiElement CompassWindow()
{
    return {
        .ElementType = ElementType::CompassWindow,
        .ActionId = UserInterface::CompassWindowActionId,
        .XPosition = 144,
        .YPosition = 121,
        .Width = 31,
        .Height = 10,
    };
}

UiElement ReadElement(BinaryReader& reader)
{
    // An element takes 33 bytes, an odd number because Visible is a single byte. The reads that
    // drop their result keep the later fields in place.
    UiElement element{
        .ElementType = static_cast<ElementType>(reader.U16()),
        .ActionId = reader.I16(),
        .Visible = reader.U8() != 0,
    };
    reader.U16();
    element.Disabled = reader.U16();
    element.State = reader.U16();
    element.XPosition = reader.U16();
    element.YPosition = reader.U16();
    element.Width = reader.U16();
    element.Height = reader.U16();
    element.Field13Offset = reader.I16();
    element.LabelOffset = reader.I16();
    element.LabelAltOffset = reader.I16();
    element.IconBase = reader.I16();
    element.Cursor = reader.U16();
    element.SoundFlags = reader.U16();
    element.ClickSound = reader.U16();
    return element;
}

/// The arrows of the travel screen take clicks on little more than half of their area.
void ShrinkArrows(UserInterface& screen)
{
    // Only one side of an arrow shrinks, and its position stays: a width of 100 becomes 55, a
    // height of 80 becomes 50.
    for (UiElement& element : screen.MenuEntries) {
        if (element.ActionId == 72 || element.ActionId == 80)
            element.Width = RoundEven<int>(element.Width * 0.5 * 1.1);
        else if (element.ActionId == 75 || element.ActionId == 77)
            element.Height = RoundEven<int>(element.Height * 0.5 * 1.25);
    }
}

} // namespace

Colorset ToColorset(int raw)
{
    // The cast accepts numbers that no enumerator has, so only the cases listed here pass. A new
    // enumerator needs a case, too, or it comes back as Menu.
    switch (const auto colorset = static_cast<Colorset>(raw)) {
    case Colorset::Plain:
    case Colorset::EditorA:
    case Colorset::EditorB:
    case Colorset::Overlay:
    case Colorset::Picker:
    case Colorset::Menu:
        return colorset;
    }
    return Colorset::Menu;
}

UserInterface Extract(std::string_view id, Stream& resourceStream)
{
    BinaryReader reader(resourceStream);
    UserInterface screen{.Id = std::string(id)};
    screen.UserInterfaceType = static_cast<UserInterfaceType>(reader.U16());
    screen.IsModal = reader.U16() != 0;
    screen.Colorset = ToColorset(reader.U16());
    screen.XPosition = reader.U16();
    screen.YPosition = reader.U16();
    screen.Width = reader.U16();
    screen.Height = reader.U16();
    reader.U32();
    // Just an offset so far; it has to wait for the pool, which comes after the elements.
    const int title = reader.I16();
    screen.XOffset = reader.I16();
    screen.YOffset = reader.I16();
    reader.U32();
    for (int count = reader.U16(); count > 0; count--)
        screen.MenuEntries.push_back(ReadElement(reader));

    TextPool texts(reader.BytesUpTo(reader.U16()));
    // A negative offset means that there is no text, which differs from an empty one. 0 is a valid
    // offset, that of the first text.
    const auto textAt = [&](int offset) { return offset < 0 ? std::nullopt : std::optional(texts.At(offset)); };
    for (UiElement& element : screen.MenuEntries) {
        element.Label = textAt(element.LabelOffset);
        element.LabelAlt = textAt(element.LabelAltOffset);
        element.Field13 = textAt(element.Field13Offset);
    }
    screen.Title = textAt(title);

    const std::string name = Upper(id);
    const auto nameHas = [&](std::string_view part) { return name.find(part) != name.npos; };
    // The compass comes after the loop over the texts, so none is looked up for it, and before the
    // conversion, which it needs like the elements from the file.
    if (nameHas("REQ_MAIN") || nameHas("REQ_CAST") || nameHas("REQ_MAP"))
        screen.MenuEntries.push_back(CompassWindow());
    CanonicalSpace::Apply(screen);
    // The factors apply to the converted sizes, and the rounded results are final.
    if (nameHas("REQ_MAIN"))
        ShrinkArrows(screen);
    if (name == "REQ_INV.DAT")
        screen.Inventory.emplace();
    return screen;
}

} // namespace Quillmere::UserInterfaceExtractor
