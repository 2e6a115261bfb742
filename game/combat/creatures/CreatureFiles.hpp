#pragma once

#include "game/records/creatures/Creatures.hpp"
#include "game/records/world/ZoneTable.hpp"

namespace Quillmere {

class IResourceProviderService;

/// The old game's tables of creatures: which model and which pictures each one has.
struct CreatureFiles {
    std::shared_ptr<const ZoneTable> Models;         // COMBAT.TBL, which also has missiles and the things on boards
    std::shared_ptr<const CreatureBitmaps> Pictures; // BNAMES.DAT

    /// Null, with a line in the log, when a file is missing.
    static std::shared_ptr<const CreatureFiles> Load(IResourceProviderService& resources);

    /// The entry keeps the table alive. Null for a creature without a model.
    std::shared_ptr<const ZoneTableEntry> ModelOf(int creature) const;
    /// The picture set, such as "NEW1", for a creature's action. `flagsSlot` is a CombatAnimSlot. Empty for none.
    std::string SetFor(int creature, int flagsSlot) const;
};

} // namespace Quillmere
