#pragma once

#include "engine/scene/Component.hpp"
#include "game/world/model/rules/EncounterActors.hpp"

namespace Quillmere {

/// Marks a monster that stands or walks about in the zone, and keeps its place for saves and fights.
class RoamingActor final : public Component {
public:
    EncounterActorPlacement::Placed Actor; // as it was placed
    RoamingMovement::Pose Pose;            // where it is now
};

} // namespace Quillmere
