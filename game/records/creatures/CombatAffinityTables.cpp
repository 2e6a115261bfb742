/*
 * Loads the affinity tables from JSON and looks up entries by class, group and race. Lookups go
 * through At, so a place outside a list gives null or 0 instead of an error.
 */
#include "game/records/creatures/CombatAffinityTables.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Records.hpp"
#include "game/records/EmbeddedDocument.hpp"

namespace Quillmere {

namespace {
/// Null for a place outside the list.
template <class T>
const T* At(const std::vector<T>& list, std::int64_t index)
{
    return index >= 0 && index < std::ssize(list) ? &list[index] : nullptr;
}
} // namespace

CombatAffinityTables CombatAffinityTables::CreateShipped(std::string_view id)
{
    CombatAffinityTables tables = FromJson(EmbeddedDocument(EmbeddedName));
    // Replaces the Id that the document may carry.
    tables.Id = id;
    return tables;
}

CombatAffinityTables CombatAffinityTables::FromJson(std::string_view json)
{
    const Json document = Json::Parse(json);
    if (document.Is() == Json::Kind::Null)
        throw Errors::InvalidData("Empty combat affinity document.");
    return Quillmere::FromJson<CombatAffinityTables>(document);
}

const CreatureAffinity* CombatAffinityTables::AffinityOf(int creatureClass) const
{
    // The class is the position in the list; ClassId is not compared.
    return At(Creatures, creatureClass);
}

int CombatAffinityTables::ModifierFor(int creatureClass, int itemRace) const
{
    const int* group = At(ClassCombatGroup, creatureClass);
    // A class without a group counts as group 0.
    return FlatModifier(group ? *group : 0, itemRace);
}

int CombatAffinityTables::FlatModifier(int group, int race) const
{
    // Widened before multiplying, so large groups cannot overflow. Group 0 with race 4 is place 4,
    // which is row 1, column 0.
    const std::int64_t place = std::int64_t{group} * ItemGroups + race;
    if (place < 0)
        return 0;
    if (const auto* row = At(ClassGroupModifier, place / ItemGroups)) {
        if (const int* modifier = At(*row, place % ItemGroups))
            return *modifier;
    }
    // Places past the last row run on into ClassCombatGroup: with 5 rows, place 20 is its entry 0.
    // A missing column inside the table makes the index negative, and so gives 0.
    const int* classGroup = At(ClassCombatGroup, place - ItemGroups * std::ssize(ClassGroupModifier));
    return classGroup ? *classGroup : 0;
}

} // namespace Quillmere
