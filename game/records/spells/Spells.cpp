/*
 * Answers questions about spell records: what a spell calls or puts on the board, which spell has
 * a number, and whether a table pairs a spell with a type of creature. The last lines instantiate
 * the type descriptions that the header declares extern.
 */
#include "game/records/spells/Spells.hpp"

#include "engine/base/Errors.hpp"

namespace Quillmere {

std::optional<int> Spell::SummonedCreatureId() const
{
    // The kind is checked first because EffectSubject means something else for other spells. 0 is
    // a valid id here.
    return TargetingType == SummonKind && EffectSubject >= 0 ? std::optional(EffectSubject) : std::nullopt;
}

std::optional<int> Spell::TileEffectId() const
{
    return TargetingType == TileEffectKind && EffectSubject >= 0 ? std::optional(EffectSubject) : std::nullopt;
}

std::string Spell::ToCsv() const
{
    return fmt::format("{},{},{},{},{},{},{},{},{},{},{},{}", Id, Name, MinimumCost, MaximumCost,
                       IsMartial ? "True" : "False", TargetingType, EffectSubject, AnimationEffectType, ObjectId,
                       ToText(Calculation), Damage, Duration);
}

const Spell* SpellList::Find(int id) const
{
    // The pointer leads into the map, so it holds only until that spell is erased or the list is
    // gone.
    const auto found = Spells.find(id);
    return found == Spells.end() ? nullptr : &found->second;
}

const Spell& SpellList::GetSubResource(int index) const
{
    if (const Spell* const spell = Find(index))
        return *spell;
    throw Errors::MissingKey(fmt::format("There is no spell {}", index));
}

bool SpellAffinityTable::Lists(int spellNumber, int creatureType) const
{
    // cmp_greater_equal compares by value, so -1 counts as less than the size and needs the test
    // of its own.
    if (spellNumber < 0 || std::cmp_greater_equal(spellNumber, Spells.size()) || creatureType < 0 ||
        creatureType >= CreatureTypeCount)
        return false;
    // Goes by position and doesn't look at SpellNumber, so the entries must stand in the order of
    // their numbers, from 0.
    const auto& types = Spells[spellNumber].CreatureTypes;
    return std::find(types.begin(), types.end(), creatureType) != types.end();
}

template const TypeInfo& TypeOf<CastRing>();
template const TypeInfo& TypeOf<SpellAffinityTable>();
template const TypeInfo& TypeOf<SpellBookPage>();
template const TypeInfo& TypeOf<SpellDescriptions>();
template const TypeInfo& TypeOf<SpellList>();
template const TypeInfo& TypeOf<SpellSymbolLayout>();

} // namespace Quillmere
