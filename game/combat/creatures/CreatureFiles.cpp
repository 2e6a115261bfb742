#include "game/combat/creatures/CreatureFiles.hpp"

#include "game/assets/IResourceProviderService.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

Task<std::shared_ptr<const CreatureFiles>> CreatureFiles::LoadAsync(std::shared_ptr<IResourceProviderService> resources)
{
    auto files = std::make_shared<CreatureFiles>();
    files->Models = co_await resources->LoadAssetAsync<const ZoneTable>("COMBAT.TBL");
    files->Pictures = co_await resources->LoadAssetAsync<const CreatureBitmaps>("BNAMES.DAT");
    if (files->Models && files->Pictures)
        co_return files;
    Logger::For<CreatureFiles>().LogWarning("Encounter actors not drawn: COMBAT.TBL or BNAMES.DAT unavailable.");
    co_return nullptr;
}

std::shared_ptr<const ZoneTableEntry> CreatureFiles::ModelOf(int creature) const
{
    const auto found = std::ranges::find(Models->Entries, creature, &ZoneTableEntry::Index);
    if (found == Models->Entries.end() || found->Dat.Lods.empty())
        return nullptr;
    return {Models, &*found};
}

std::string CreatureFiles::SetFor(int creature, int flagsSlot) const
{
    const auto model = ModelOf(creature);
    const auto sprite = std::ranges::find(Pictures->Creatures, creature, &CreatureSprite::CreatureId);
    return model && sprite != Pictures->Creatures.end() ? sprite->KeyFor(flagsSlot, model->Dat) : std::string();
}

} // namespace Quillmere
