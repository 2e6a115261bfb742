#pragma once

#include "game/records/creatures/CombatAffinityTables.hpp"
#include "game/records/creatures/Creatures.hpp"
#include "game/records/rules/FightTables.hpp"
#include "game/records/spells/Spells.hpp"

#include <map>

namespace Quillmere {

class IResourceProviderService;

/// The old game's files that fights need. A missing one counts as empty.
struct FightFiles {
    PartyCombatEntries PartyEntries;
    CombatAffinityTables Affinity;
    SpellList Spells;
    SpellAffinityTable SpellWeakness;
    SpellAffinityTable SpellResistance;
    std::map<int, MonsterStats> MonsterTemplates; // the keys are the creatures' numbers
    TrapData Traps;
    GridData Pens;    // colours of the board's outline
    int CellSize = 0; // the side of a board's cell, in world units

    static std::shared_ptr<const FightFiles> Load(IResourceProviderService& resources);
};

} // namespace Quillmere
