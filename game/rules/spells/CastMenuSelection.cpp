/*
 * Turns button numbers and remembered choices into a school or caster slot that can be used. A
 * caster lookup that finds nobody gives None, while a school always falls back to DefaultSchool.
 */
#include "game/rules/spells/CastMenuSelection.hpp"

#include <algorithm>

namespace Quillmere::CastMenuSelection {

int SchoolForAction(int actionId)
{
    // Action 2 gives school 0 and action 7 school 5; actions 1 and 8 give None.
    const int school = actionId - FirstSchoolActionId;
    return school >= 0 && school < SchoolCount ? school : None;
}

bool CanSelect(int partySlot, const std::vector<bool>& canCast)
{
    return partySlot >= 0 && std::cmp_less(partySlot, canCast.size()) && canCast[partySlot];
}

int ResolveCasterSlot(int rememberedSlot, const std::vector<bool>& canCast)
{
    if (CanSelect(rememberedSlot, canCast))
        return rememberedSlot;
    const auto first = std::ranges::find(canCast, true);
    return first == canCast.end() ? None : static_cast<int>(first - canCast.begin());
}

int ResolveSchool(int rememberedSchool)
{
    // DefaultSchool is also the last school, so 0 to 4 are kept and 5 comes out of the fallback.
    return rememberedSchool >= 0 && rememberedSchool < DefaultSchool ? rememberedSchool : DefaultSchool;
}

} // namespace Quillmere::CastMenuSelection
