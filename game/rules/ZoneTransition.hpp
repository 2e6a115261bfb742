#pragma once

#include "game/records/Location.hpp"
#include "game/records/ZoneTransition.hpp"

namespace Quillmere::ZoneTransition {

/// `zone`, `x`, `y` and `heading` say where the party stands. As in the old game, the party stays where it is when only
/// its Y would change.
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
