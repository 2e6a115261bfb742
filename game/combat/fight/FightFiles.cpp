#include "game/combat/fight/FightFiles.hpp"

#include "game/assets/IResourceProviderService.hpp"

namespace Quillmere {

template <class T>
static Task<T> LoadOrEmptyAsync(std::shared_ptr<IResourceProviderService> resources, std::string key)
{
    const auto loaded = co_await resources->LoadAssetAsync<const T>(std::move(key));
    co_return loaded ? *loaded : T();
}

Task<std::shared_ptr<const FightFiles>> FightFiles::LoadAsync(std::shared_ptr<IResourceProviderService> resources)
{
    constexpr int usualCellSize = 300;
    const auto files = std::make_shared<FightFiles>();
    files->PartyEntries = co_await LoadOrEmptyAsync<PartyCombatEntries>(resources, "P1.DAT");
    files->Affinity =
        co_await LoadOrEmptyAsync<CombatAffinityTables>(resources, std::string(CombatAffinityTables::ResourceId));
    files->Spells = co_await LoadOrEmptyAsync<SpellList>(resources, "SPELLS.DAT");
    files->SpellWeakness = co_await LoadOrEmptyAsync<SpellAffinityTable>(resources, "SPELLWEA.DAT");
    files->SpellResistance = co_await LoadOrEmptyAsync<SpellAffinityTable>(resources, "SPELLRES.DAT");
    files->Traps = co_await LoadOrEmptyAsync<TrapData>(resources, "TRAPS.DAT");
    files->Pens = co_await LoadOrEmptyAsync<GridData>(resources, "GRID.DAT");
    const auto start = co_await resources->LoadAssetAsync<const StartData>("START.DAT");
    files->CellSize = start ? start->CombatGridCellSize : usualCellSize;

    const auto names = co_await LoadOrEmptyAsync<CreatureNames>(resources, "MNAMES.DAT");
    for (const CreatureName& creature : names.Creatures) {
        const auto stats =
            co_await resources->LoadAssetAsync<const MonsterStats>(fmt::format("MONST{}.DAT", creature.Number));
        if (stats)
            files->MonsterTemplates[creature.Number] = *stats;
    }
    co_return files;
}

} // namespace Quillmere
