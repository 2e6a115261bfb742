/*
 * Splits an item's name into lines and adds its number or condition to the last one.
 */
#include "game/ui/inventory/look/ShopCellLabel.hpp"

#include "game/rules/items/ItemDisplay.hpp"

#include <fmt/format.h>

namespace Quillmere {

std::vector<std::string> ShopCellLabel::LinesFor(const ObjectInfo& kind, const RuntimeItem& item)
{
    std::vector<std::string> lines = ObjectNameLines::Split(kind.Name, kind.WordWrap);
    // The plain number wins when an item is degradable too. Split has to return a line, since
    // back() needs one.
    if (kind.Has(ObjectFlags::LimitedUses | ObjectFlags::B8000))
        lines.back() += fmt::format(" ({})", item.Variable);
    else if (kind.Has(ObjectFlags::Degradable))
        lines.back() += fmt::format(" ({}%)", item.Variable);
    return lines;
}

} // namespace Quillmere
