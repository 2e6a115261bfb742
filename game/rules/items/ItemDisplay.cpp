/*
 * Turns an item's name, kind and flags into what the screen needs: one or two lines of text, a
 * picture key and status sprite numbers. The functions keep no state and can be called in any
 * order.
 */
#include "game/rules/items/ItemDisplay.hpp"

#include "engine/base/Text.hpp"
#include "game/records/items/ItemIds.hpp"

#include <fmt/format.h>

namespace Quillmere {

namespace {

/// Where a name breaks; none when it is one line.
std::optional<std::size_t> BreakOf(std::u32string_view name, int wordWrap)
{
    if (const std::size_t line = name.find(U'\n'); line != name.npos)
        return line;
    if (wordWrap < 1 || std::cmp_greater_equal(wordWrap, name.size()))
        return {};
    if (name[wordWrap] == U' ')
        return wordWrap;
    // The blank nearest the middle wins, and the earlier one on a tie: "abc de fghi" has middle 5
    // and blanks at 3 and 6, so it breaks at 6. Without a blank the name stays whole.
    const auto middle = name.size() / 2;
    const auto distance = [&](std::size_t at) { return at > middle ? at - middle : middle - at; };
    std::optional<std::size_t> nearest;
    for (std::size_t at = name.find(U' '); at != name.npos; at = name.find(U' ', at + 1)) {
        if (!nearest || distance(at) < distance(*nearest))
            nearest = at;
    }
    return nearest;
}

} // namespace

std::vector<std::string> ObjectNameLines::Split(std::string_view name, int wordWrap)
{
    // Code points, not bytes, so that `wordWrap` counts an accented letter once.
    const std::u32string characters = CodePoints(name);
    const auto at = BreakOf(characters, wordWrap);
    if (!at)
        return {std::string(name)};
    return {Utf8(characters.substr(0, *at)), Utf8(characters.substr(*at + 1))};
}

std::string ItemIconResolver::ResolveBmxSubResource(const ObjectInfo& kind, ItemFlags flags)
{
    if (!kind.IsKnown())
        return "";
    const bool isLitTorch = kind.Number == ItemIds::Torch && (flags & ItemFlags::Lit) != ItemFlags{};
    // A kind without an icon uses its own number. From 120 on, the second sheet counts from 0
    // again: 119 stays on the first, 120 becomes INVSHP2.BMX#0.
    const int icon = kind.Icon != 0 ? kind.Icon : kind.Number;
    if (isLitTorch)
        return fmt::format("INVSHP2.BMX#{}", LitTorchIcon);
    if (icon >= SecondSheetBase)
        return fmt::format("INVSHP2.BMX#{}", icon - SecondSheetBase);
    return fmt::format("INVSHP1.BMX#{}", icon);
}

std::vector<int> ItemStatusIcons::SpriteIndices(ItemFlags slotFlags)
{
    std::vector<int> sprites;
    for (int bit = FirstBit; bit <= LastBit; bit++) {
        // Bits 7 and 8 set give sprites 12 and 13.
        if (static_cast<int>(slotFlags) >> bit & 1)
            sprites.push_back(bit + SpriteOffset);
    }
    return sprites;
}

} // namespace Quillmere
