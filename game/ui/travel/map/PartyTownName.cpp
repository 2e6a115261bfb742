/*
 * Finds the town under the party's marker on the full map and remembers its name. Current loads
 * the tile table when the zone changes and searches again when the tile changes, so further calls
 * on the same tile only compare.
 */
#include "game/ui/travel/map/PartyTownName.hpp"

#include "engine/base/Numbers.hpp"
#include "game/assets/Canonical.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/records/FullMapIcon.hpp"
#include "game/records/rules/FullMap.hpp"
#include "game/records/world/WorldPlacement.hpp"
#include "game/records/world/ZoneFiles.hpp"

namespace Quillmere {

const std::string& PartyTownName::Current()
{
    const GameSession& game = *_session;
    // The exchange stores the new zone before Load builds the file name from it. As the tile below
    // contains the zone, a new zone also leads to a new search.
    if (std::exchange(_zone, game.Place.CurrentZone) != game.Place.CurrentZone)
        Load();
    const Tile tile{_zone, WorldPlacement::TileOf(game.Place.PositionX), WorldPlacement::TileOf(game.Place.PositionY)};
    if (std::exchange(_tile, tile) != tile)
        _name = Find();
    return _name;
}

void PartyTownName::Load()
{
    if (!_towns)
        _towns = _resources->Load<const FullMapTowns>("FMAP_TWN.DAT");
    if (!_positions)
        _positions = _resources->Load<const FullMapPositions>("FMAP_XY.DAT");
    // The two files above serve all zones and are kept; this one is the zone's own, for zone 3
    // Z03REF.DAT.
    _tiles = _resources->Load<const ZoneRef>(fmt::format("Z{:02}REF.DAT", _zone));
}

std::string PartyTownName::Find() const
{
    if (!_towns || !_positions || !_tiles)
        return {};
    const GameSession& game = *_session;
    const FullMapIcon party = _positions->MarkerFor(game.Place.CurrentZone, *_tiles, game.Place.PositionX,
                                                    game.Place.PositionY, game.Place.Rotation);
    // The marker's place comes in percent, but towns are looked up in canonical pixels: 50 percent
    // is half the width.
    const auto town = party.Visible ? _towns->TownAt(RoundEven(party.XPercent / 100 * Canonical::Width),
                                                     RoundEven(party.YPercent / 100 * Canonical::Height))
                                    : std::nullopt;
    return town ? _towns->Towns[*town].Name : std::string();
}

} // namespace Quillmere
