#pragma once

#include "engine/tasks/Task.hpp"
#include "game/assets/IResourceProviderService.hpp"

namespace Quillmere {

class ZoneScene;

/// A trapped chest goes off: a ball of fire, and a flash over the whole picture.
namespace ChestExplosion {

/// In old world units; `Ground` is a height. Nothing shows where the zone lacks the pictures. Throws Cancelled when the
/// zone ends.
struct Spot {
    int X = 0, Y = 0, Ground = 0;
};
Task<> PlayAsync(std::shared_ptr<const ZoneScene> zone, std::shared_ptr<IResourceProviderService> resources, Spot at);

} // namespace ChestExplosion

} // namespace Quillmere
