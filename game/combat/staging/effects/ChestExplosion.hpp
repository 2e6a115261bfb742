#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/tasks/Task.hpp"
#include "game/assets/IResourceProviderService.hpp"

namespace Quillmere {

class ZoneScene;

/// Shows a trapped chest that explodes: a ball of fire, and a flash over the whole picture.
namespace ChestExplosion {

/// Shows nothing when the zone lacks the pictures. Throws Cancelled when the zone is left.
Task<> PlayAsync(std::shared_ptr<const ZoneScene> zone, std::shared_ptr<IResourceProviderService> resources,
                 Vec3 place);

} // namespace ChestExplosion

} // namespace Quillmere
