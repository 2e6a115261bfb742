#pragma once

#include "game/records/world/TileEventTile.hpp"
#include "game/resources/IResourceProvider.hpp"

namespace Quillmere::Sample {

/// A trigger, where it lies, and the chapter to which it belongs.
struct PlacedTrigger {
    std::string file; // "T011016.DAT"
    int zone = 0, tileX = 0, tileY = 0;
    int chapter = 0;
    const TileEventTrigger& trigger;

    bool Covers(int cellX, int cellY) const
    {
        return cellX >= trigger.StartX && cellX <= trigger.EndX && cellY >= trigger.StartY && cellY <= trigger.EndY;
    }
};

/// Triggers keep their numbers in all chapters, so the gaps between them hold some that never fire: these are left out.
void ForEachTrigger(const IResourceProvider& files, const std::function<void(const PlacedTrigger&)>& see);

} // namespace Quillmere::Sample
