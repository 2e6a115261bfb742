/*
 * Reads the data files that fights need into one shared, read-only bundle. Single tables become
 * default objects when they can't be loaded, so fights needn't check for them. The creatures'
 * files are found through the list of names, which is why that list is read first.
 */
#include "game/combat/fight/FightFiles.hpp"

#include "game/assets/IResourceProviderService.hpp"

namespace Quillmere {

template <class T>
static T LoadOrEmpty(IResourceProviderService& resources, const std::string& key)
{
    const auto loaded = resources.Load<const T>(key);
    return loaded ? *loaded : T();
}

std::shared_ptr<const FightFiles> FightFiles::Load(IResourceProviderService& resources)
{
    constexpr int usualCellSize = 300;
    const auto files = std::make_shared<FightFiles>();
    files->PartyEntries = LoadOrEmpty<PartyCombatEntries>(resources, "P1.DAT");
    files->Affinity = LoadOrEmpty<CombatAffinityTables>(resources, std::string(CombatAffinityTables::ResourceId));
    files->Spells = LoadOrEmpty<SpellList>(resources, "SPELLS.DAT");
    files->SpellWeakness = LoadOrEmpty<SpellAffinityTable>(resources, "SPELLWEA.DAT");
    files->SpellResistance = LoadOrEmpty<SpellAffinityTable>(resources, "SPELLRES.DAT");
    files->Traps = LoadOrEmpty<TrapData>(resources, "TRAPS.DAT");
    files->Pens = LoadOrEmpty<GridData>(resources, "GRID.DAT");
    const auto start = resources.Load<const StartData>("START.DAT");
    // Without START.DAT a plain default would leave the cell size at 0, so the usual size stands
    // in.
    files->CellSize = start ? start->CombatGridCellSize : usualCellSize;

    const auto names = LoadOrEmpty<CreatureNames>(resources, "MNAMES.DAT");
    for (const CreatureName& creature : names.Creatures) {
        // Creature number 7 is looked for in MONST7.DAT. One without a file gets no entry in the
        // map, not an empty one.
        const auto stats = resources.Load<const MonsterStats>(fmt::format("MONST{}.DAT", creature.Number));
        if (stats)
            files->MonsterTemplates[creature.Number] = *stats;
    }
    return files;
}

} // namespace Quillmere
