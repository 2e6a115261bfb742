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
/// "1/10,16:14,14".
std::string PlaceName(int zone, Cell);

inline constexpr int Rope = 82; // it takes the party over a pit
/// The lock that an item opens, or 0.
int LockOf(int item);

/// How far the story has come: all that decides where it can go from here.
struct Moment {
    int chapter = 1;
    int zone = 1;
    Cell cell;                 // where the party stands,
    int scene = 0, letter = 0; // or the room of a town that it is in
    std::set<int> flags;
    std::set<int> goods;    // of those on which a way depends
    std::set<Cell> emptied; // chests
    std::set<Cell> open;    // doors

    auto operator<=>(const Moment&) const = default;

    /// Whether a way depends on it.
    static bool Counts(int item);
    /// False when it doesn't count.
    bool Take(int item);
    /// A room; 0 and 0 are the world.
    void GoInto(int scene, int letter);
    /// Sets the party down in the world.
    void Arrive(const Location&);
    /// In the world, in a room, or both.
    void Arrive(const TeleportDestination&);
    std::string Name() const;
};

} // namespace Quillmere::Sample
