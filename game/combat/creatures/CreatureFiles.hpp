#pragma once

#include "engine/tasks/Task.hpp"
#include "game/records/creatures/Creatures.hpp"
#include "game/records/world/ZoneTable.hpp"

namespace Quillmere {

class IResourceProviderService;

/// Which models and sets of pictures show the creatures, by their numbers.
struct CreatureFiles {
    std::shared_ptr<const ZoneTable> Models;         // COMBAT.TBL, also with what flies and stands in fights
    std::shared_ptr<const CreatureBitmaps> Pictures; // BNAMES.DAT

    /// Null, with a line in the log, when a file is missing.
    static Task<std::shared_ptr<const CreatureFiles>> LoadAsync(std::shared_ptr<IResourceProviderService> resources);

    /// The entry keeps the table alive. Null for a creature without a shape.
    std::shared_ptr<const ZoneTableEntry> ModelOf(int creature) const;
    /// The set of pictures, such as "NEW1", that the mesh with these flags shows. Empty when there is none.
    std::string SetFor(int creature, int flagsSlot) const;
};

} // namespace Quillmere
