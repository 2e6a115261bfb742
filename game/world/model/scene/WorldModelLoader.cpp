/*
 * Finds entries in a zone's table and converts each into a model on first request. Models are kept
 * by the entry's address, which stays valid because the loader holds the table.
 */
#include "game/world/model/scene/WorldModelLoader.hpp"

#include "game/world/model/scene/WorldEntityRenderContext.hpp"
#include "game/world/model/scene/WorldMeshFrames.hpp"

namespace Quillmere {

std::shared_ptr<const ZoneTableEntry> WorldModelLoader::EntryAt(int typeId) const
{
    if (typeId < 0 || typeId >= static_cast<int>(_table->Entries.size()))
        return nullptr;
    // Points at the entry but shares ownership of the whole table, so the entry can't vanish while
    // someone holds it.
    return {_table, &_table->Entries[typeId]};
}

std::shared_ptr<const ZoneTableEntry> WorldModelLoader::EntryOf(int index) const
{
    const auto found = std::ranges::find(_table->Entries, index, &ZoneTableEntry::Index);
    return found == _table->Entries.end() ? nullptr : std::shared_ptr<const ZoneTableEntry>(_table, &*found);
}

std::shared_ptr<const WorldModel> WorldModelLoader::Get(const std::shared_ptr<const ZoneTableEntry>& entry)
{
    if (const auto known = _models.find(entry.get()); known != _models.end())
        return known->second;
    const TerrainMeshData data = TblMeshConverter::Convert(*entry, _context->Colors());
    auto model = std::make_shared<WorldModel>();
    model->Shape = data.Shape;
    model->Materials = _context->MaterialsFor(data.Keys);
    // FrameOfPart gets one number for each key, in step with Materials. A single frame other than
    // 0 is enough for Moves.
    for (const MaterialKey& key : data.Keys) {
        model->FrameOfPart.push_back(key.IsAnimated() ? key.Frame : WorldMeshFrames::AlwaysLit);
        model->Moves |= key.Frame != 0;
    }
    return _models[entry.get()] = std::move(model);
}

} // namespace Quillmere
