#pragma once

#include <map>
#include <memory>
#include <vector>

namespace Quillmere {

class Material;
class WorldEntityRenderContext;
struct Mesh;
struct ZoneTable;
struct ZoneTableEntry;

/// A model with polygons, made once for all things of its kind.
struct WorldModel {
    std::shared_ptr<const Mesh> Shape;
    std::vector<std::shared_ptr<Material>> Materials;
    std::vector<int> FrameOfPart; // the frame that shows each part; WorldMeshFrames::AlwaysLit for all frames
    bool Moves = false;           // has several frames
};

class WorldModelLoader {
public:
    WorldModelLoader(std::shared_ptr<const ZoneTable> table, std::shared_ptr<WorldEntityRenderContext> context)
        : _table(std::move(table)), _context(std::move(context))
    {
    }

    const ZoneTable& Table() const { return *_table; }
    /// The entry at this place in the table, or null.
    std::shared_ptr<const ZoneTableEntry> EntryAt(int typeId) const;
    /// The entry whose Index is this number, or null. In the old files, that is also its place.
    std::shared_ptr<const ZoneTableEntry> EntryOf(int index) const;

    std::shared_ptr<const WorldModel> Get(const std::shared_ptr<const ZoneTableEntry>& entry);

private:
    const std::shared_ptr<const ZoneTable> _table;
    const std::shared_ptr<WorldEntityRenderContext> _context;
    std::map<const ZoneTableEntry*, std::shared_ptr<const WorldModel>> _models;
};

} // namespace Quillmere
