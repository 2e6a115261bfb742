#pragma once

#include "game/combat/rules/board/CombatArenaPlacement.hpp"
#include "game/records/world/WorldEntityType.hpp"

#include <span>

/// Bushes, graves and other things where a fight is held. Up to 15 stay, one on a cell; the others are hidden.
namespace Quillmere::ArenaScenery {

struct Placement {
    WorldEntityType Kind{};
    std::int64_t X = 0;
    std::int64_t Y = 0;

    bool operator==(const Placement&) const = default;
};
BOOST_DESCRIBE_STRUCT(Placement, (), (Kind, X, Y))

/// Closes the cells of things that nobody can step over, and returns these cells.
std::vector<BoardCell> Wall(CombatGrid& grid, std::span<const Placement> ofTile, const CombatArenaPlacement& arena);

std::vector<Placement> Kept(std::span<const Placement> ofTile, const CombatArenaPlacement& arena);
/// Whether a thing is hidden: it is on the board or near the party, and not in `kept`.
bool HiddenInFight(const Placement& thing, std::span<const Placement> kept, const CombatArenaPlacement& arena);

} // namespace Quillmere::ArenaScenery
