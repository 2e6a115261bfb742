#include "game/world/model/scene/TileResidency.hpp"

#include "game/records/world/WorldPlacement.hpp"

namespace Quillmere {

void TileResidency::Register(Tile tile, std::vector<Handle<SceneObject>> roots)
{
    std::ranges::move(roots, std::back_inserter(_byTile[tile]));
}

bool TileResidency::IsResident(Tile tile, Tile party)
{
    return std::abs(tile.first - party.first) < 2 && std::abs(tile.second - party.second) < 2;
}

bool TileResidency::Apply(std::int64_t partyX, std::int64_t partyY)
{
    const Tile party{WorldPlacement::TileOf(partyX), WorldPlacement::TileOf(partyY)};
    if (_centre == party)
        return false;
    _centre = party;
    for (const auto& [tile, roots] : _byTile) {
        for (const auto& root : roots) {
            if (root)
                root->SetActive(IsResident(tile, party));
        }
    }
    return true;
}

} // namespace Quillmere
