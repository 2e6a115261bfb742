#pragma once

#include "game/records/Location.hpp"
#include "game/records/ZoneTransition.hpp"

/// What a way to another place means for the world.
namespace Quillmere::ZoneTransition {

/// The last four arguments say where the party stands. In its own zone an odd case moves nobody: another row of the
/// same column, with the same heading.
constexpr ZoneTransitionKind KindOf(const Location& to, int zone, int x, int y, int heading)
{
    constexpr int nowhere = 0, sceneOnly = 255;
    if (to.ZoneNumber == sceneOnly)
        return ZoneTransitionKind::SceneOnly;
    if (to.ZoneNumber == nowhere)
        return ZoneTransitionKind::None;
    if (to.ZoneNumber != zone)
        return ZoneTransitionKind::ChangeZone;
    const bool moves = to.X != x || to.Y == y || to.ZRotation != heading;
    return moves ? ZoneTransitionKind::Reposition : ZoneTransitionKind::None;
}

} // namespace Quillmere::ZoneTransition
