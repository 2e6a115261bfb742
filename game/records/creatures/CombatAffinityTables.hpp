#pragma once

#include "game/records/IResource.hpp"

#include <boost/describe/class.hpp>
#include <vector>

namespace Quillmere {

/// What harms a class of creatures more or less than others: bits of a blow's kinds of damage.
struct CreatureAffinity {
    int ClassId = 0;
    int WeaknessFlags = 0;
    int ResistanceFlags = 0;

    bool IsPlain() const { return WeaknessFlags == 0 && ResistanceFlags == 0; }

    bool operator==(const CreatureAffinity&) const = default;
};
BOOST_DESCRIBE_STRUCT(CreatureAffinity, (), (ClassId, WeaknessFlags, ResistanceFlags))

/// How creatures fare with weapons and armour of each origin, and against each kind of damage. It comes with the game.
struct CombatAffinityTables {
    static constexpr ResourceType Type = ResourceType::DAT;
    static constexpr std::string_view ResourceId = "AFFINITY.DAT";
    static constexpr std::string_view EmbeddedName = "combat-affinity.json";
    static constexpr int ItemGroups = 4;
    static constexpr int CreatureClassCount = 64;

    std::string Id;
    std::vector<std::vector<int>> ClassGroupModifier; // percent, by combat group and item group
    std::vector<int> ClassCombatGroup;
    std::vector<CreatureAffinity> Creatures;
    std::vector<int> StatCheckThresholds;
    std::vector<int> AiFleeThresholds; // from worn out to fresh: monsters run when they roll less, of 100

    static CombatAffinityTables CreateShipped(std::string_view id = ResourceId);
    /// Throws InvalidData for a document that is null, and what the reader of documents throws.
    static CombatAffinityTables FromJson(std::string_view json);

    /// Null for a class without an entry.
    const CreatureAffinity* AffinityOf(int creatureClass) const;
    int ModifierFor(int creatureClass, int itemRace) const;
    /// Too large a race reads on in the next group's row, and behind the last row in the groups of the classes.
    int FlatModifier(int group, int race) const;

    bool operator==(const CombatAffinityTables&) const = default;
};
BOOST_DESCRIBE_STRUCT(CombatAffinityTables, (),
                      (Id, ClassGroupModifier, ClassCombatGroup, Creatures, StatCheckThresholds, AiFleeThresholds))

} // namespace Quillmere
