/*
 * Loads the two tables that say how creatures look, and looks up a creature's model and picture
 * set in them. Load returns an object only when both tables are there, so the lookups use them
 * without a check.
 */
#include "game/combat/creatures/CreatureFiles.hpp"

#include "game/assets/IResourceProviderService.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

std::shared_ptr<const CreatureFiles> CreatureFiles::Load(IResourceProviderService& resources)
{
    auto files = std::make_shared<CreatureFiles>();
    files->Models = resources.Load<const ZoneTable>("COMBAT.TBL");
    files->Pictures = resources.Load<const CreatureBitmaps>("BNAMES.DAT");
    if (files->Models && files->Pictures)
        return files;
    Logger::For<CreatureFiles>().LogWarning("Encounter actors not drawn: COMBAT.TBL or BNAMES.DAT unavailable.");
    return nullptr;
}

std::shared_ptr<const ZoneTableEntry> CreatureFiles::ModelOf(int creature) const
{
    const auto found = std::ranges::find(Models->Entries, creature, &ZoneTableEntry::Index);
    if (found == Models->Entries.end() || found->Dat.Lods.empty())
        return nullptr;
    // Points at the entry but shares ownership of the whole table, so nothing is copied. Entries
    // without a level of detail were refused above, so callers may take the first one.
    return {Models, &*found};
}

std::string CreatureFiles::SetFor(int creature, int flagsSlot) const
{
    const auto model = ModelOf(creature);
    const auto sprite = std::ranges::find(Pictures->Creatures, creature, &CreatureSprite::CreatureId);
    // Needs both the sprite entry and the model, whose data goes into the key.
    return model && sprite != Pictures->Creatures.end() ? sprite->KeyFor(flagsSlot, model->Dat) : std::string();
}

} // namespace Quillmere
