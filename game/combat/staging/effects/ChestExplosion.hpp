#pragma once

#include "engine/tasks/Task.hpp"
#include "game/assets/IResourceProviderService.hpp"

namespace Quillmere {

class ZoneScene;

/// Shows a trapped chest that explodes: a ball of fire, and a flash over the whole picture.
namespace ChestExplosion {

/// A place in world units.
struct Spot {
    int X = 0, Y = 0, Ground = 0;
};
/// Shows nothing when the zone lacks the pictures. Throws Cancelled when the zone is left.
Task<> PlayAsync(std::shared_ptr<const ZoneScene> zone, std::shared_ptr<IResourceProviderService> resources, Spot at);

} // namespace ChestExplosion

} // namespace Quillmere
