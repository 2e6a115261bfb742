/*
 * Goes through the tile trigger files of a provider and hands each trigger that starts within the
 * tile's 40 columns to a callback, along with its file, zone, tile and chapter.
 */
#include "game/resources/world/TriggerSearch.hpp"

#include "game/resources/NamePattern.hpp"
#include "game/resources/world/TileFileName.hpp"

namespace Quillmere {

void ForEachTrigger(const IResourceProvider& files, const std::function<void(const FoundTrigger&)>& see)
{
    constexpr int cellsPerTile = 40;
    for (const auto& [name, place] : files.GetDictionary()) {
        if (!FitsPattern(name, "T######.DAT"))
            continue;
        const TileFileName at = TileFileName::Parse(name);
        const auto tile = files.GetResource<TileEventTile>(name);
        // FoundTrigger only refers to the trigger inside `tile`, so `see` should copy what it
        // wants to keep.
        for (const TileEventChapter& chapter : tile->Chapters)
            for (const TileEventTrigger& trigger : chapter.Triggers)
                if (trigger.StartX < cellsPerTile)
                    see({name, at.ZoneNumber, at.X, at.Y, chapter.ChapterNumber, trigger});
    }
}

} // namespace Quillmere
