#pragma once

#include "game/records/TeleportDestination.hpp"
#include "sample/world/Place.hpp"

#include <compare>
#include <set>
#include <string>

namespace Quillmere::Sample {

/// A cell of a zone, counted from the zone's corner.
using Cell = std::pair<int, int>;

inline constexpr int CellsPerTile = Place::TileSize / Place::CellSize;

Cell CellAt(std::int64_t x, std::int64_t y);
/// The cell as the sources write it: "1/10,16:14,14".
std::string PlaceName(int zone, Cell);

inline constexpr int Rope = 82; // an item that takes the party over a pit
/// The number of the lock that an item opens, or 0.
int LockOf(int item);

/// How far the story has come: all that decides where it can go from here.
struct Moment {
    int chapter = 1;
    int zone = 1;
    Cell cell;                 // the party's place in the world
    int scene = 0, letter = 0; // the room of a town that the party is in; 0 for none
    std::set<int> flags;
    std::set<int> goods;    // items that the party has and that open a way
    std::set<Cell> emptied; // cells of chests that the party has emptied
    std::set<Cell> open;    // cells of open doors

    auto operator<=>(const Moment&) const = default;

    /// Whether an item opens a way.
    static bool Counts(int item);
    /// Takes an item. False when it opens no way.
    bool Take(int item);
    /// Enters a room of a town; 0 and 0 lead back to the world.
    void GoInto(int scene, int letter);
    void Arrive(const Location&);
    /// Moves the party to a place in the world, a room, or both.
    void Arrive(const TeleportDestination&);
    std::string Name() const;
};

} // namespace Quillmere::Sample
