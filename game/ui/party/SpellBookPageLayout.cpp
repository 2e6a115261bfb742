/*
 * Joins the names of a school's known spells into one line for the spell page, in the group's
 * order.
 */
#include "game/ui/party/SpellBookPageLayout.hpp"

#include "game/text/LanguagePacks.hpp"

namespace Quillmere {

std::string SpellBookPageLayout::Line(const SpellBookGroup& group, const KnownSpells& knownSpells)
{
    const auto language = LanguagePacks::Current();
    std::string line;
    for (const SpellBookEntry& entry : group.Spells) {
        // The comma goes in front of a name, so none trails at the end.
        if (SpellBook::IsKnown(knownSpells, entry.SpellId))
            line += (line.empty() ? "" : ", ") +
                    language->TryTranslate(entry.SpellKey + ":name", entry.Name).value_or(entry.Name);
    }
    return line;
}

} // namespace Quillmere
