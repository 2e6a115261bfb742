#include "game/ui/party/SpellBookPageLayout.hpp"

namespace Quillmere {

std::string SpellBookPageLayout::Line(const SpellBookGroup& group, const KnownSpells& knownSpells)
{
    std::string line;
    for (const SpellBookEntry& entry : group.Spells) {
        if (SpellBook::IsKnown(knownSpells, entry.SpellId))
            line += (line.empty() ? "" : ", ") + entry.Name;
    }
    return line;
}

} // namespace Quillmere
