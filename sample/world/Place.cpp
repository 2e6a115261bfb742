/*
 * Reads three small notations of the sources: a cell of the world, a side as a heading, and two
 * numbers with a text between them. The functions keep no state and don't depend on each other.
 * Text they reject ends in InvalidData, whose message starts with `where` and quotes the text.
 */
#include "sample/world/Place.hpp"

#include "engine/base/Errors.hpp"

#include <charconv>

namespace Quillmere::Sample {

Place Place::Parse(std::string_view text, std::string_view where)
{
    // Only throws; its return type lets it stand beside a Place in the last line.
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
        // Tested before the mark, because the text may end after the tile: "1/10,16" leaves the
        // cell at 0,0.
        const bool isTile = next == end && number == &place.tileY;
        if (error == std::errc() && isTile)
            return place;
        const bool goesOn = mark == '\0' ? next == end : next != end && *next == mark;
        if (error != std::errc() || !goesOn)
            return fail();
        at = next + 1;
    }
    // 64000 / 1600 = 40, so a cell runs from 0 to 39 each way.
    constexpr int cells = TileSize / CellSize;
    const bool isOnTile = place.cellX >= 0 && place.cellX < cells && place.cellY >= 0 && place.cellY < cells;
    return isOnTile ? place : fail();
}

int HeadingTo(std::string_view side, std::string_view where)
{
    constexpr std::string_view sides[] = {"north", "west", "south", "east"}; // anticlockwise, as headings grow
    constexpr int quarterTurn = 0x4000;
    const auto* const found = std::ranges::find(sides, side);
    if (found == std::end(sides))
        throw Errors::InvalidData(fmt::format("{}: \"{}\" is no side such as south", where, side));
    // The index counts quarter turns: south is 2, which gives 0x8000, half a turn.
    return quarterTurn * static_cast<int>(found - sides);
}

std::pair<int, int> ParsePair(std::string_view text, std::string_view between, std::string_view where)
{
    // Splits at the first match, so "1,2,3" fails on its second part, "2,3".
    const std::size_t middle = text.find(between);
    std::pair<int, int> pair;
    const auto isNumber = [](std::string_view digits, int& number) {
        const char* const end = digits.data() + digits.size();
        // For an empty piece the end is reached at once, so it needs a test of its own.
        return std::from_chars(digits.data(), end, number).ptr == end && !digits.empty();
    };
    if (middle == text.npos || !isNumber(text.substr(0, middle), pair.first) ||
        !isNumber(text.substr(middle + between.size()), pair.second))
        throw Errors::InvalidData(
            fmt::format("{}: \"{}\" isn't two numbers with \"{}\" between them", where, text, between));
    return pair;
}

} // namespace Quillmere::Sample
