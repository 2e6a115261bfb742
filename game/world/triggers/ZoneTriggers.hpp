#pragma once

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
    int Reference = 0; // the tile's number in its zone, for the flags of its triggers
    int X = 0;
    int Y = 0;
    std::shared_ptr<const std::vector<TileEventTrigger>> All;
};

/// A trigger and its tile. Stays valid when the zone has closed.
struct PlacedTrigger {
    std::shared_ptr<const TileTriggers> Tile;
    int Index = 0;

    const TileEventTrigger& operator*() const { return (*Tile->All)[Index]; }
    const TileEventTrigger* operator->() const { return &**this; }
};

/// The triggers of a zone, and the entries that say what each one does.
class ZoneTriggers {
public:
    /// Tiles have names such as "T010511". Missing files only leave a warning.
    static std::shared_ptr<const ZoneTriggers> Load(IResourceProviderService& resources, int zone,
                                                    const std::vector<std::string>& tiles, int chapter);

    /// Null for a tile without triggers.
    std::shared_ptr<const TileTriggers> On(GridPlace tile) const;
    const std::map<GridPlace, std::shared_ptr<const TileTriggers>>& Tiles() const { return _tiles; }

    /// The dialogue of a trigger that speaks or blocks the way. 0 for none.
    int DialogOf(const TileEventTrigger& trigger) const;
    /// The scene of a town or a building, and the question at its gate.
    const DefBkgrEntry* SceneOf(const TileEventTrigger& trigger) const;
    const DefZoneEntry* ZoneExitOf(const TileEventTrigger& trigger) const;
    /// The flag that a trigger may set or clear, and how likely that is.
    const DefDisaEntry* ChanceOf(const TileEventTrigger& trigger) const;

    struct Encounter {
        std::int64_t Number = 0;
        int OpeningDialog = 0; // shown before the fight; 0 for none
        int NoticedDialog = 0; // shown when the party notices the enemies; 0 for the usual one
        bool Avoidable = false;
        // These pointers are valid as long as the ZoneTriggers
        const EncounterActorSetup* Enemies = nullptr;
        std::function<const LandingPosition&(Landing)> FleeLanding; // where the party flees to
        const LandingPosition* TrapLanding = nullptr;               // where a trap puts the party; null for fights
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

/// Null for a missing or broken file. `reader` is only named in the log.
std::shared_ptr<const TileEventTile> LoadTile(IResourceProviderService& resources, const std::string& file,
                                              std::string_view reader);
/// Null for a tile without triggers in this chapter.
std::shared_ptr<const std::vector<TileEventTrigger>> TriggersFor(const std::shared_ptr<const TileEventTile>& tile,
                                                                 int chapter);

} // namespace Quillmere
