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

/// How a party in this zone gets to a place.
constexpr ZoneTransitionKind KindOf(const Location& to, int zone)
{
    if (to.ZoneNumber == SceneOnly)
        return ZoneTransitionKind::SceneOnly;
    if (to.ZoneNumber == Nowhere)
        return ZoneTransitionKind::None;
    return to.ZoneNumber == zone ? ZoneTransitionKind::Reposition : ZoneTransitionKind::ChangeZone;
}

} // namespace Quillmere::ZoneTransition
