#pragma once

#include "game/records/IResource.hpp"

#include <boost/describe/class.hpp>
#include <vector>

namespace Quillmere {

/// The kinds of damage to which a class of creatures is weak or resistant, as bits.
struct CreatureAffinity {
    int ClassId = 0;
    int WeaknessFlags = 0;
    int ResistanceFlags = 0;

    bool IsPlain() const { return WeaknessFlags == 0 && ResistanceFlags == 0; } // unused

    bool operator==(const CreatureAffinity&) const = default;
};
BOOST_DESCRIBE_STRUCT(CreatureAffinity, (), (ClassId, WeaknessFlags, ResistanceFlags))

/// How well creatures fight with the weapons and armour of each race, and what damage harms them.
struct CombatAffinityTables {
    static constexpr ResourceType Type = ResourceType::DAT;
    static constexpr std::string_view ResourceId = "AFFINITY.DAT";
    static constexpr std::string_view EmbeddedName = "combat-affinity.json";
    static constexpr int ItemGroups = 4;
    static constexpr int CreatureClassCount = 64;

    std::string Id;
    std::vector<std::vector<int>> ClassGroupModifier; // percent, by combat group and the item's race
    std::vector<int> ClassCombatGroup;
    std::vector<CreatureAffinity> Creatures;
    std::vector<int> StatCheckThresholds;
    std::vector<int> AiFleeThresholds; // percent chance that a monster flees, from worn out to fresh

    static CombatAffinityTables CreateShipped(std::string_view id = ResourceId);
    /// Throws InvalidData when the document is null.
    static CombatAffinityTables FromJson(std::string_view json);

    /// Null for a class without an entry.
    const CreatureAffinity* AffinityOf(int creatureClass) const;
    int ModifierFor(int creatureClass, int itemRace) const;
    /// As in the old game, race 4 of one group is race 0 of the next.
    int FlatModifier(int group, int race) const;

    bool operator==(const CombatAffinityTables&) const = default;
};
BOOST_DESCRIBE_STRUCT(CombatAffinityTables, (),
                      (Id, ClassGroupModifier, ClassCombatGroup, Creatures, StatCheckThresholds, AiFleeThresholds))

} // namespace Quillmere
