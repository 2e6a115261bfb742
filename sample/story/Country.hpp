#pragma once

#include "game/records/world/TileEventTile.hpp"
#include "game/resources/IResourceProvider.hpp"
#include "sample/story/Moment.hpp"
#include "sample/world/Ground.hpp"

#include <list>
#include <map>

namespace Quillmere::Sample {

/// Where one can walk, and what one meets there.
class Country {
public:
    explicit Country(const IResourceProvider& files);

    /// Cells between which the party comes and goes as it likes.
    struct Region {
        std::set<Cell> cells{};
        std::map<const TileEventTrigger*, Cell> met{}; // and where
        std::vector<std::pair<Cell, Cell>> pits{};     // from where, and where they are

        /// What is near enough for a hand.
        bool Reaches(Cell) const;
    };
    const Region& RegionOf(const Moment&);

    /// Pits are crossed along their gallery: from this cell to which other one? None when it doesn't lie there.
    std::optional<Cell> AcrossPit(int zone, Cell from, Cell pit) const;
    bool IsDoor(int zone, Cell) const;

private:
    struct Hole {
        WorldEntityType kind{};
        int heading = 0;
    };
    using Step = std::tuple<int, Cell, Cell>; // in which zone

    std::vector<const TileEventTrigger*> TriggersAt(int chapter, int zone, Cell);
    bool IsOpen(int zone, Cell from, Cell to);
    bool Enter(const Moment&, Region&, Cell from, Cell to);

    const IResourceProvider& _files;
    std::map<int, Ground> _grounds;
    std::map<std::pair<int, Cell>, Hole> _holes; // pits and doors
    std::map<std::string, std::shared_ptr<const TileEventTile>> _triggers;
    std::map<Step, bool> _steps;
    std::map<std::tuple<int, int, std::set<Cell>>, std::list<Region>> _regions; // by chapter, zone, open doors
};

} // namespace Quillmere::Sample
