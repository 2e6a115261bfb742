#pragma once

#include "engine/tasks/Task.hpp"
#include "game/records/world/DefFamily.hpp"
#include "game/records/world/TileEventTile.hpp"

#include <boost/mp11/algorithm.hpp>
#include <map>

namespace Quillmere {

class IResourceProviderService;

/// A tile of the world, or a cell of a tile.
struct GridPlace {
    int X = 0;
    int Y = 0;

    auto operator<=>(const GridPlace&) const = default;
};

/// The triggers that a tile has in the current chapter.
struct TileTriggers {
    int Zone = 0;
    int Reference = 0; // of the tile in its zone: with both, its flags are its own
    int X = 0;
    int Y = 0;
    std::shared_ptr<const std::vector<TileEventTrigger>> All;
};

/// A trigger in its place. Good also when its zone has gone.
struct PlacedTrigger {
    std::shared_ptr<const TileTriggers> Tile;
    int Index = 0;

    const TileEventTrigger& operator*() const { return (*Tile->All)[Index]; }
    const TileEventTrigger* operator->() const { return &**this; }
};

/// What the zone's triggers are, and what their entries say. A trigger without an entry has nothing to say.
class ZoneTriggers {
public:
    /// Tiles have names such as "T010511". Missing files only leave a warning.
    static Task<std::shared_ptr<const ZoneTriggers>> LoadAsync(std::shared_ptr<IResourceProviderService> resources,
                                                               int zone, std::vector<std::string> tiles, int chapter);

    /// Null when nothing can happen on this tile.
    std::shared_ptr<const TileTriggers> On(GridPlace tile) const;
    /// All tiles that have triggers.
    const std::map<GridPlace, std::shared_ptr<const TileTriggers>>& Tiles() const { return _tiles; }

    /// What a trigger says when it speaks or blocks the way. 0: nothing.
    int DialogOf(const TileEventTrigger& trigger) const;
    /// The scene of a town or a building, and the question at its gate.
    const DefBkgrEntry* SceneOf(const TileEventTrigger& trigger) const;
    const DefZoneEntry* WayOf(const TileEventTrigger& trigger) const;
    /// The flag that a trigger sets or clears, by chance.
    const DefDisaEntry* ChanceOf(const TileEventTrigger& trigger) const;

    struct Encounter {
        std::int64_t Number = 0;
        int OpeningDialog = 0; // before the fight; 0: none
        int NoticedDialog = 0; // 0: the usual one
        bool Avoidable = false;
        // Good as long as these ZoneTriggers
        const EncounterActorSetup* Enemies = nullptr;
        std::array<const LandingPosition*, 4> Flights{}; // by Landing
        const LandingPosition* Springs = nullptr;        // where a trap puts the party; null for fights
    };
    std::optional<Encounter> EncounterOf(const TileEventTrigger& trigger) const;

private:
    template <class Entry>
    using File = std::shared_ptr<const DefFamilyFile<Entry>>;

    /// Null for a trigger of another kind.
    template <class Entry>
    const Entry* Find(const TileEventTrigger& trigger) const;

    std::map<GridPlace, std::shared_ptr<const TileTriggers>> _tiles;
    boost::mp11::mp_transform<File, DefEntries> _definitions;
};

/// Null for a missing or broken file: its tile has no triggers then. The log names the reader.
Task<std::shared_ptr<const TileEventTile>> LoadTile(std::shared_ptr<IResourceProviderService> resources,
                                                    std::string file, std::string reader);
/// Null for a tile without triggers in this chapter.
std::shared_ptr<const std::vector<TileEventTrigger>> TriggersFor(std::shared_ptr<const TileEventTile> tile,
                                                                 int chapter);

} // namespace Quillmere
