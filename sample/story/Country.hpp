#pragma once

#include "game/records/world/TileEventTile.hpp"
#include "game/resources/IResourceProvider.hpp"
#include "sample/story/Moment.hpp"
#include "sample/world/Ground.hpp"

#include <list>
#include <map>

namespace Quillmere::Sample {

/// Finds out where the party can walk, and what it meets there.
class Country {
public:
    explicit Country(const IResourceProvider& files);

    /// Cells between which the party can walk back and forth.
    struct Region {
        std::set<Cell> cells{};
        std::map<const TileEventTrigger*, Cell> met{}; // triggers on the way, and where the party meets them
        std::vector<std::pair<Cell, Cell>> pits{};     // pits that the party can reach: a cell beside each, and its own

        /// Whether the party can touch something in this cell.
        bool Reaches(Cell) const;
    };
    const Region& RegionOf(const Moment&);

    /// The cell on the other side of a pit. None when the party doesn't come along the pit's gallery.
    std::optional<Cell> AcrossPit(int zone, Cell from, Cell pit) const;
    bool IsDoor(int zone, Cell) const;
    std::vector<const TileEventTrigger*> TriggersAt(int chapter, int zone, Cell);

private:
    struct Hole {
        WorldEntityType kind{};
        int heading = 0;
    };
    using Step = std::tuple<int, Cell, Cell>; // zone, from, to

    bool IsOpen(int zone, Cell from, Cell to);
    bool Enter(const Moment&, Region&, Cell from, Cell to);

    const IResourceProvider& _files;
    std::map<int, Ground> _grounds;
    std::map<std::pair<int, Cell>, Hole> _holes; // pits and doors
    std::map<std::string, std::shared_ptr<const TileEventTile>> _triggers;
    std::map<Step, bool> _steps;
    std::map<std::tuple<int, int, std::set<Cell>>, std::list<Region>> _regions; // keys are chapter, zone and open doors
};

} // namespace Quillmere::Sample
