#include "engine/base/Text.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "sample/world/Ground.hpp"
#include "sample/world/Place.hpp"
#include "tools/dev/Command.hpp"

using namespace Quillmere;
using Sample::Place;

namespace {

/// A letter for what lies in the middle of a cell.
char LetterOf(std::optional<WorldEntityType> kind)
{
    using enum WorldEntityType;
    if (!kind)
        return ' ';
    switch (*kind) {
    case Ground:
        return '.';
    case Road:
        return '=';
    case Bridge:
        return 'H';
    case Water:
        return '~';
    case MineCorridor:
        return ':';
    case Pit:
        return 'O';
    case Door:
        return '+';
    case Building:
        return 'B';
    case Fence:
        return '#';
    case Grove:
    case Landscape:
        return '^';
    default:
        return 'x'; // a thing that stands in the way
    }
}

} // namespace

COMMAND(Map, "map", "FOLDER ZONE", "prints the tiles of a zone, a letter a cell")
{
    if (arguments.size() != 2)
        throw Tools::WrongUse();
    constexpr int cells = Place::TileSize / Place::CellSize;
    const auto files = ResourceProviderFactory::CreateResourceProvider(arguments[0]);
    const Sample::Ground ground(*files, ParseInt(arguments[1]));
    for (const TileCoordinate& tile : ground.Tiles()) {
        fmt::print("{},{}\n", tile.X, tile.Y);
        for (int y = cells - 1; y >= 0; y--) {
            std::string row;
            for (int x = 0; x < cells; x++) {
                const Place place{.tileX = tile.X, .tileY = tile.Y, .cellX = x, .cellY = y};
                row += LetterOf(ground.KindAt(place.X(), place.Y()));
            }
            fmt::print("    {}\n", row);
        }
    }
    return 0;
}
