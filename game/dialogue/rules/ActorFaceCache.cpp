/*
 * Builds the names of portrait files, with actor numbers padded to three digits, and searches a
 * list of cached actors.
 */
#include "game/dialogue/rules/ActorFaceCache.hpp"

#include <fmt/format.h>

#include <algorithm>

namespace Quillmere {

std::string ActorFaceCache::BitmapNameFor(int actorNumber, bool isAlternate)
{
    return fmt::format("ACT{:03}{}.BMP", actorNumber, isAlternate ? "A" : "");
}

std::string ActorFaceCache::PaletteNameFor(int actorNumber)
{
    return fmt::format("ACT{:03}.PAL", actorNumber);
}

int ActorFaceCache::SlotFor(int actorNumber, std::span<const int> cachedActors)
{
    int free = -1;
    // A free slot doesn't end the search, since the actor may come later: for actor 3, {7, 0, 3}
    // gives 2.
    for (int slot = 0; const int actor : cachedActors.first(std::min<std::size_t>(cachedActors.size(), Slots))) {
        if (actor == actorNumber)
            return slot;
        if (actor == 0)
            free = slot;
        slot++;
    }
    return free;
}

} // namespace Quillmere
