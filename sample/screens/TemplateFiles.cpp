/*
 * Turns each "screen" block into a template file named after the block. Screen starts with a panel
 * of full size, and ReadLines then changes it line by line: most lines add entries, others set the
 * panel, title or colours. Entries are read with places on the whole screen, and Screen moves them
 * to the panel's corner at the very end. With "as", ReadLines calls itself for another block and
 * fills the same screen.
 */
#include "engine/base/Text.hpp"
#include "game/resources/AspectCorrection.hpp"
#include "sample/writer/GameFiles.hpp"
#include "sample/writer/Templates.hpp"

using namespace Quillmere;
using namespace Quillmere::Sample;

// Makes the screens' templates: where buttons stand, what they say and do.

namespace {

struct Place {
    std::string_view name; // place of a button at the lower right of the travel screen
    int x, y;
};
// Two columns are 37 apart and the rows 23, which leaves 2 between stones of 35 by 21: the first
// ends at 231, the next starts at 233.
constexpr Place Stones[] = {
    {"a1", 196, 142}, {"a2", 233, 142}, {"a3", 270, 142}, {"b1", 196, 165}, {"b2", 233, 165}, {"b3", 270, 165},
};
constexpr int StoneWidth = 35, StoneHeight = 21;

constexpr std::pair<std::string_view, ElementType> Kinds[] = {
    {"area", ElementType::ClickArea}, {"files", ElementType::FilePicker}, {"image", ElementType::ImageButton},
    {"toggle", ElementType::Toggle},  {"text", ElementType::TextButton},
};

/// Reads a place: `a1`, or four numbers. Returns the index of the word after it.
std::size_t ReadPlace(const Field& line, UiElement& element)
{
    const auto* stone = std::ranges::find(Stones, line.Word(1), &Place::name);
    if (stone != std::end(Stones)) {
        element.XPosition = stone->x;
        element.YPosition = stone->y;
        element.Width = StoneWidth;
        element.Height = StoneHeight;
        return 2;
    }
    element.XPosition = line.Number(1);
    element.YPosition = line.Number(2);
    element.Width = line.Number(3);
    element.Height = line.Number(4);
    return 5;
}

void ReadOptions(const Field& line, std::size_t from, UiElement& element)
{
    // Each option moves the index past itself, and past its value if it has one. So options may
    // come in any order, and a value is never read as an option.
    while (from < line.words.size()) {
        const std::string& option = line.Word(from++);
        if (option == "hidden")
            element.Visible = false;
        else if (option == "off")
            element.Disabled = 1;
        else if (option == "icon")
            element.IconBase = line.Number(from++);
        else if (option == "pointer")
            element.Cursor = line.Number(from++);
        else if (option == "silent") // 1 when pressed, 2 when released, 3 always
            element.SoundFlags = line.Number(from++);
        else if (option == "sound")
            element.ClickSound = line.Number(from++);
        else
            throw Errors::InvalidData(fmt::format("{}: a button has no \"{}\"", line.place, option));
    }
}

/// `toggle 19 b1 icon 16`: an action, a place and a picture. `area 2..9 13 87 14 20` makes eight entries in one place.
void AddEntries(const Field& line, ElementType kind, UserInterface& screen)
{
    // An IconBase of -1 stays unless an "icon" option replaces it.
    UiElement element{.ElementType = kind, .Visible = true, .IconBase = -1};
    // ReadPlace runs first, as its result tells ReadOptions where to begin.
    ReadOptions(line, ReadPlace(line, element), element);
    if (!line.text.empty())
        element.Label = line.text;

    const std::string& actions = line.Word(0);
    const std::size_t dots = actions.find("..");
    // Without dots, the whole word is the number and also the last one, so "19" adds one entry.
    // For "2..9", the parts before and after the dots are 2 and 9. If the last is below the first,
    // nothing is added.
    const int first = ParseInt(actions.substr(0, dots));
    const int last = dots == actions.npos ? first : ParseInt(actions.substr(dots + 2));
    // The entry's own number counts the loop, so each copy that is added already has the right
    // one.
    for (element.ActionId = first; element.ActionId <= last; element.ActionId++)
        screen.MenuEntries.push_back(element);
}

/// Adds the party's portraits, at the lower left.
void AddParty(const Field& line, UserInterface& screen)
{
    constexpr int width = 56;
    constexpr int lookPointer = 3;
    UiElement portrait{
        .ElementType = ElementType::ClickArea,
        .Visible = true,
        .YPosition = 142,
        .Width = width,
        .Height = 45,
        .IconBase = -1,
        .Cursor = lookPointer,
    };
    // There is no place to read, so options start at the first word. They are read before the loop
    // and hold for all three portraits.
    ReadOptions(line, 0, portrait);
    // Gives entries 2, 3 and 4 at 15, 71 and 127. Each starts where the one before ends, so they
    // touch but don't overlap.
    for (int member = 0; member < 3; member++) {
        portrait.ActionId = 2 + member;
        portrait.XPosition = 15 + width * member;
        screen.MenuEntries.push_back(portrait);
    }
}

/// Places in the sources count from the corner of the screen.
void ReadLines(const Block& block, const Sources& sources, UserInterface& screen)
{
    // Lines take effect in order. A later panel, type or colour replaces an earlier one, while
    // entries add up.
    for (const Field& line : block.fields) {
        const auto* kind = std::ranges::find(Kinds, line.name, [](const auto& k) { return k.first; });
        if (kind != std::end(Kinds)) {
            AddEntries(line, kind->second, screen);
        } else if (line.name == "party") {
            AddParty(line, screen);
        } else if (line.name == "type") {
            screen.UserInterfaceType = static_cast<UserInterfaceType>(line.Number(0));
        } else if (line.name == "panel") {
            screen.XPosition = line.Number(0);
            screen.YPosition = line.Number(1);
            screen.Width = line.Number(2);
            screen.Height = line.Number(3);
        } else if (line.name == "colours") {
            screen.Colorset = static_cast<Colorset>(line.Number(0));
        } else if (line.name == "title") { // its distance from the panel's upper edge
            screen.YOffset = line.Number(0);
        } else if (line.name == "as") { // takes over the lines of another screen
            const Block* other = sources.Find("screen", line.Word(0));
            if (!other)
                throw Errors::InvalidData(fmt::format("{}: there is no screen {}", line.place, line.Word(0)));
            // The other screen's lines act as if they stood here, so what should differ from them
            // has to come after "as". Its title isn't taken over, since Screen sets that from its
            // own block.
            ReadLines(*other, sources, screen);
        } else {
            throw line.Unknown();
        }
    }
}

UserInterface Screen(const Block& block, const Sources& sources)
{
    UserInterface screen{
        .Width = AspectCorrection::VgaWidth,
        .Height = AspectCorrection::VgaHeight,
        .Colorset = Colorset::Menu,
        .Title = block.title,
    };
    ReadLines(block, sources, screen);
    // Has to wait for all lines, because a panel line may follow the entries or replace an earlier
    // panel. With the panel at 10, an entry at 13 ends up at 3.
    for (UiElement& element : screen.MenuEntries) {
        element.XPosition -= screen.XPosition;
        element.YPosition -= screen.YPosition;
    }
    return screen;
}

} // namespace

MAKES(Screens, "screen")
{
    for (const Block* block : sources.Of("screen"))
        files.Archive(block->number + ".DAT", EncodeTemplate(Screen(*block, sources)));
}
