#include "sample/world/Place.hpp"

#include "engine/base/Errors.hpp"

#include <charconv>

namespace Quillmere::Sample {

Place Place::Parse(std::string_view text, std::string_view where)
{
    const auto fail = [&]() -> Place {
        throw Errors::InvalidData(fmt::format("{}: \"{}\" is no place such as 1/10,16:14,14", where, text));
    };
    Place place;
    const std::pair<int*, char> parts[] = {
        {&place.zone, '/'}, {&place.tileX, ','}, {&place.tileY, ':'}, {&place.cellX, ','}, {&place.cellY, '\0'}};
    const char* at = text.data();
    const char* const end = at + text.size();
    for (const auto& [number, mark] : parts) {
        const auto [next, error] = std::from_chars(at, end, *number);
        const bool isTile = next == end && number == &place.tileY;
        if (error == std::errc() && isTile)
            return place;
        const bool goesOn = mark == '\0' ? next == end : next != end && *next == mark;
        if (error != std::errc() || !goesOn)
            return fail();
        at = next + 1;
    }
    constexpr int cells = TileSize / CellSize;
    const bool isOnTile = place.cellX >= 0 && place.cellX < cells && place.cellY >= 0 && place.cellY < cells;
    return isOnTile ? place : fail();
}

} // namespace Quillmere::Sample
