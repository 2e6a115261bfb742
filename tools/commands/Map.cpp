/*
 * Prints a zone as letters, tile by tile, by asking the collision world what lies at the middle of
 * each cell. A visit loads the zone and supplies the detail level that the party has chosen, which
 * decides what ground is asked.
 */
#include "engine/base/Text.hpp"
#include "game/records/world/WorldPlacement.hpp"
#include "game/world/model/rules/ProximityWorld.hpp"
#include "game/world/model/scene/ZoneScene.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "tools/dev/Command.hpp"
#include "tools/dev/ZoneVisit.hpp"

using namespace Quillmere;
using namespace Quillmere::WorldPlacement;

namespace {

/// A letter for the ground in the middle of a cell.
char LetterOf(const std::optional<ProximityWorld::Ground>& ground)
{
    using enum WorldEntityType;
    // A blank means that nothing was found at all, while x below stands for a kind without a
    // letter of its own.
    if (!ground)
        return ' ';
    switch (ground->Kind) {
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
        return 'x';
    }
}

} // namespace

COMMAND(Map, "map", "FOLDER ZONE", "prints where the party can walk in a zone, a letter for each cell")
{
    if (arguments.size() != 2)
        throw Tools::WrongUse();
    Tools::ZoneVisit visit(arguments[0], arguments[1]);
    const DetailLevel detail = visit.World().Party()->Place().Chosen().DetailLevel;
    const std::shared_ptr<ZoneScene> zone = visit.World().Scene();
    ProximityWorld& ground = *zone->Collision;
    for (const std::string& tile : zone->Tiles) {
        // For T010511 these are 05 and 11, so the tile is 5,11; the first two digits aren't used.
        const int tileX = ParseInt(tile.substr(3, 2)), tileY = ParseInt(tile.substr(5, 2)); // "T010511"
        fmt::print("{},{}\n", tileX, tileY);
        // Text is printed from the top down, so the row with the highest y comes first.
        for (int cellY = SubCellsPerTile - 1; cellY >= 0; cellY--) {
            std::string row;
            for (int cellX = 0; cellX < SubCellsPerTile; cellX++) {
                // One point speaks for the whole cell, so a thin fence that misses the middle
                // doesn't show.
                const auto x = static_cast<int>(CentreOf(tileX, cellX)), y = static_cast<int>(CentreOf(tileY, cellY));
                row += LetterOf(ground.From(x, y, detail)->Scan(x, y));
            }
            fmt::print("    {}\n", row);
        }
    }
    return 0;
}
