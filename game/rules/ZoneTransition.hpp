#pragma once

#include "game/records/Location.hpp"
#include "game/records/ZoneTransition.hpp"

namespace Quillmere::ZoneTransition {

/// How a party in this zone gets to a place.
constexpr ZoneTransitionKind KindOf(const Location& to, int zone)
{
    constexpr int nowhere = 0, sceneOnly = 255;
    if (to.ZoneNumber == sceneOnly)
        return ZoneTransitionKind::SceneOnly;
    if (to.ZoneNumber == nowhere)
        return ZoneTransitionKind::None;
    return to.ZoneNumber == zone ? ZoneTransitionKind::Reposition : ZoneTransitionKind::ChangeZone;
}

} // namespace Quillmere::ZoneTransition
