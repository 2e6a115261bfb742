/*
 * Finds the files of tile events by their names and hands their triggers to a callback, with zone,
 * tile and chapter.
 */
#include "sample/world/TileTriggers.hpp"

#include "sample/world/Place.hpp"

namespace Quillmere::Sample {

void ForEachTrigger(const IResourceProvider& files, const std::function<void(const PlacedTrigger&)>& see)
{
    constexpr int cells = Place::TileSize / Place::CellSize;
    for (const auto& [name, place] : files.GetDictionary()) {
        int zone = 0, x = 0, y = 0;
        // T011215.DAT gives 1, 12 and 15. The count is 3 whatever follows the digits, so the
        // ending needs its own test.
        if (std::sscanf(name.c_str(), "T%2d%2d%2d.DAT", &zone, &x, &y) != 3 || !name.ends_with(".DAT"))
            continue;
        const auto tile = files.GetResource<TileEventTile>(name);
        for (const TileEventChapter& chapter : tile->Chapters)
            for (const TileEventTrigger& trigger : chapter.Triggers)
                if (trigger.StartX < cells)
                    see({name, zone, x, y, chapter.ChapterNumber, trigger});
    }
}

} // namespace Quillmere::Sample
