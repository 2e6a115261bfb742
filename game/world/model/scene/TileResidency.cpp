/*
 * Switches registered objects on or off by how far their tile lies from the party's. Apply and
 * SetReach go through all tiles only when the tile or the reach has changed. Register switches
 * nothing itself, so new roots keep their state until the next such change.
 */
#include "game/world/model/scene/TileResidency.hpp"

#include "game/records/world/WorldPlacement.hpp"

namespace Quillmere {

void TileResidency::Register(Tile tile, std::vector<Handle<SceneObject>> roots)
{
    std::ranges::move(roots, std::back_inserter(_byTile[tile]));
}

bool TileResidency::Apply(std::int64_t partyX, std::int64_t partyY)
{
    const Tile party{WorldPlacement::TileOf(partyX), WorldPlacement::TileOf(partyY)};
    if (_centre == party)
        return false;
    _centre = party;
    Switch();
    return true;
}

void TileResidency::SetReach(int tiles)
{
    if (std::exchange(_reach, tiles) != tiles)
        Switch();
}

void TileResidency::Switch() const
{
    for (const auto& [tile, roots] : _byTile) {
        // Distance counts separately along each axis, so a reach of 1 shows a square of 3 by 3
        // tiles, corners included. Before the first Apply there is no centre, and nothing is seen.
        const bool isSeen = _centre && std::abs(tile.first - _centre->first) <= _reach &&
                            std::abs(tile.second - _centre->second) <= _reach;
        for (const auto& root : roots) {
            if (root)
                root->SetActive(isSeen);
        }
    }
}

} // namespace Quillmere
