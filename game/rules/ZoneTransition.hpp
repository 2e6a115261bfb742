#pragma once

#include "game/records/Location.hpp"
#include "game/records/ZoneTransition.hpp"

namespace Quillmere::ZoneTransition {

inline constexpr int Nowhere = 0, SceneOnly = 255; // zone numbers

/// False when the destination is nothing but a town or building.
constexpr bool IsOnTheMap(const Location& to)
{
    return to.ZoneNumber != Nowhere && to.ZoneNumber != SceneOnly;
}

/// `zone`, `x`, `y` and `heading` say where the party stands. As in the old game, the party stays where it is when only
/// its Y would change.
constexpr ZoneTransitionKind KindOf(const Location& to, int zone, int x, int y, int heading)
{
    if (to.ZoneNumber == SceneOnly)
        return ZoneTransitionKind::SceneOnly;
    if (to.ZoneNumber == Nowhere)
        return ZoneTransitionKind::None;
    if (to.ZoneNumber != zone)
        return ZoneTransitionKind::ChangeZone;
    const bool moves = to.X != x || to.Y == y || to.ZRotation != heading;
    return moves ? ZoneTransitionKind::Reposition : ZoneTransitionKind::None;
}

} // namespace Quillmere::ZoneTransition
