#pragma once

#include "game/records/world/TileEventTile.hpp"
#include "game/resources/IResourceProvider.hpp"

namespace Quillmere {

struct FoundTrigger {
    std::string File; // "T011016.DAT"
    int Zone = 0;
    int TileX = 0;
    int TileY = 0;
    int Chapter = 0;
    const TileEventTrigger& Trigger;
};

/// Calls `see` with each trigger in a copy of the game, for checks and tools. Leaves out the placeholders between
/// triggers, which never fire.
void ForEachTrigger(const IResourceProvider& files, const std::function<void(const FoundTrigger&)>& see);

} // namespace Quillmere
