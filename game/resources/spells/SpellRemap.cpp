/*
 * Chooses the remap file for a number and lists the pens that a loaded remap leads to.
 */
#include "game/resources/spells/SpellRemap.hpp"

namespace Quillmere {

std::string_view SpellRemap::FileFor(int remapNumber)
{
    switch (remapNumber) {
    case 1:
        return "RED.RMP";
    case 2:
        return "GREEN.RMP";
    case 4:
        return "BLUE.RMP";
    // Takes every number but 1, 2 and 4, so 3 and 0 are white too.
    default:
        return "WHITE.RMP";
    }
}

std::vector<int> SpellRemap::TargetPens(const RemapResource* remap)
{
    std::vector<int> pens;
    // Both checks must precede at(), which throws for a missing key.
    if (remap && remap->Mappings.contains(0)) {
        for (const auto& [from, to] : remap->Mappings.at(0))
            pens.push_back(to);
    }
    return pens;
}

} // namespace Quillmere
