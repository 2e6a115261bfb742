/*
 * Looks up items by number and spell prices by index, with a fallback for unknown ones.
 */
#include "game/records/items/ObjectInfo.hpp"

namespace Quillmere {

const ObjectInfo* ObjectInfoSet::GetById(int number) const
{
    // Searching from the end lets the last entry win when a number occurs twice.
    const auto found =
        std::find_if(Items.rbegin(), Items.rend(), [&](const auto& kind) { return kind.Number == number; });
    return found == Items.rend() ? nullptr : &*found;
}

const ObjectInfo& ObjectInfoSet::KindOf(int number) const
{
    // Number -1 makes IsKnown false.
    static const ObjectInfo blank{.Number = -1};
    const ObjectInfo* kind = GetById(number);
    return kind ? *kind : blank;
}

int ObjectInfoSet::SpellPriceFor(int spell) const
{
    return spell >= 0 && std::cmp_less(spell, SpellPrices.size()) ? SpellPrices[spell] : 0;
}

template const TypeInfo& TypeOf<ObjectInfoSet>();
template const TypeInfo& TypeOf<ObjectNames>();

} // namespace Quillmere
