#pragma once

#include "game/records/world/TileEventTile.hpp"
#include "game/resources/IResourceProvider.hpp"

namespace Quillmere {

/// A trigger, where it lies, and the chapter to which it belongs.
struct FoundTrigger {
    std::string File; // "T011016.DAT"
    int Zone = 0;
    int TileX = 0;
    int TileY = 0;
    int Chapter = 0;
    const TileEventTrigger& Trigger;
};

/// All triggers of a copy of the game, for checks and tools. Triggers keep their numbers in all chapters, so the gaps
/// between them hold some that never fire: these are left out.
void ForEachTrigger(const IResourceProvider& files, const std::function<void(const FoundTrigger&)>& see);

} // namespace Quillmere
