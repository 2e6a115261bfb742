#pragma once

#include "game/locations/ILocationService.hpp"
#include "game/locations/rules/GdsActionDispatch.hpp"

#include <map>

namespace Quillmere {

/// Who answers at a hotspot, by its kind. The other kinds are the room's own business.
struct LocationServices {
    std::map<GdsActionDispatch::ActionKind, std::shared_ptr<ILocationService>> ByKind;
};

} // namespace Quillmere
